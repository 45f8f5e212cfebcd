/*
 * Remembers, for accepted tasks whose condition is to open a screen, which screen that is.
 * Ordinary tasks are keyed by guid and main-line tasks by task id, so each kind has its own
 * dictionary. Adding and updating fill them, finishing or deleting a task empties its entry, and
 * OpenUI compares an opened panel with both.
 */
using System.Reflection;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Knows which screens a running task wants opened, and tells the server when one of them opens.</summary>
public static class TaskUIRecord
{
    private const int OpenUICondition = (int)eTaskRequireType.eTaskRequireType_OpenUI;

    private static readonly Dictionary<ulong, eUIType> _taskUIType = [];
    private static readonly Dictionary<int, eUIType> _task4MainUIType = [];

    public static void AddTask(TaskInfo taskInfo)
    {
        if (taskInfo.Status != eTaskStatus.eTaskStatus_Accept) return;
        var row = GameDataManager.GetData<CDatasetTaskData>(taskInfo.TaskId);
        // Only the first condition value counts, and 0 names no screen: [12, 5] records screen 12,
        // while [0, 5] and an empty list record nothing. TryAdd keeps the screen already recorded
        // for a guid.
        if (row is { ConditionType: OpenUICondition, ConditionValue: [not 0 and var screen, ..] })
            _taskUIType.TryAdd(taskInfo.Guid, (eUIType)screen);
    }

    public static void DelTask(ulong guid) => _taskUIType.Remove(guid);

    public static void UpdateTask(TaskInfo taskInfo)
    {
        if (IsDone(taskInfo.Status)) DelTask(taskInfo.Guid);
        else AddTask(taskInfo);
    }

    public static void AddTask4Main(Task4MainInfo taskInfo)
    {
        if (taskInfo.Status != eTaskStatus.eTaskStatus_Accept) return;
        var row = GameDataManager.GetData<CDatasetTask_mainData>(taskInfo.TaskId);
        // A main-line row has a single condition value instead of a list; 0 again records nothing.
        if (row is { ConditionType: OpenUICondition, ConditionValue: not 0 and var screen })
            _task4MainUIType.TryAdd(taskInfo.TaskId, (eUIType)screen);
    }

    public static void DelTask4Main(int taskId) => _task4MainUIType.Remove(taskId);

    public static void UpdateTask4Main(Task4MainInfo taskInfo)
    {
        // Complete and rewarded tasks no longer wait for a screen. For the rest, only an accepted
        // task can add an entry; other statuses leave an existing one in place.
        if (IsDone(taskInfo.Status)) DelTask4Main(taskInfo.TaskId);
        else AddTask4Main(taskInfo);
    }

    /// <summary>The panel manager calls this for every panel that it has newly loaded.</summary>
    public static void OpenUI(Type uiPanelType)
    {
        // A panel type without the attribute has no screen to compare and is ignored.
        if (uiPanelType.GetCustomAttribute<UITypeArribute>()?.UIType is not { } screen) return;
        // One message is sent however many tasks want the screen. The entries stay until the task
        // is updated as done, deleted or forgotten, so opening the screen again before that sends
        // again.
        if (_taskUIType.ContainsValue(screen) || _task4MainUIType.ContainsValue(screen)) LogicPlayer.Instance.SendOpenUI(screen);
    }

    [RunHook(RunMoment.AfterQuit)]
    internal static void Forget()
    {
        _taskUIType.Clear();
        _task4MainUIType.Clear();
    }

    private static bool IsDone(eTaskStatus status) =>
        status is eTaskStatus.eTaskStatus_Complete or eTaskStatus.eTaskStatus_Rewarded;
}
