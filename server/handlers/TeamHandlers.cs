/*
 * Lists the player's teams and changes their members and names. Changes find their team through
 * the Team extension, which refuses an unknown id, so handlers never deal with null. Replies carry
 * the team's values as they stand after the change.
 */
namespace LanternDrift.Server;

internal static class TeamHandlers
{
    private const int MaxNameBytes = 16;

    public static void AddTo(Routes routes)
    {
        routes.Read<Team_GetInfo_CS>((turn, _) => List(turn));
        routes.On<Team_Set_One_CS>(SetMembers);
        routes.On<Team_Change_Name_CS>(Rename);
    }

    public static SavedTeam Team(this Turn turn, uint id) =>
        turn.Player.TeamOf(id) ?? throw new Refusal(eErrCode_Team_TeamIdInvalid);

    private static Team_GetInfo_SC List(Turn turn) =>
        new() { ErrCode = eErrCode_Success, TeamData = { turn.Player.Teams.Select(Messages.ToMessage) } };

    private static Team_Set_One_SC SetMembers(Turn turn, Team_Set_One_CS request)
    {
        var team = turn.Team(request.TeamId);
        team.Seats = [request.ActorId1, request.ActorId2, request.ActorId3];
        // Empty seats must go before the checks, since 0 is no actor and may repeat. Seats 5, 0, 0
        // leave one member and pass the duplicate check; 5, 5, 0 leave two with one distinct id
        // and are refused.
        var members = team.Seats.Where(id => id != 0).ToList();
        Refusal.Unless(members.TrueForAll(id => turn.Player.ActorOf(id) is not null), eErrCode_Team_NoActorId);
        Refusal.Unless(members.Distinct().Count() == members.Count, eErrCode_Team_Duplicate);
        return new Team_Set_One_SC { ErrCode = eErrCode_Success, TeamData = team.ToMessage() };
    }

    private static Team_Change_Name_SC Rename(Turn turn, Team_Change_Name_CS request)
    {
        var name = request.TeamName;
        Refusal.Unless(Names.Fits(name, 0, MaxNameBytes) && Names.IsPrintable(name), eErrCode_Team_NameNotValid);

        // A team without a name shows its number.
        if (!Names.ShowsSomething(name)) name = "";
        // The reply repeats the name as stored, which can be empty although the request held
        // characters.
        turn.Team(request.TeamId).Name = name;
        return new Team_Change_Name_SC { ErrCode = eErrCode_Success, TeamId = request.TeamId, TeamName = name };
    }
}
