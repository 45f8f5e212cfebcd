/*
 * Caches ranking entries by activity id and then by rank, as replies to SendGetRankWorld bring
 * them in. That request and the one for the player's own rank lock the screen, and their handlers
 * release it through Accepted, also on a refusal. Pushes about a new or ended activity drop the
 * entries cached under its id.
 */
using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

/// <summary>The pages of the activities' rankings that have been fetched so far.</summary>
public sealed class LogicRank : LogicBase<LogicRank>
{
    private readonly Dictionary<uint, Dictionary<uint, RankData>> _activityRankData = [];

    public override void ResetData() => _activityRankData.Clear();

    public RankData? GetRankWorld(uint activityId, uint rank) =>
        _activityRankData.GetValueOrDefault(activityId)?.GetValueOrDefault(rank);

    /// <summary>
    /// Counts the entries fetched, not the highest rank: after ranks 1 to 10 and 21 to 30 it gives
    /// 20.
    /// </summary>
    public int GetRankSize(uint activityId) => _activityRankData.GetValueOrDefault(activityId)?.Count ?? 0;

    public void SendGetRankWorld(uint activityId, uint beginRank, uint showCount) =>
        SendLocked(new GetRankWorld_CS { ActivityId = activityId, Begin = beginRank, Count = showCount });

    /// <summary>The answer isn't kept: the ranking screen reads the reply itself.</summary>
    public void SendGetMyRank(uint activityId) => SendLocked(new Quel_GetMyRank_CS { ActivityId = activityId });

    [RegistProtoEvent(eMsgID.eMsg_PuzzleGetRankWorld_SC)]
    private void ProcesseGetRankWorld(GetRankWorld_SC reply)
    {
        if (!Accepted(reply.ErrCode)) return;
        _activityRankData.TryAdd(reply.ActivityId, []);
        foreach (var entry in reply.RankData)
            _activityRankData[reply.ActivityId][entry.Rank] = entry;
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_GetMyRank_SC)]
    private void ProcesseGetMyRank(Quel_GetMyRank_SC reply) => Accepted(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_NewActivity_PC)]
    private void ProcesseNewActivityPc(NewActivity_PC push)
    {
        if (push.Activity is { } activity) _activityRankData.Remove(activity.ActivityId);
    }

    [RegistProtoEvent(eMsgID.eMsg_DelActivity_PC)]
    private void ProcesseDelActivityPc(DelActivity_PC push)
    {
        // The activities' manager hears of the push before or after this one.
        var activities = LogicActivity.Instance;
        // The push names a guid but the cache needs the activity id. If LogicActivity hasn't
        // handled the push yet, the store still has the record; otherwise LastDelActivity does.
        var ended = (activities.DataMgr.GetByGuid(push.Guid) ?? activities.LastDelActivity)?.Data;
        // LastDelActivity may stem from an earlier push, so the guid must match before anything is
        // dropped.
        if (ended?.Guid == push.Guid) _activityRankData.Remove(ended.ActivityId);
    }
}
