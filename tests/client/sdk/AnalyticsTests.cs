/*
 * Calls the analytics methods and compares the event lines they leave in the run's log with
 * expected text. Most tests go through Identified, which starts the SDKs and waits for the guest
 * id, because an event with several parameters needs it. Time passes when a test steps the run,
 * and what is known of a battle reaches the events through the static CustomEventHelper.Battle.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class AnalyticsTests : IDisposable
{
    private readonly SdkRun _run = new();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Before_the_guest_id_only_events_with_one_parameter_go_out()
    {
        // No step follows the start, so the guest id is still missing: Story gets through at once,
        // while GachaPlay ends in the expected error and leaves no event.
        NativeManager.Initial(typeof(SDKManager));
        _run.ExpectError("SendEventB: VekPlayer is null");
        Analytics.Story(3);
        Analytics.GachaPlay(1);
        Assert.Equal(["APP_LAUNCH", "Story chapter=3"], _run.Lines(SdkRun.Analytics));
    }

    [Fact]
    public void Play_time_counts_running_game_time_from_each_login()
    {
        // Six running minutes give 0 and 5. The ten at scale zero add nothing, and five more make
        // eleven, which gives 10. The second login starts again at 0, and after the timer is
        // destroyed six further minutes report nothing.
        var manager = Identified();
        manager.InitActiveEventTimer();
        Play(minutes: 6);
        Time.Scale = 0;
        Play(minutes: 10);
        Time.Scale = 1;
        Play(minutes: 5);
        manager.InitActiveEventTimer();
        Play(minutes: 6);
        manager.DestroyActiveEventTimer();
        Play(minutes: 6);

        Assert.Equal(["0", "5", "10", "0", "5"], _run.Lines(SdkRun.Analytics + "active_time staymin="));

        // A minute is 240 steps of a quarter second.
        void Play(int minutes) => _run.Step(minutes * 240, 0.25f);
    }

    [Fact]
    public void A_deferred_action_waits_behind_the_others_until_its_condition_holds()
    {
        // The first action waits for "b", which the third one writes, so a queue that stopped at
        // its head would leave the text empty. The pair of nulls between them must do no harm.
        var manager = Identified();
        var done = "";
        manager.AddDelayEvent(() => done == "b", () => done += "a");
        manager.AddDelayEvent(null, null);
        manager.AddDelayEvent(null, () => done += "b");
        _run.Step(20);
        Assert.Equal("ba", done);
    }

    [Fact]
    public void The_first_graphics_level_and_the_first_look_at_the_settings_are_reported_once_in_an_installation()
    {
        for (var start = 0; start < 2; start++)
        {
            // The log outlives a restart, so the second round still finds the line of the first:
            // the count before the prefab is made equals the round's number.
            _run.Identify().Step(5);
            Assert.Equal(start, _run.Lines(SdkRun.Analytics + "setup_graphic_init").Length);
            Assets.Get<Template>(MainSystem.Address).Instantiate();
            Analytics.SetupPassed();
            _run.Step(5);
            _run.Restart();
        }

        Assert.Single(_run.Lines(SdkRun.Analytics + "setup_graphic_init optionno="));
        Assert.Single(_run.Lines(SdkRun.Analytics + "setup_passed timestamp="));
    }

    [Fact]
    public void The_end_of_a_battle_reports_every_slot_of_team_weapons_and_supports()
    {
        Identified();
        // No battle has been set yet, so this call must add no line that begins with battle_.
        Analytics.BattleExit(1);
        CustomEventHelper.Battle = new Battle();
        Analytics.BattleWin(61.5f);

        var stage = $"timestamp={CustomEventHelper.TimeStamp()} sectionid=7";
        // Actor 102 has no level and becomes 0 in each list, while 103 keeps its place with hit
        // points of -1. Levels are the actor id less 90. Weapons 3 to 8 fill the six slots, and
        // the single support is followed by zeros.
        string[] expected =
        [
            "Battle_Win mission=7",
            $"battle_win_team timespend=61.5 {stage}{Slots("member", 101, 0, 103)}{Slots("memberlv", 11, 0, 13)}"
                + Slots("memberhp", 250, 0, -1),
            $"battle_win_weapon {stage}{Slots("commonweapon", 3, 4, 5, 6, 7, 8)}"
                + Slots("commonweapon_arsenallv", 2, 2, 2, 2, 2, 2),
            $"battle_win_support {stage}{Slots("commonsupport", 50, 0, 0, 0, 0, 0)}"
                + Slots("commonsupport_arsenallv", 2, 0, 0, 0, 0, 0),
        ];
        Assert.Equal(expected, _run.Lines(SdkRun.Analytics).Where(IsOfBattle));
        // The attribution service gets the three slot events without the plain Battle_Win.
        Assert.Equal(expected[1..], _run.Lines(SdkRun.Attribution).Where(IsOfBattle));

        static bool IsOfBattle(string line) => line.StartsWith("battle_", StringComparison.OrdinalIgnoreCase);
        static string Slots(string name, params int[] values) =>
            string.Concat(values.Select((value, i) => $" {name}{i + 1}={value}"));
    }

    /// <summary>
    /// Each name covers five frames per second and a bound belongs to the upper one: 4.99 is number
    /// 1 and 5 is number 2.
    /// </summary>
    [Theory]
    [InlineData(4.99f, 1)]
    [InlineData(5, 2)]
    [InlineData(24.9f, 5)]
    [InlineData(25, 6)]
    public void The_average_frame_rate_chooses_the_name_of_its_event(float fps, int number)
    {
        Identified();
        Analytics.AverageFps(fps);
        Assert.Equal($"average_fps{number} sectionid=0 fps={fps}", _run.Lines(SdkRun.Analytics)[^1]);
    }

    private SDKManager Identified()
    {
        _run.Identify();
        return SDKManager.Instance!;
    }

    /// <summary>Actor 102 isn't owned and 103 has no view. Weapon 1 is untaken, 2 has no entry, 9 is one too many.</summary>
    private sealed class Battle : IBattleFacts
    {
        public Stage_Start_SC StageStart { get; } = new() { SectionId = 7, TeamId = 2 };

        public IEnumerable<BattleChoice> Choices =>
        [
            new(0, 0, 1, false), new(101, 0, 50, true),
            .. Enumerable.Range(2, 8).Select(id => new BattleChoice(101, 0, id, false)),
        ];

        /// <summary>
        /// Answers for the team of StageStart alone, so asking for another team would empty the
        /// member slots.
        /// </summary>
        public IReadOnlyList<uint> MembersOf(uint teamId) => teamId == 2 ? [101, 102, 103] : [];

        public uint? LevelOf(uint actorId) => actorId == 102 ? null : actorId - 90;

        public float? HpOf(uint actorId) => actorId == 103 ? null : 250;

        public uint? ArsenalLevelOf(BattleChoice choice) => choice.WeaponID == 2 ? null : 2;
    }
}
