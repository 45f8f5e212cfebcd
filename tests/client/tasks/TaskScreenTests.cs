using LanternDrift.Server;
using static LanternDrift.Records.GlobalEnum;
using static Msg.eTaskStatus;
using static Msg.eTaskType;

namespace LanternDrift.Tests;

public sealed class TaskScreenTests
{
    private const int SecondsToMidnight = 12 * 3600;
    private const int FirstBlockId = 1001;

    private static LogicTask Tasks => LogicTask.Instance;

    private static RecyclingList List => Hand.Find<RecyclingList>("TaskList");

    private static string Merit => Hand.Find<Label>("Merit").Text;

    private static bool CanClaimAll => Hand.Find<Button>("ButtonClaimAll").Interactable;

    [Fact]
    public void Tasks_and_milestones_are_claimed_singly_and_all_at_once()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonTasks");
        Assert.Equal(("40/100", true), (Merit, HasDot("TabDaily")));

        game.Click(Row(0).Part("ButtonClaim"));
        Assert.Single(game.ClosePopups());
        Assert.Equal("60/100", Merit);
        Assert.Equal(["ChestTaken", "ChestReady", "ChestReady", "ChestAhead", "ChestAhead"], Chests());
        Assert.True(Row(0).Part("ButtonGo").Active);

        game.Click("Milestone2/ChestReady");
        Assert.Single(game.ClosePopups());
        Assert.True(CanClaimAll, "A milestone still waits.");

