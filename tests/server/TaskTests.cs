using Google.Protobuf;
using static Msg.eTaskStatus;

namespace LanternDrift.Tests;

/// <summary>Tasks, rankings and the calendar. It is Wednesday noon; the one activity runs two days in three.</summary>
public sealed class TaskTests() : GameTest(SmallTables)
{
    private const int Strip = 1;
    private const int Daily = 2;
    private const int Weekly = 3;
    private const int OfActivity = 4;
    private const int Locked = 5;
    private const int DailyMerit = 1051;
    private const int WeeklyMerit = 1052;
    private const int Present = 2001;
    private const uint Screen = 4;
    private const uint ActivityId = 3;

    [Fact]
    public void A_list_holds_the_asked_types_with_the_time_left_of_each()
    {
        var all = List();
        Assert.Equal((true, true, 14UL), (all.IsFirst, all.IsLast, all.BitsetType));
        var hoursLeft = all.Tasks.Select(task => (task.TaskId, task.Countdown / 3600));
        Assert.Equal([(Strip, 12), (Daily, 12), (Weekly, 108), (OfActivity, 36)], hoursLeft);
        Assert.Equal(Weekly, List(types: 1 << 2).Tasks.Single().TaskId);

        Server.Server.ChangePlayer(player => player.ClearedStages.Add(102));
        Assert.Equal(Locked, Client.ReadAll().OfType<TaskList_PC>().Single().Tasks.Single().TaskId);
    }

    [Fact]
    public void A_task_is_claimed_once_when_finished_and_its_merit_finishes_the_strip()
    {
        var claim = new TaskReward_CS { Guid = GuidOf(Daily) };
        OpenScreen();
        Assert.Equal((eTaskStatus_Accept, 1), Pushed(Daily));
        AssertRefused(claim, eErrCode_Task_UnComplete);
        OpenScreen();
        Assert.Equal((eTaskStatus_Complete, 2), Pushed(Daily));

        Assert.Equal(eTaskStatus_Rewarded, AskAndExpect<TaskReward_SC>(claim, (DailyMerit, 20), (Present, 3)).Status);
        Assert.Equal((eTaskStatus_Complete, 60), Pushed(Strip));
        AssertRefused(claim, eErrCode_Task_UnComplete);
    }

    [Fact]
    public void Claiming_all_takes_the_finished_tasks_of_one_type()
    {
        Arrange(player => player.Tasks.ForEach(task => task.Finished = true));
        AskAndExpect<TaskAllReward_SC>(new TaskAllReward_CS { TaskType = 1 }, (DailyMerit, 20), (Gold, 9), (WeeklyMerit, 0));
        Assert.All([Strip, Daily], id => Assert.Equal(eTaskStatus_Rewarded, Pushed(id).Status));
        AssertRefused(new TaskAllReward_CS { TaskType = 1 }, eErrCode_Task_UnComplete);
    }

    [Fact]
    public void Claiming_all_also_opens_the_chests_that_its_own_merit_reaches()
    {
        OpenScreen();
        OpenScreen();
        AskAndExpect<TaskAllReward_SC>(new TaskAllReward_CS { TaskType = 1 }, (DailyMerit, 20), (Gold, 9), (WeeklyMerit, 0));
        Assert.Equal(eTaskStatus_Rewarded, Pushed(Strip).Status);
    }

    [Fact]
    public void A_main_tasks_follower_comes_with_what_was_done_before_it()
    {
        OpenScreen();
        var tasks = Client.Ask<Task4MainList_SC>(new Task4MainList_CS()).Tasks;
        Assert.Equal([(11, eTaskStatus_Complete), (13, eTaskStatus_Accept)], tasks.Select(task => (task.TaskId, task.Status)));

        var claim = new Task4MainReward_CS { Guid = tasks[0].Guid, TaskId = 11 };
        Assert.True(Client.Ask<Task4MainReward_SC>(claim).CommonReward.Single() is { Id: 7104, IsNew: true });
        Assert.True(Client.Pushed<Task4MainList_PC>().Tasks.Single() is { TaskId: 12, Num: 1, Status: eTaskStatus_Accept });
        Assert.NotNull(Player.ActorOf(104));
        AssertRefused(claim, eErrCode_Task_NotExist);
    }

    [Fact]
    public void At_midnight_the_daily_tasks_and_their_merit_are_renewed_unasked()
    {
        OpenScreen();
        ulong[] old = [GuidOf(Strip), GuidOf(Daily)];
        Assert.Empty(After(TimeSpan.FromHours(12) - TimeSpan.FromSeconds(1)));
        var pushes = After(TimeSpan.FromSeconds(1));

        Assert.Equal(old, pushes.OfType<TaskRemove_PC>().Single().Guid);
        var renewed = pushes.OfType<TaskList_PC>().Single().Tasks.Select(task => (task.TaskId, task.Nums[0]));
        Assert.Equal([(Weekly, 5), (Strip, 0), (Daily, 0)], renewed);
        Assert.Equal((0L, 25L), (Player.Amount(DailyMerit), Player.Amount(WeeklyMerit)));
    }

