/*
 * Holds battles to limits of time, page faults and allocated memory. Crowds and Views drive a
 * CrowdBattle, whose crowd is of a chosen size, while RealBattle lets a whole stage play itself
 * through PlayToResult. Each frame is wrapped in Usage.Of, and the lists that result are reduced
 * to medians, averages or extremes before Figure compares them with a limit. The battle or game
 * must exist before OpenUncapped is called, and frames that only settle the scene are run before
 * those that count.
 */
using Raylib_cs;

namespace LanternDrift.Tests;

/// <summary>
/// Battles at the low level in a window of 1920 x 1080, without a frame cap. The limits are those for a machine of eight
/// cores without a graphics card. Figures by the clock need a quiet machine; those in processor time hardly do.
/// </summary>
public static class BattleBenchmarks
{
    private const int FramesToSettle = 60;
    private const int MeasuredFrames = 120;
    private const int GreatCrowd = 1000;

    /// <summary>From the middle of the story. Its first leg is in the harbour by night, which has the most lamps.</summary>
    private const int UsualStage = 104;

    [Benchmark]
    public static void Crowds()
    {
        if (!Usage.CanMeasure()) return;

        using Window window = new();
        using CrowdBattle battle = new(window);
        OpenUncapped(window);
        Figure.WarmUp(battle.Fight);

        var usual = Usage.Median(Fight(battle, Crowd.Usual));
        Figure.AtMost("usual battle, main thread", usual.MainThread, 11, "ms");
        Figure.AtMost("usual battle, all threads", usual.AllThreads, 68, "ms");

        // Raised for this one measurement and put back below, because the limits after it are
        // meant for the low level.
        MainSystem.Instance!._URP_LV = MainSystem.eURP_LV.eMiddle;
        var finer = Fight(battle, Crowd.Usual);
        Figure.Note($"its usual frame at the middle level: {Usage.Median(finer)}");
        Figure.AtLeast("frames a second there, by the clock", FramesASecond(finer), 45, "frames");
        MainSystem.Instance._URP_LV = MainSystem.eURP_LV.eLow;

        // Crowds have to be measured from small to large: FillUp only adds, so a smaller crowd
        // after a larger one would start with too many creatures.
        var frames = Fight(battle, Crowd.Full);
        var full = Usage.Median(frames);
        Figure.AtMost("full battle, main thread", full.MainThread, 16, "ms");
        Figure.AtMost("full battle, all threads", full.AllThreads, 90, "ms");
        Figure.AtMost("its page faults in a frame", full.PageFaults, 100, "faults");
        // The fastest frame, since other programs can only lengthen the time by the clock. If the
        // main thread needs 16 ms, that frame may take 20.8 ms, which leaves little room for
        // waiting on other threads.
        Figure.AtMost("its fastest frame by the clock against the main thread's time",
            frames.Min(frame => frame.Clock) / full.MainThread, 1.3, "times");

        World.SetPause(true, blur: true);
        // Measures Frame and not Fight, which would go on moving, hitting and replacing puppets in
        // spite of the pause.
        Figure.AtMost("paused, all threads", Usage.Median(Measure(battle.Frame)).AllThreads, 16, "ms");
        World.SetPause(false, blur: false);

        // Four times the creatures, with shots, pickups, hits and deaths as before, may cost the
        // main thread 2.2 times as much. The 750 that are missing are born in the first settling
        // frame, outside the measured ones.
        var great = Usage.Median(Fight(battle, Crowd.Full with { Creatures = GreatCrowd }));
        Figure.AtMost($"{GreatCrowd} creatures against {Crowd.Full.Creatures}, main thread",
            great.MainThread / full.MainThread, 2.2, "times");
    }

    /// <summary>The views by themselves: the window stays shut.</summary>
    [Benchmark]
    public static void Views()
    {
        if (!Usage.CanMeasure()) return;

        using Window window = new();
        using CrowdBattle battle = new(window);

        // Set before the warm-up, which would otherwise run with the usual crowd.
        battle.Crowd = Crowd.Full;
        Figure.WarmUp(battle.Fight);
        Figure.AtMost("full battle without drawing", Usage.Median(Fight(battle, Crowd.Full)).MainThread, 0.5, "ms");

        Figure.AtMost("allocated for a creature", KilobytesOfEach(battle, battle.AddCreature), 5.5, "KB");
        Figure.AtMost("allocated for a shot", KilobytesOfEach(battle, battle.AddShot), 4.5, "KB");
        Figure.AtMost("allocated for a pickup", KilobytesOfEach(battle, battle.AddPickup), 4.5, "KB");
        // Needs creatures to hit, which the measurements before it have left in the battle.
        Figure.AtMost("allocated for a hit, with spark and number", KilobytesOfEach(battle, battle.HitCreature), 4.5, "KB");

        // The least of a few, since the HUD's clock gets a new text once a second.
        Repeat(battle.Drift, FramesToSettle);
        var leastBytes = Enumerable.Range(0, 3).Min(_ => Figure.AllocatedBytes(battle.Drift));
        Figure.AtMost("allocated in a frame where nothing is born", leastBytes, 0, "bytes");
    }

