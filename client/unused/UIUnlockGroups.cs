/*
 * Applies the result of each unlock condition to its group of controls. OnStart shows what is
 * known locally and then asks about the groups still locked; the reply runs the same update again.
 * Covers made on the way are destroyed with the screen.
 */
namespace LanternDrift.Client;

/// <summary>Disables the controls of a screen whose features are still locked, and lets each say what opens it.</summary>
public sealed class UIUnlockGroups : UICommonBase
{
    [Bound] private string _defautlButtonPath = UnlockGroupInfo.EmptyCoverAddress;
    [Bound] private List<UnlockGroupInfo> _unlockGroupInfos = [];

    public void UpdateConditions()
    {
        foreach (var info in _unlockGroupInfos)
            info.SetUnlock(LogicUnlock.Instance.CheckCondition(info.UnlockId));
    }

    public void SendCheckCondition()
    {
        var locked = _unlockGroupInfos.Where(static info => !info.IsUnlock).Select(static info => info.UnlockId);
        LogicUnlock.Instance.SendCheckCondition(locked, null, ignoreIsReached: true);
    }

    protected override void OnStart()
    {
        // Has to precede UpdateConditions, which may already load covers from this path.
        UnlockGroupInfo.DefaultCoverObjPath = _defautlButtonPath;
        UpdateConditions();
        SendCheckCondition();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        foreach (var info in _unlockGroupInfos)
            info.ClearLockButtons();
    }

    [RegistProtoEvent(eMsgID.eMsg_CheckConditions_SC)]
    private void ReceiveCheckCondition(CheckConditions_SC reply) => UpdateConditions();
}