    [Fact]
    public void One_start_with_a_clock_that_is_years_ahead_does_not_stop_days_weeks_or_rounds()
    {
        using var server = new TestServer();
        var years = TimeSpan.FromDays(1000);
        server.LogIn().Dispose();
        var rounds = server.Player.Activities.Select(round => round.Period.Start).ToList();
        server.Clock.Advance(years);
        server.LogIn().Dispose();
        server.Clock.Advance(-years);
        server.LogIn();

        Assert.InRange(server.Now, server.Player.Day.Start, server.Player.Day.End);
        Assert.InRange(server.Now, server.Player.Week.Start, server.Player.Week.End);
        Assert.Equal(rounds, server.Player.Activities.Select(round => round.Period.Start));
    }

    [Fact]
    public void A_player_who_is_there_hears_at_once_when_a_clock_that_was_years_ahead_is_set_back()
    {
        var years = TimeSpan.FromDays(1000);
        Assert.Single(After(years).OfType<TaskList_PC>());
        var tasks = After(-years).OfType<TaskList_PC>().Single().Tasks;
        Assert.All(tasks, task => Assert.InRange(task.Countdown, 0, 7 * 24 * 3600));
    }

    [Theory]
    [InlineData(4, 16, 112)]
    [InlineData(15, 3, 123)]
    public void Days_and_weeks_begin_at_the_hour_that_is_set(int hour, int hoursLeftToday, int hoursLeftThisWeek)
    {
        using var server = new TestServer(change: options => options with { DayBeginsAt = TimeSpan.FromHours(hour) });
        var tasks = server.LogIn().Ask<TaskList_SC>(new TaskList_CS { BitsetType = 6 }).Tasks;
        Assert.Equal([hoursLeftToday, hoursLeftThisWeek], tasks.Select(task => task.Countdown / 3600).Distinct().Order());
    }

    [Theory]
    [InlineData(-5, 17, 113)]
    [InlineData(9, 3, 99)]
    public void Whoever_travels_keeps_their_tasks_until_midnight_where_they_are(int hoursAhead, int hoursLeftToday, int hoursLeftThisWeek)
    {
        var tasks = List(types: 6).Tasks;
        Server.Clock.Zone = Zone(hoursAhead);
        var tasksThere = List(types: 6).Tasks;

        Assert.Equal(tasks.Select(task => task.Guid), tasksThere.Select(task => task.Guid));
        Assert.Equal([hoursLeftToday, hoursLeftThisWeek], tasksThere.Select(task => task.Countdown / 3600).Distinct().Order());
        Assert.Empty(After(TimeSpan.FromHours(hoursLeftToday) - TimeSpan.FromSeconds(1)).OfType<TaskRemove_PC>());
        Assert.Single(After(TimeSpan.FromSeconds(1)).OfType<TaskRemove_PC>());
    }

    [Fact]
    public void The_night_of_summer_time_makes_its_day_an_hour_shorter()
    {
        var midnight = TimeZoneInfo.TransitionTime.CreateFixedDateRule(new DateTime(1, 1, 1, 0, 0, 0), month: 1, day: 3);
        var end = TimeZoneInfo.TransitionTime.CreateFixedDateRule(new DateTime(1, 1, 1, 3, 0, 0), month: 10, day: 3);
        Server.Clock.Zone = Zone(0, TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(
            DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1), midnight, end));

        Assert.Equal(12, HoursLeftToday());
        After(TimeSpan.FromHours(12));
        Assert.Equal(23, HoursLeftToday());