        game.Click("ButtonClaimAll");
        Assert.Contains("50", Assert.Single(game.ClosePopups()));
        Assert.Equal(["ChestTaken", "ChestTaken", "ChestTaken", "ChestAhead", "ChestAhead"], Chests());
        Assert.Equal((false, false, true), (CanClaimAll, HasDot("TabDaily"), HasDot("TabWeekly")));
    }

    [Fact]
    public void Hasty_clicks_claim_one_task_and_no_other_before_its_reward_shows()
    {
        using var game = new TestGame(prepare: player => player.Day.Deeds["SectionWon"] = 4).EnterLobby();
        game.Choose("ButtonTasks");
        var claim = Hand.MiddleOf(Row(0).Part("ButtonClaim"));
        LoadFileManager._IsDownloadFinish = false;
        for (var click = 0; click < 5; click++)
            game.Click(claim);

        LoadFileManager._IsDownloadFinish = true;
        game.Rest();
        Assert.Single(game.Sent<TaskReward_CS>());
        Assert.Single(game.ClosePopups());
    }

    [Fact]
    public void A_main_task_brings_its_keeper_and_makes_room_for_the_next()
    {
        using var game = new TestGame(prepare: player => player.Life.Deeds["StageWon 102"] = 1).EnterLobby();
        game.Choose("ButtonTasks", "TabMain");
        Assert.Equal("Main tasks", Hand.Find<Label>("UITask/Title").Text);
        Assert.DoesNotContain("Claim all", Hand.Texts());
        var herTask = Row(0).Part("Name").Get<Label>()!.Text;

        game.Click(Row(0).Part("ButtonClaim"));

        Assert.Equal(2, game.ClosePopups().Count);
        Assert.NotNull(LogicActor.Instance.DataMgrBaseId.Get(GlobalDefine.ActorIdRoza));
        Assert.DoesNotContain(herTask, Hand.Texts());
        Assert.Equal(3, List.Count);
    }

    [Fact]
    public void At_midnight_the_open_page_gets_the_new_days_tasks()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonTasks");
        game.Click("ButtonClaimAll");
        game.ClosePopups();

        game.Pass(SecondsToMidnight + 5);
        game.StepSeconds(2);
        game.Rest();
        Assert.Equal(("0/100", "23 h 59 min"), (Merit, Hand.Find<Label>("Countdown").Text));
        Assert.All(Chests(), chest => Assert.Equal("ChestAhead", chest));

        game.Click(Row(0).Part("ButtonClaim"));
        game.ClosePopups();
        Assert.Equal(("20/100", "ChestReady"), (Merit, Chests()[0]));
    }

    [Fact]
    public void A_claim_that_arrives_after_midnight_gives_nothing_of_the_old_day_says_so_and_leaves_the_page_usable()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonTasks");
        game.ExpectError("TaskNotExist");
        game.Press(Row(0).Part("ButtonClaim"));
        game.Clock.Advance(TimeSpan.FromSeconds(SecondsToMidnight));
        game.Release();

        Assert.Empty(game.ClosePopups());
        Assert.Contains("That task has run out. New ones are waiting.", Hand.Texts());
        Assert.Equal("0/100", Merit);
        game.Click("ButtonClaimAll");
        Assert.NotEmpty(game.ClosePopups());
    }

    [Fact]
    public void A_countdown_that_stays_over_asks_once_and_then_waits_for_the_reply_and_some_time()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonTasks");
        var before = game.Sent<TaskList_CS>().Count;
        int Asked() => game.Sent<TaskList_CS>().Count - before;

        // A task that never closes, listed behind it, must not hide the one that does.
        var closing = Changed(1107, task => task.Countdown = 1);
        var endless = Changed(1109, task => task.Countdown = 0);
        game.Faults.Drop(eMsgID.eMsg_TaskList_SC);
        game.Receive(new TaskList_PC { Tasks = { closing, endless } });
        game.StepSeconds(20);
        Assert.Equal(1, Asked());

        game.Receive(new TaskList_SC { IsLast = true });
        game.StepSeconds(10);
        Assert.Equal(1, Asked());

        game.StepSeconds(10);
        Assert.Equal(2, Asked());
    }

    [Fact]
    public void Rows_and_milestones_keep_nothing_of_the_tab_before()
    {
        using var game = StoryRun.With(StoryRun.Table(
            "task",
            "{'ID': 1101, 'Type': 1, 'ConditionType': 1, 'ConditionValue': [1051], 'ConditionCount': [20]}",
            "{'ID': 1102, 'Type': 1, 'ConditionType': 1, 'ConditionValue': [1051], 'ConditionCount': [40]}",
            "{'ID': 1106, 'Type': 1, 'ConditionType': 5, 'ConditionCount': [9], 'RewardItem': [1002], 'RewardCount': [1]}",
            "{'ID': 1203, 'Type': 2, 'ConditionType': 1, 'ConditionValue': [1052], 'ConditionCount': [60]}",
            "{'ID': 1206, 'Type': 2, 'ConditionType': 5, 'ConditionCount': [9]}"));

        // The server hands out the shipped tasks.
        var unknown = Tasks.DataMgr.All.Where(task => GameDataManager.GetData<CDatasetTaskData>(task.TaskId) is null);
        game.Receive(new TaskRemove_PC { Guid = { unknown.Select(task => task.Guid) } });
        game.Choose("ButtonTasks");
        Assert.True(Row(0).Part("Reward").Active && CanClaimAll);

        game.Choose("TabWeekly");
        Assert.Equal(["ChestAhead"], Chests());
        Assert.Equal(("25/60", false), (Merit, CanClaimAll));
        Assert.False(Row(0).Part("Reward").Active || Row(0).Part("Glass").Active);
        Assert.True(Row(0).Part("ButtonClaim").Get<Button>() is { IsRunning: true, Interactable: false });

        game.Choose("TabEvent");
        Assert.Contains("Nothing here yet", Hand.Texts());
        Assert.Empty(Chests());
    }

    [Fact]
    public void The_events_tab_comes_and_goes_with_its_activity()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonTasks", "TabEvent");
        var activity = LogicActivity.Instance.DataMgr.GetStageActivity()!.Data;
        var tab = Hand.Find("TabEvent");

        game.Receive(new DelActivity_PC { Guid = activity.Guid });
        Assert.Equal((false, "Daily tasks"), (tab.Active, Hand.Find<Label>("UITask/Title").Text));
        UITask.Open(eTaskType_StageActivity);
        Assert.True(Hand.Find<Toggle>("TabDaily").IsOn);

        var before = game.Sent<TaskList_CS>().Count;
        game.Receive(new NewActivity_PC { Activity = activity });
        Assert.True(tab.Active);
        Assert.Equal(0b1110ul, game.Sent<TaskList_CS>().Skip(before).Single().BitsetType);
    }

    [Fact]
    public void A_closed_place_says_what_opens_it_and_a_reward_can_be_previewed()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonTasks", "TabEvent");
        game.Click(Row(1).Part("ButtonGo"));
        game.Rest();
        Assert.Contains(UITools.GetLocalizeText("unlock_3_name"), Hand.Texts());

        game.Click(Row(1).Part("ButtonPreview"));
        Assert.Matches("What you can get.*150", Assert.Single(game.ClosePopups()));
        Assert.IsType<UITask>(UIManager.GetTopPanel());
    }

    [Fact]
    public void The_go_button_of_every_shipped_task_arrives()
    {
        using var game = new TestGame(prepare: ClearAllStages).EnterLobby();
        var normal = Rows<CDatasetTaskData>().Where(row => row.Redirection != 0).ToList();
        var main = Rows<CDatasetTask_mainData>().Where(row => row.Redirection != 0).ToList();
        Assert.True(normal.Count > 0 && main.Count > 0);

        foreach (var row in normal)
        {
            game.Receive(new TaskList_PC { Tasks = { Changed(row.ID, task => task.Status = eTaskStatus_Accept) } });
            Follow((eTaskType)row.Type, row.ID, TaskFacts.OfNormal(Tasks.DataMgr.GetByBaseId(row.ID)!.Guid)!);
        }

        foreach (var row in main)
        {
            game.Receive(new Task4MainList_PC { Tasks = { new Task4MainInfo { TaskId = row.ID, Status = eTaskStatus_Accept } } });
            Follow(eTaskType_NewMain, row.ID, TaskFacts.OfMain(row.ID)!);
        }

        void Follow(eTaskType type, int taskId, TaskFacts task)
        {
            RedirectionUI.Go(eUIType.UITask, [(int)type, taskId]);
            game.Rest();
            game.Click(Hand.FindText(task.Name).SceneObject.Parent!.Part("ButtonGo"));
            game.Rest();

            // The sea chart sails on to the map of the island that the task names.
            var namesIsland = task is { Redirection: eUIType.UIWorld, RedirectionValue: [not 0, ..] };
            var expected = namesIsland ? eUIType.UISection : task.Redirection;
            Assert.Equal((taskId, expected), (taskId, UIManager.GetTopPanel()!.GetUIType()));
            if (expected == eUIType.UISection && task.RedirectionValue[^1] is < FirstBlockId and var stage)
                Voyages.AssertStage(stage);
            Assert.False(UIManager.IsOpen<UITask>());
            game.BackToHub();
        }
    }

    private static SceneObject Row(int index) => List.CellAt(index)!;

    private static bool HasDot(string tab) => Hand.Find(tab).Part("RedDot").Active;

    private static List<string> Chests() =>
    [
        .. Scenes.FindAll<TaskTopRewardItem>()
            .OrderBy(item => item.SceneObject.Name)
            .Select(item => item.SceneObject.GetAllInChildren<Button>().Single().SceneObject.Name),
    ];

    private static IEnumerable<T> Rows<T>() where T : unmanaged, IRecord =>
        GameDataManager.GetTableIntIDs<T>()!.Select(id => GameDataManager.GetData<T>(id)!.Value);

    private static TaskInfo Changed(int taskId, Action<TaskInfo> change)
    {
        var task = Tasks.DataMgr.GetByBaseId(taskId)!.Clone();
        change(task);
        return task;
    }

    private static void ClearAllStages(SavedPlayer player) =>
        player.ClearedStages.UnionWith([101, 102, 103, 104, 105, 201, 202, 203, 204]);
}
