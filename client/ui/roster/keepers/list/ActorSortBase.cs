namespace LanternDrift.Client;

/// <summary>The rows of an actor list, keyed by what <see cref="UIActorFilter"/> sorts by.</summary>
public abstract class ActorSortBase : SortedRows<SortParamActor>
{
    protected List<SortParamActor> _actorList => MainBlock;

    /// <summary>-1 for an actor that isn't listed.</summary>
    public int GetIndex(uint baseId) => FindIndex(key => key.BaseId == baseId);

    /// <param name="actor">Null for one that isn't owned: it counts as it would begin.</param>
    protected static SortParamActor KeyOf(in CDatasetActorData row, ActorObj? actor)
    {
        var key = new SortParamActor { BaseId = (uint)row.ID, Time = actor?.Time ?? 0 };
        var growth = GrowthState.Of(actor);
        if (actor is null) key.SetAttrUsingSortBy(UIActorFilter.SortBy, row, growth.Lv, growth.Rank, growth.EvoLv);
        else key.SetAttrUsingSortBy(UIActorFilter.SortBy, row, actor);
        return key;
    }
}
