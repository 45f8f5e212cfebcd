namespace LanternDrift.Client;

public static class TeamSeats
{
    /// <summary>The stored members of a team, always three: an empty seat is 0, as are all of a team that isn't stored.</summary>
    public static List<uint> Of(uint teamId)
    {
        var members = LogicTeam.Instance.DataMgrTeamId.Get(teamId)?.ActorId ?? [];
        return [.. Enumerable.Range(0, (int)GlobalDefine.TeamActorCountMax).Select(members.ElementAtOrDefault)];
    }
}
