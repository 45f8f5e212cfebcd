namespace LanternDrift.Server;

/// <summary>Days, weeks and the rounds of activities. A clock that is set back a little starts none of them anew.</summary>
internal static class Calendar
{
    private const long DaySeconds = TimeSpan.SecondsPerDay;
    private const long WeekSeconds = 7 * DaySeconds;

    /// <summary>Unix time begins on a Thursday.</summary>
    private const long FirstMonday = 4 * DaySeconds;

    /// <summary>What begins further ahead than this was begun by a clock that went wrong, and is not waited for.</summary>
    private const long FarAheadSeconds = 2 * DaySeconds;

    public static void CatchUpWithCalendar(this Turn turn)
    {
        var player = turn.Player;
        ForgetTheFuture(turn);
        if (turn.Now >= player.Day.End || IsFarAhead(turn, player.Day.Start))
        {
            player.Day = turn.Today();
            EndTasks(turn, eTaskType.eTaskType_NewDaily, eVarIntKey.Task_Daily_ItemID);
        }

        if (turn.Now >= player.Week.End || IsFarAhead(turn, player.Week.Start))
        {
            player.Week = turn.ThisWeek();
            EndTasks(turn, eTaskType.eTaskType_Weekly, eVarIntKey.Task_Weekly_ItemID);
        }

        EndRounds(turn);
        BeginRounds(turn);
        if (player.Day.Count(Deed.DayAboard) == 0) turn.Count(Deed.DayAboard);
    }

    public static long NextChange(this Turn turn) =>
        turn.Tables.All<CDatasetActivityData>().Select(row => turn.LatestRound(row).Start + Cycle(row))
            .Concat(turn.Player.Activities.Select(round => round.Period.End))
            .Append(turn.Player.Day.End).Min();

    public static Period Today(this Turn turn) => PeriodAround(turn.Now, DayOffset(turn), DaySeconds);

    public static Period ThisWeek(this Turn turn) => PeriodAround(turn.Now, FirstMonday + DayOffset(turn), WeekSeconds);

    /// <summary>The round that runs or ran last. They count from the player's first day, so nobody joins at an end.</summary>
    public static Period LatestRound(this Turn turn, CDatasetActivityData activity)
    {
        var firstDay = PeriodAround(turn.Player.Created, DayOffset(turn), DaySeconds).Start;
        var cycle = PeriodAround(Math.Max(turn.Now, firstDay), firstDay, Cycle(activity));
        return cycle with { End = cycle.Start + activity.LastTime };
    }

    private static bool IsFarAhead(Turn turn, long time) => time > turn.Now + FarAheadSeconds;

    /// <summary>Such a round brings no mail, since it never ended.</summary>
    private static void ForgetTheFuture(Turn turn)
    {
        var player = turn.Player;
        if (IsFarAhead(turn, player.Created)) player.Created = turn.Now;

        foreach (var (activityId, ended) in player.RoundsEnded)
        {
            if (IsFarAhead(turn, ended)) player.RoundsEnded.Remove(activityId);
        }

        var roundsDropped = player.Activities.RemoveAll(round => IsFarAhead(turn, round.Period.Start));
        if (roundsDropped > 0) EndTasks(turn, eTaskType.eTaskType_StageActivity);
        if (player.Pulls is [.., var newest] && IsFarAhead(turn, newest.Time)) BringPullsBack(turn);
    }

    /// <summary>Each keeps a second of its own, by which the client tells them apart.</summary>
    private static void BringPullsBack(Turn turn)
    {
        var pulls = turn.Player.Pulls;
        var latest = turn.Now;
        for (var i = pulls.Count - 1; i >= 0 && pulls[i].Time > latest; i--)
        {
            pulls[i] = pulls[i] with { Time = latest };
            latest--;
        }
    }

    private static long DayOffset(Turn turn) => (long)turn.Options.DayBeginsAt.TotalSeconds;

    private static long Cycle(CDatasetActivityData activity) => Math.Max(1, Math.Max(activity.CircleTime, activity.LastTime));

    private static Period PeriodAround(long time, long origin, long length)
    {
        var start = time - (time - origin) % length;
        return new Period { Start = start, End = start + length };
    }

    private static void EndTasks(Turn turn, eTaskType type, eVarIntKey? merit = null)
    {
        turn.Player.Tasks.RemoveAll(task => turn.TypeOf(task) == type);
        if (merit is { } key) turn.Player.SetAmount(turn.Variable(key), 0);
    }

    private static void EndRounds(Turn turn)
    {
        var rounds = turn.Player.Activities;
        rounds.RemoveAll(round => turn.Tables.Find<CDatasetActivityData>(round.ActivityId) is null);
        foreach (var round in rounds.FindAll(round => turn.Now >= round.Period.End))
        {
            if (turn.KindOf(round) == ActivityKind.BestBattle) EndTasks(turn, eTaskType.eTaskType_StageActivity);
            turn.MailRankReward(round);
            turn.Player.RoundsEnded[round.ActivityId] = round.Period.End;
            rounds.Remove(round);
        }
    }

    private static void BeginRounds(Turn turn)
    {
        var player = turn.Player;
        foreach (var row in turn.Tables.All<CDatasetActivityData>())
        {
            var period = turn.LatestRound(row);
            var isOver = period.End <= Math.Max(turn.Now, player.RoundsEnded.GetValueOrDefault(row.ID));
            if (!isOver && !player.Activities.Exists(round => round.ActivityId == row.ID))
                player.Activities.Add(new ActivityRound { Guid = player.NextGuid(), ActivityId = row.ID, Period = period });
        }
    }
}
