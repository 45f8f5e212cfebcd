namespace LanternDrift.Client;

/// <summary>Collects the unlock conditions that a list of rows needs, and asks the server about them in one request.</summary>
public sealed class UnlockComponent
{
    /// <summary>All that was added since the last <see cref="Clear"/>, asked or not.</summary>
    private readonly HashSet<int> _cacheUnlockIds = [];

    /// <summary>What waits to be asked.</summary>
    private readonly List<int> _bufferUnlockIds = [];

    /// <param name="unlockId">0 stands for no condition.</param>
    public void Add(int unlockId)
    {
        if (unlockId != 0 && _cacheUnlockIds.Add(unlockId)) _bufferUnlockIds.Add(unlockId);
    }

    public void RequestData()
    {
        LogicUnlock.Instance.SendCheckCondition(_bufferUnlockIds, null, ignoreIsReached: true);
        _bufferUnlockIds.Clear();
    }

    public void Clear()
    {
        _cacheUnlockIds.Clear();
        _bufferUnlockIds.Clear();
    }
}
