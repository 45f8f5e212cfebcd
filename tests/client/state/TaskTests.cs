using static Msg.eTaskStatus;

namespace LanternDrift.Tests;

public sealed class TaskTests : IDisposable
{
    private readonly StateRun _run = new(
        ("task", """
            {ID: 1, Type: 1}, {ID: 2, Type: 2}, {ID: 3, Type: 1, ConditionType: 21, ConditionValue: [1]},
            {ID: 4, Type: 1, ConditionType: 21}
            """),
        ("task_main", "{ID: 5, ConditionType: 21, ConditionValue: 1}"));

    private static LogicTask Tasks => LogicTask.Instance;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void The_first_packet_of_a_list_replaces_the_tasks_of_its_types_only()
    {
        _run.Deliver(new TaskList_PC { Tasks = { Task(10, 1), Task(20, 2), Task(30, 99) } });
        _run.Deliver(
            new TaskList_SC { IsFirst = true, BitsetType = 2, Tasks = { Task(11, 1) } },
            new TaskList_SC { BitsetType = 2, Tasks = { Task(12, 1) } });

        Assert.Equal([11ul, 12ul, 20ul, 30ul], Tasks.DataMgr.All.Select(task => task.Guid).Order());
    }

    [Fact]
    public void A_countdown_runs_from_the_arrival_of_its_record()
    {
        _run.Deliver(new TaskList_PC { Tasks = { new TaskInfo { Guid = 1, Countdown = 600 } } });
        var arrival = _run.Clock.GetUtcNow().ToUnixTimeSeconds();
        _run.Step(seconds: 100);
        Assert.Equal(arrival + 600, Tasks.DataMgr.GetClosingTime(1));

        _run.Deliver(new TaskList_PC { Tasks = { Task(1, 1) } });
        Assert.Equal(0, Tasks.DataMgr.GetClosingTime(1));
    }

    [Fact]
    public void A_screen_is_reported_while_any_running_task_wants_it_opened()
    {
        var main = new Task4MainInfo { TaskId = 5, Status = eTaskStatus_Accept };
        _run.Deliver(new TaskList_PC { Tasks = { Task(30, 3), Task(30, 3), Task(40, 4) } });
        _run.Deliver(new Task4MainList_SC { Tasks = { main } });
        Assert.Equal((true, false), (IsReported<UIWorld>(), IsReported<UISection>()));

        _run.Deliver(new TaskList_PC { Tasks = { Task(30, 3, eTaskStatus_Complete) } });
        Assert.True(IsReported<UIWorld>());
        _run.Deliver(new Task4MainReward_SC { TaskId = 5 });
        Assert.False(IsReported<UIWorld>());

        _run.Deliver(new TaskList_PC { Tasks = { Task(31, 3) } });
        LogicManager.Instance.ResetLogicData();
        Assert.True(IsReported<UIWorld>());
        LogicManager.Instance.ResetAccountData();
        Assert.False(IsReported<UIWorld>());
    }

    [Fact]
    public void The_reward_of_an_activity_marks_its_task_and_leaves_the_id_of_the_chain()
    {
        Task4ActivityInfo.Types.InternalTask[] inner =
            [new() { TaskId = 8, TaskStatus = 3 }, new() { TaskId = 9, TaskStatus = 3 }];
        var sent = new Task4ActivityInfo { Guid = 1, ChainId = 70, InternalTasks = { inner } };
        _run.Deliver(
            new Task4ActivityList_PC { TaskChains = { sent } },
            new Task4ActivityReward_SC { Guid = 1, TaskId = 9, CommonReward = { new ItemEx { Id = 1002, Num = 5 } } },
            new Task4ActivityReward_SC { Guid = 2, TaskId = 9, CommonReward = { new ItemEx { Id = 1003, Num = 5 } } });

        var chain = Tasks.ActivityDataMgr.GetByGuid(1)!;
        Assert.Equal((70, 3, 4), (chain.ChainId, chain.InternalTasks[0].TaskStatus, chain.InternalTasks[1].TaskStatus));
    }

    private static TaskInfo Task(ulong guid, int id, eTaskStatus status = eTaskStatus_Accept) =>
        new() { Guid = guid, TaskId = id, Status = status };

    private bool IsReported<T>()
    {
        _run.Sent.Clear();
        TaskUIRecord.OpenUI(typeof(T));
        return _run.Sent is [Quel_OpenUI_CS];
    }
}
