/*
 * Lists the owned actors for a team, its members in FirstBlock and the rest in MainBlock. Remake
 * reads the members once and gives the same list to both halves, so that no actor lands in both.
 * TeamId must be set before Remake, which doesn't run by itself when the id changes.
 */
namespace LanternDrift.Client;

/// <summary>A team's members by their seats, whatever the filter says; then the other owned actors that pass it.</summary>
public sealed class ActorSort_Team : ActorSortBase
{
    public uint TeamId { get; set; }

    private List<SortParamActor> _teamList => FirstBlock;

    public override void Remake()
    {
        // A team that isn't found counts as empty: all owned actors that pass the filter then go
        // to the second block.
        IList<uint> members = LogicTeam.Instance.DataMgrTeamId.Get(TeamId)?.ActorId ?? [];
        RemakeTeam(members);
        RemakeOthers(members);
    }

    private void RemakeTeam(IList<uint> members)
    {
        _teamList.Clear();
        foreach (var baseId in members)
        {
            // A seat whose actor isn't owned or has no row is skipped, and those behind it move
            // up.
            if (LogicActor.Instance.DataMgrBaseId.Get(baseId) is not { } actor) continue;
            if (GameDataManager.GetData<CDatasetActorData>(baseId) is not { } row) continue;

            _teamList.Add(KeyOf(row, actor));
        }
    }

    private void RemakeOthers(IList<uint> members)
    {
        _actorList.Clear();
        foreach (var actor in LogicActor.Instance.DataMgrBaseId.All)
        {
            if (members.Contains(actor.Baseid)) continue;
            if (GameDataManager.GetData<CDatasetActorData>(actor.Baseid) is not { } row) continue;
            if (UIActorFilter.IsPassFilter(row, actor)) _actorList.Add(KeyOf(row, actor));
        }
    }
}
