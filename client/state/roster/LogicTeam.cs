using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

/// <summary>The player's teams. A team lists its actors by base id, with 0 for an empty seat.</summary>
public sealed class LogicTeam : LogicBase<LogicTeam>
{
    private HashSet<uint> _battleTeamId = [];

    public LogicDataMgr<uint, TeamObj> DataMgrTeamId { get; } = new();

    /// <summary>The teams that the server last named as being in battle.</summary>
    public IReadOnlySet<uint> BattleTeamIds => _battleTeamId;

    public override void ResetData() => DataMgrTeamId.Clear();

    public override void ResetAccountData() => _battleTeamId = [];

    public override void RequestNetMsg() => SendGetInfo();

    public void SendGetInfo() => SendLocked(new Team_GetInfo_CS());

    public void SendSetOne(uint teamId, uint actorId1, uint actorId2, uint actorId3) =>
        SendLocked(new Team_Set_One_CS { TeamId = teamId, ActorId1 = actorId1, ActorId2 = actorId2, ActorId3 = actorId3 });

    public void SendChangeName(uint teamId, string team_name) =>
        SendLocked(new Team_Change_Name_CS { TeamId = teamId, TeamName = team_name });

    [RegistProtoEvent(eMsgID.eMsg_Team_GetInfo_SC)]
    private void ProcesseTeamGetInfoSc(Team_GetInfo_SC reply)
    {
        if (!Accepted(reply.ErrCode)) return;
        foreach (var team in reply.TeamData)
            DataMgrTeamId.Update(team.TeamId, team);
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_Set_One_SC)]
    private void ProcesseTeamSetOneSc(Team_Set_One_SC reply)
    {
        var team = reply.TeamData;
        if (Accepted(reply.ErrCode) && Carries(team, "Team")) DataMgrTeamId.Update(team.TeamId, team);
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_Change_Name_SC)]
    private void ProcesseTeamChangeNameSc(Team_Change_Name_SC reply)
    {
        if (Accepted(reply.ErrCode)) DataMgrTeamId.Get(reply.TeamId)?.TeamName = reply.TeamName;
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_UpdateInfo_PC)]
    private void ProcesseTeamUpdateInfoSc(Team_UpdateInfo_PC push) => _battleTeamId = [.. push.BattleTeamId];
}
