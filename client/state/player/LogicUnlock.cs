using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

/// <summary>Remembers what the server said of the conditions that open features.</summary>
public sealed class LogicUnlock : LogicBase<LogicUnlock>
{
    public Dictionary<int, ConditonState> ConditonStatesById { get; } = [];

    public override void ResetAccountData() => ConditonStatesById.Clear();

    public override void RequestNetMsg() => SendCheckCondition(ConditonStatesById.Keys, null, ignoreIsReached: true);

    /// <summary>False also for a condition that nobody has asked about.</summary>
    public bool CheckCondition(int unlockId) => ConditonStatesById.GetValueOrDefault(unlockId)?.IsReach ?? false;

    /// <param name="ignoreIsReached">Leaves out what is known to be reached. Nothing is sent when no id is left.</param>
    public void SendCheckCondition(IEnumerable<int>? unlockIds, int[]? pkgParams, bool ignoreIsReached)
    {
        int[] ids = [.. (unlockIds ?? []).Where(id => !(ignoreIsReached && CheckCondition(id)))];
        if (ids.Length > 0) Send(new CheckConditions_CS { ConditionIds = { ids }, PkgParams = { pkgParams ?? [] } });
    }

    [RegistProtoEvent(eMsgID.eMsg_CheckConditions_SC)]
    private void ReceiveCheckCondition(CheckConditions_SC reply)
    {
        foreach (var state in reply.Conditons)
            ConditonStatesById[state.ConditionId] = state;
    }
}