    /// <summary>
    /// A voyage's first leg plays itself from the lobby to its result, with simulation, cards and chests. The driver has
    /// seen none of its shaders before.
    /// </summary>
    [Benchmark]
    public static void RealBattle()
    {
        if (!Usage.CanMeasure()) return;

        using ColdShaderCache cache = new();
        using Window window = new();
        using TestGame game = new(
            prepare: player => player.ClearedStages.Add(UsualStage - 1),
            change: options => options with { Platform = window });
        using Speakers speakers = new();
        game.LogIn();
        OpenUncapped(window);
        Figure.Note($"to the end of the loading screen: {Usage.Of(() => game.StartBattle(stage: UsualStage))}");

        var frames = PlayToResult(game);
        // Paused frames are left out so that they don't distort the usual frame and the frame
        // rate. The longest and the hardest frame are sought among all, paused ones too.
        var fight = frames.Where(frame => !frame.IsPaused).Select(frame => frame.Usage).ToList();
        var creatures = frames.Select(frame => frame.Creatures).ToList();
        var usual = Usage.Median(fight);
        var longest = frames.MaxBy(frame => frame.Usage.Clock);

        Figure.Note($"{fight.Count} frames of fighting, {frames.Count - fight.Count} paused");
        Figure.Note($"{creatures.Average():0} creatures on average, {creatures.Max()} at most");
        Figure.Note($"a usual frame: {usual}");
        Figure.AtLeast("frames a second while fighting, by the clock", FramesASecond(fight), 60, "frames");
        Figure.AtMost($"longest frame after the loading screen, by the clock ({longest})", longest.Usage.Clock, 100, "ms");

        // A frame can be long by the clock because the thread waited or another program ran; this
        // one shows the most work of the thread itself.
        var hardest = frames.MaxBy(frame => frame.Usage.MainThread);
        Figure.AtMost($"the same by the main thread's time ({hardest})", hardest.Usage.MainThread, 100, "ms");
    }

    private static void OpenUncapped(Window window)
    {
        window.Open("Benchmark", (1920, 1080));
        // Either a wait for the screen or a target rate would stretch the time by the clock and
        // hide how fast a frame can be.
        Raylib.ClearWindowState(ConfigFlags.VSyncHint);
        MainSystem.Instance!._URP_LV = MainSystem.eURP_LV.eLow;
        Application.TargetFrameRate = 0;
    }

    /// <summary>
    /// Built on the mean, so that slow frames count, which a median would pass over: a mean of 20
    /// ms gives 50 frames a second.
    /// </summary>
    private static double FramesASecond(List<Usage> frames) => 1000 / frames.Average(frame => frame.Clock);

    private static List<Usage> Fight(CrowdBattle battle, Crowd crowd)
    {
        battle.Crowd = crowd;
        return Measure(battle.Fight);
    }

    private static List<Usage> Measure(Action frame)
    {
        Repeat(frame, FramesToSettle);
        return [.. Enumerable.Range(0, MeasuredFrames).Select(_ => Usage.Of(frame))];
    }

    /// <summary>With the frames in which the model arrives and starts.</summary>
    private static double KilobytesOfEach(CrowdBattle battle, Action add)
    {
        const int views = 200;
        const int framesToArrive = 10;

        // Lets whatever was added earlier finish arriving, so that its memory is not charged to
        // the new views.
        Repeat(battle.Drift, FramesToSettle);
        var bytes = Figure.AllocatedBytes(() =>
        {
            Repeat(add, views);
            Repeat(battle.Drift, framesToArrive);
        });
        // The ten frames of drifting are shared out among the views as well: 901,120 bytes for 200
        // views are 4.4 KB each.
        return bytes / 1024.0 / views;
    }

    private static void Repeat(Action action, int times)
    {
        for (var i = 0; i < times; i++)
            action();
    }

    private static List<PlayedFrame> PlayToResult(TestGame game)
    {
        const float mostSeconds = 600;
        const float secondsOfResult = 2;

        List<PlayedFrame> frames = [];
        var began = Time.UnscaledNow;
        var end = began + mostSeconds;
        World.SetAutoPlayC.Do(World.Instance!, 1);

        while (Time.UnscaledNow < end)
        {
            // Not the test's own step, which would wait for the server and the worker threads as no player does.
            game.Clock.Advance(TimeSpan.FromSeconds(CrowdBattle.FrameStep));
            // Only the step is measured; moving the clock on and closing dialogues stay outside.
            var usage = Usage.Of(static () => GameLoop.Step(CrowdBattle.FrameStep));
            frames.Add(new(usage, Time.UnscaledNow - began, World.IsPause(), Mob._Mobs.Count));

            if (UIManager.IsOpen<UIDialogue>()) UIDialogue.CloseDialogue();
            // The first sight of the result brings the end forward to two seconds later. Min keeps
            // it there: seen at 200 s, the end is 202, and at 201 s the smaller of 202 and 203 is
            // still 202.
            if (ShowsResult()) end = Math.Min(end, Time.UnscaledNow + secondsOfResult);
        }

        // The loop also ends when the time runs out, and figures from an unfinished battle must
        // not pass for a whole one.
        return ShowsResult() ? frames : throw new InvalidOperationException("The battle has not come to its result.");
    }

    private static bool ShowsResult() => UIBattle.Instance!._UIBattleResult.IsActive();

    private readonly record struct PlayedFrame(Usage Usage, double Second, bool IsPaused, int Creatures)
    {
        public override string ToString() => $"at {Second:0.0} s, {(IsPaused ? "paused" : "fighting")}";
    }
}
