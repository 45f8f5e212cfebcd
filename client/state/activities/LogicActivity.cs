/*
 * Fills a guid store of activities from a requested list and from pushes that add, replace or
 * delete one record. SendGetActivityList locks the screen and the list's handler releases it,
 * while the push handlers leave the lock alone. LogicRank reads both the store and LastDelActivity
 * when an activity ends.
 */
using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

/// <summary>The timed events that are running.</summary>
public sealed class LogicActivity : LogicBase<LogicActivity>
{
    public LogicDataActivity DataMgr { get; } = new();

    /// <summary>What the last removal took out of the store, for those who hear of that push later.</summary>
    public ActivityData? LastDelActivity { get; private set; }

    public override void ResetData() => DataMgr.Clear();

    public override void RequestNetMsg() => SendGetActivityList();

    public void SendGetActivityList() => SendLocked(new GetActivityList_CS());

    [RegistProtoEvent(eMsgID.eMsg_GetActivityList_SC)]
    private void ProcesseGetActivityListSc(GetActivityList_SC reply)
    {
        Release();
        // A reply without this mark adds to the store, so a list that is spread over several
        // replies stays whole.
        if (reply.IsFirst) DataMgr.Clear();
        foreach (var activity in reply.Activities)
            DataMgr.AddByGuid(activity.Guid, activity);
    }

    [RegistProtoEvent(eMsgID.eMsg_NewActivity_PC)]
    private void ProcesseNewActivityPc(NewActivity_PC push)
    {
        if (Carries(push.Activity, "Activity")) DataMgr.AddByGuid(push.Activity.Guid, push.Activity);
    }

    [RegistProtoEvent(eMsgID.eMsg_ActivityUpdate_PC)]
    private void ProcesseActivityUpdatePc(ActivityUpdate_PC push)
    {
        if (Carries(push.Activity, "Activity")) DataMgr.UpdateByGuid(push.Activity.Guid, push.Activity);
    }

    [RegistProtoEvent(eMsgID.eMsg_DelActivity_PC)]
    private void ProcesseDelActivityPc(DelActivity_PC push)
    {
        // Read before the deletion, which would leave nothing to find. A guid that isn't in the
        // store makes this null.
        LastDelActivity = DataMgr.GetByGuid(push.Guid);
        DataMgr.DelByGuid(push.Guid);
    }
}
