/*
 * Joins a task from the store with its table row, so that task widgets needn't know which of the
 * two kinds they show. OfNormal finds the task by guid and OfMain by task id; both then map the
 * differing columns onto the same properties. The result is a snapshot: later progress shows up
 * only in a new call.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>A stored task together with its table row, in one shape for ordinary and main tasks.</summary>
public sealed record TaskFacts
{
    public required ulong Guid { get; init; }

    public required eTaskStatus Status { get; init; }

    public required string Name { get; init; }

    public required string DescriptionKey { get; init; }

    /// <summary>
    /// Progress so far, to be compared with Need. Nothing here caps it.
    /// </summary>
    public required long Have { get; init; }

    public required int Need { get; init; }

    /// <summary>
    /// Callers must be ready for this or RewardCounts to be empty; TaskItemBase shows a reward only
    /// when both hold something.
    /// </summary>
    public required int[] RewardItems { get; init; }

    public required int[] RewardCounts { get; init; }

    /// <summary>The condition that opens the place where the task is done; 0 for none.</summary>
    public required int AccessUnlock { get; init; }

    public required eUIType Redirection { get; init; }

    public required int[] RedirectionValue { get; init; }

    /// <summary>Null when the task isn't stored or has no row.</summary>
    public static TaskFacts? OfNormal(ulong guid)
    {
        // The guid finds the stored task, and the task's TaskId then finds the row.
        if (LogicTask.Instance.DataMgr.GetByGuid(guid) is not { } task) return null;
        if (GameDataManager.GetData<CDatasetTaskData>(task.TaskId) is not { } row) return null;

        // An ordinary task's row holds lists of conditions, of which the first alone counts here,
        // for the name as well as for Need.
        var need = FirstOrZero(row.ConditionCount);
        // Have is 0 while the task has no numbers yet. The spreads build new arrays, so changing
        // one doesn't touch the table row.
        return new TaskFacts
        {
            Guid = task.Guid,
            Status = task.Status,
            Name = TaskName.Get(row.ConditionType, row.Name, FirstOrZero(row.ConditionValue), need),
            DescriptionKey = row.Description,
            Have = task.Nums.FirstOrDefault(),
            Need = need,
            RewardItems = [.. row.RewardItem],
            RewardCounts = [.. row.RewardCount],
            AccessUnlock = row.AccessUnlock,
            Redirection = (eUIType)row.Redirection,
            RedirectionValue = [.. row.RedirectionValue],
        };
    }

    /// <inheritdoc cref="OfNormal"/>
    public static TaskFacts? OfMain(int taskId)
    {
        // For main tasks one id serves as both the store key and the row id.
        if (LogicTask.Instance.MainDataMgr.Get(taskId) is not { } task) return null;
        if (GameDataManager.GetData<CDatasetTask_mainData>(taskId) is not { } row) return null;

        // Main tasks keep a single progress number and a single condition, so no first element has
        // to be picked.
        return new TaskFacts
        {
            Guid = task.Guid,
            Status = task.Status,
            Name = TaskName.Get(row.ConditionType, row.Name, row.ConditionValue, row.ConditionCount),
            DescriptionKey = row.Description,
            Have = task.Num,
            Need = row.ConditionCount,
            RewardItems = [.. row.RewardItem],
            RewardCounts = [.. row.RewardCount],
            AccessUnlock = row.AccessUnlock,
            Redirection = (eUIType)row.Redirection,
            RedirectionValue = [.. row.RedirectionValue],
        };
    }

    private static int FirstOrZero(SVecI values) => values.IsEmpty ? 0 : values[0];
}