        int HoursLeftToday() => List(types: 1 << 1).Tasks[0].Countdown / 3600;
    }

    [Fact]
    public void A_week_that_ends_while_the_player_is_away_is_over_at_the_next_login_and_does_not_come_back()
    {
        Client.Dispose();
        Server.Server.WaitUntilAnswered();
        Server.Clock.Advance(TimeSpan.FromHours(108));
        Client = Server.LogIn();
        Assert.Empty(Client.Pushes);
        Assert.Equal((1, 0L), (List(types: 1 << 2).Tasks.Single().Nums[0], Player.Amount(WeeklyMerit)));

        var tasks = Player.Tasks;
        Server.Clock.Advance(TimeSpan.FromDays(-1));
        Server.LogIn();
        Assert.Equal(tasks, Player.Tasks.Where(task => task.TaskId != OfActivity));
    }

    [Fact]
    public void A_round_ends_on_time_with_a_mail_for_the_place_and_the_next_begins_from_nothing()
    {
        var round = Client.Ask<GetActivityList_SC>(new GetActivityList_CS()).Activities.Single();
        Assert.Equal("""{"OperationType":12,"nameId":"storm","stageId":303}""", round.JsonParam);
        var task = GuidOf(OfActivity);

        Assert.Empty(After(TimeSpan.FromSeconds((long)round.EndTime - Server.Now - 1)).OfType<DelActivity_PC>());
        var end = After(TimeSpan.FromSeconds(1));
        Assert.Equal(round.Guid, end.OfType<DelActivity_PC>().Single().Guid);
        Assert.Contains(task, end.OfType<TaskRemove_PC>().Single().Guid);
        Assert.True(end.OfType<MailNew_PC>().Single().Mail.Attachs.Single() is { AttachType: Diamond, AttachNum: 7 });
        AssertRefused(new Quel_GetMyRank_CS { ActivityId = ActivityId }, eErrCode_ActivityNotOpen);

        Assert.Single(After(TimeSpan.FromDays(1)).OfType<NewActivity_PC>());
        Assert.True(Client.Ask<Quel_GetMyRank_SC>(new Quel_GetMyRank_CS { ActivityId = ActivityId }) is { Rank: 120, Score: 0 });
        Assert.Empty(After(TimeSpan.FromDays(2)).OfType<MailNew_PC>());
    }

    [Fact]
    public void A_ranking_comes_in_pages_with_the_player_at_their_place_and_counts_as_one_look()
    {
        var pages = new uint[] { 1, 51, 101, 151 }
            .Select(begin => new GetRankWorld_CS { ActivityId = ActivityId, Begin = begin, Count = 50 })
            .Select(request => Client.Ask<GetRankWorld_SC>(request).RankData).ToList();
        var ranking = pages.SelectMany(page => page).ToList();

        Assert.Equal([50, 50, 20, 0], pages.Select(page => page.Count));
        Assert.Equal(Enumerable.Range(1, 120), ranking.OrderByDescending(entry => entry.Score).Select(entry => (int)entry.Rank));
        Assert.Equal((Player.Name, 120), (ranking[105].Name, ranking.DistinctBy(entry => entry.Name).Count()));
        Assert.Equal(1, List(types: 1 << 3).Tasks.Single().Nums[0]);
    }

    private TaskList_SC List(ulong types = 14) => Client.Ask<TaskList_SC>(new TaskList_CS { BitsetType = types });

    private ulong GuidOf(int taskId) => Player.Tasks.Single(task => task.TaskId == taskId).Guid;

    private void OpenScreen() => Client.Ask<Quel_OpenUI_SC>(new Quel_OpenUI_CS { UiId = Screen });

    private (eTaskStatus Status, int Progress) Pushed(int taskId) =>
        Client.Pushed<TaskList_PC>().Tasks.Where(task => task.TaskId == taskId)
            .Select(task => (task.Status, task.Nums[0])).Single();

    private List<IMessage> After(TimeSpan time)
    {
        Server.Clock.Advance(time);
        return Client.ReadAll();
    }

    private static TimeZoneInfo Zone(int hoursAhead, params TimeZoneInfo.AdjustmentRule[] rules) =>
        TimeZoneInfo.CreateCustomTimeZone("there", TimeSpan.FromHours(hoursAhead), "there", "there", "there in summer", rules);

    private static CDatasetTaskData Row(
        int id, int type, int kind, int value, int count, int reward = Gold, int amount = 9) => new()
    {
        ID = id, Type = type, ConditionType = kind, ConditionValue = [value], ConditionCount = [count],
        RewardItem = [reward], RewardCount = [amount],
    };

    private static void SmallTables(Tables tables) => tables
        .Set(
            Row(Strip, type: 1, kind: 1, DailyMerit, 60),
            Row(Daily, type: 1, kind: 21, (int)Screen, 2, DailyMerit, 20) with { RewardDrop = 1 },
            Row(Weekly, type: 2, kind: 16, 0, 7, WeeklyMerit),
            Row(OfActivity, type: 3, kind: 17, 0, 9),
            Row(Locked, type: 1, kind: 15, 0, 9) with { Unlock = 1 })
        .Set(new CDatasetDrop_groupData { ID = 1, Drop = [1] })
        .Set(new CDatasetDropData { ID = 1, Item = [Present], Count = [3] })
        .Set(new CDatasetUnlockData { ID = 1, Type = 2, Value1 = 102 })
        .Set<CDatasetTask_mainData>(
            new() { ID = 12, Chain = 1, ConditionType = 21, ConditionValue = (int)Screen, ConditionCount = 2 },
            new() { ID = 11, Chain = 1, ConditionType = 2, ConditionValue = 101, RewardItem = [7104], RewardCount = [1] },
            new() { ID = 13, Chain = 2, ConditionType = 2, ConditionValue = 102 })
        .Set(new CDatasetActivityData
        {
            ID = (int)ActivityId, Type = 12, Subtype = 303, Name = new SStr("storm"),
            LastTime = 2 * 86400, CircleTime = 3 * 86400,
        })
        .Set<CDatasetActivity_rank_rewardData>(
            new() { ID = 1, Group = 3, StartRank = 1, EndRank = 41, RewardItem1 = Diamond, RewardCount1 = 99 },
            new() { ID = 2, Group = 3, StartRank = 42, EndRank = 120, RewardItem1 = Diamond, RewardCount1 = 7 });
}
