namespace LanternDrift.Server;

/// <summary>
/// Days, weeks and the rounds of activities, which all turn at midnight where the player is. A clock that is set back a little
/// starts none of them anew.
/// </summary>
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
        MoveEnds(turn);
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
        turn.Tables.All<CDatasetActivityData>().Select(row => turn.FromWallTime(LatestStart(turn, row) + Cycle(row)))
            .Concat(turn.Player.Activities.Select(round => round.Period.End))
            .Append(turn.Player.Day.End).Min();

    public static Period Today(this Turn turn) => PeriodAroundNow(turn, 0, DaySeconds);

    public static Period ThisWeek(this Turn turn) => PeriodAroundNow(turn, FirstMonday, WeekSeconds);

    /// <summary>The round that runs or ran last. They count from the player's first day, so nobody joins at an end.</summary>
    public static Period LatestRound(this Turn turn, CDatasetActivityData activity) =>
        PeriodFrom(turn, LatestStart(turn, activity), activity.LastTime);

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

    /// <summary>Whoever travels takes along what is under way. It ends at midnight where they are now.</summary>
    private static void MoveEnds(Turn turn)
    {
        MoveEnd(turn.Player.Day, turn.Today());
        MoveEnd(turn.Player.Week, turn.ThisWeek());
        foreach (var round in turn.Player.Activities)
        {
            if (turn.Tables.Find<CDatasetActivityData>(round.ActivityId) is { } row) MoveEnd(round.Period, turn.LatestRound(row));
        }
    }

    private static void MoveEnd(Period begun, Period here)
    {
        var isTheSame = Math.Abs(here.Start - begun.Start) < (here.End - here.Start) / 2;
        if (isTheSame) begun.End = here.End;
    }

    private static long Cycle(CDatasetActivityData activity) => Math.Max(1, Math.Max(activity.CircleTime, activity.LastTime));

    /// <summary>In wall time.</summary>
    private static long LatestStart(Turn turn, CDatasetActivityData activity)
    {
        var firstDay = StartAround(turn.ToWallTime(turn.Player.Created), 0, DaySeconds);
        return StartAround(Math.Max(turn.ToWallTime(turn.Now), firstDay), firstDay, Cycle(activity));
    }

    private static Period PeriodAroundNow(Turn turn, long origin, long length) =>
        PeriodFrom(turn, StartAround(turn.ToWallTime(turn.Now), origin, length), length);

    private static Period PeriodFrom(Turn turn, long wallTime, long length) =>
        new() { Start = turn.FromWallTime(wallTime), End = turn.FromWallTime(wallTime + length) };

    /// <summary>
    /// Periods of one length follow each other from the origin on. This is the start of the one that holds the time.
    /// </summary>
    private static long StartAround(long wallTime, long origin, long length) => wallTime - (wallTime - origin) % length;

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
            if (turn.TypeOf(round) == eOperationType.StageActivity) EndTasks(turn, eTaskType.eTaskType_StageActivity);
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

            // West of where it ended, the same round would seem to run for some hours more.
            var lastEnd = player.RoundsEnded.GetValueOrDefault(row.ID) + row.LastTime / 2;
            var isOver = period.End <= Math.Max(turn.Now, lastEnd);
            if (!isOver && !player.Activities.Exists(round => round.ActivityId == row.ID))
                player.Activities.Add(new ActivityRound { Guid = player.NextGuid(), ActivityId = row.ID, Period = period });
        }
    }
}
