namespace LanternDrift.Client;

/// <summary>
/// The key of a task: those to claim first, then those under way, the locked, the claimed and the rest, each by id.
/// </summary>
public sealed class SortParamTask : IComparable<SortParamTask>
{
    private eTaskStatus _status = eTaskStatus.eTaskStatus_Null;
    private bool _isLock;
    private int _sortOrder;

    public ulong TaskGuid { get; private set; }

    public int TaskId { get; private set; }

    public void SetData(ulong taskGuid, int taskId, eTaskStatus status, bool isLock)
    {
        TaskGuid = taskGuid;
        TaskId = taskId;
        _status = status;
        _isLock = isLock;
        UpdateSortOrder();
    }

    public void UpdateSortOrder() => _sortOrder = _status switch
    {
        eTaskStatus.eTaskStatus_Complete => 1,
        eTaskStatus.eTaskStatus_Accept => 2,
        _ when _isLock => 3,
        eTaskStatus.eTaskStatus_Rewarded => 4,
        _ => 999,
    };

    public int CompareTo(SortParamTask? other) =>
        other is null ? 1 : (_sortOrder, TaskId).CompareTo((other._sortOrder, other.TaskId));
}
