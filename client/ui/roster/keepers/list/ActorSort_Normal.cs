/*
 * Sorts the filtered actors of the table into two blocks, the owned ones in FirstBlock and the
 * others in MainBlock, each with the key that KeyOf makes for the present sort order.
 */
namespace LanternDrift.Client;

/// <summary>All actors that pass the filter: first those that the player owns, then the others.</summary>
public sealed class ActorSort_Normal : ActorSortBase
{
    protected override bool SortsFirstBlock => true;

    private List<SortParamActor> _ownActorList => FirstBlock;

    public override void Remake()
    {
        // Both blocks are emptied first, as Add only appends; otherwise a second Remake would list
        // actors twice.
        _ownActorList.Clear();
        _actorList.Clear();
        GameDataManager.LoopTable<CDatasetActorData>(row =>
        {
            Add(row);
            return false;
        });
    }

    private void Add(in CDatasetActorData row)
    {
        var actor = LogicActor.Instance.DataMgrBaseId.Get((uint)row.ID);
        if (!UIActorFilter.IsPassFilter(row, actor)) return;

        var block = actor is null ? _actorList : _ownActorList;
        block.Add(KeyOf(row, actor));
    }
}
