using static LanternDrift.Tests.StagedBattle;

namespace LanternDrift.Tests;

/// <summary>What the HUD shows and does while the fight runs.</summary>
public sealed class HudTests : IDisposable
{
    private const int NinetySecondsFor450Kills = 10402;
    private const int BigSpark = 3;

    private readonly StagedBattle _battle = new();

    private static string[] Clock =>
        [.. Hand.Find("Clock").GetAllInChildren<Label>().Select(each => $"{each.SceneObject.Name} {each.Text}")];

    private static string[] BossNames => [.. Scenes.FindAll<UIBattleBossHPItem>().Select(bar => bar.Texts()[0])];

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void The_clock_counts_up_without_a_limit_and_down_in_three_looks_with_one()
    {
        (int Section, float Seconds, string Shown)[] cases =
        [
            (10101, 5, "Time 00:05"), (10101, 3665, "Time 61:05"),
            (NinetySecondsFor450Kills, 59.9f, "Time 00:31"), (NinetySecondsFor450Kills, 60, "TimeShort 00:30"),
            (NinetySecondsFor450Kills, 79, "TimeShort 00:11"), (NinetySecondsFor450Kills, 80, "Countdown 10"),
            (NinetySecondsFor450Kills, float.PositiveInfinity, "Countdown 0"),
        ];
        foreach (var (section, seconds, shown) in cases)
        {
            Hud.Setup(section);
            _battle.Seconds = seconds;
            _battle.Step();
            Assert.Equal([shown], Clock);
        }
    }

    [Fact]
    public void The_goal_follows_what_the_section_counts()
    {
        (int Section, string Goal)[] cases =
        [
            (10101, "Defeat every wave"), (NinetySecondsFor450Kills, "Defeat: mist creatures 7/450"),
            (10507, "Defeat: The Hollow Ferryman 7/1"), (10302, "Hold out: 41/60 s"),
        ];
        foreach (var (section, goal) in cases)
        {
            _battle.Kills = 0;
            _battle.Seconds = 0;
            Hud.Setup(section);
            _battle.Kills = 7;
            _battle.Seconds = 41.9f;
            _battle.Step();
            Assert.Equal((goal, "7"), (TextOf("Target/Condition"), TextOf("Kills/Count")));
        }
    }

    [Fact]
    public void A_level_without_a_need_shows_as_full()
    {
        _battle.Level = (1, 12, 0);
        Hud.UpdateBattleLevel(initial: false);

        Assert.Equal(("100%", 1f), (TextOf("Percent"), Hand.Find<Slider>("Experience").Value));
    }

    [Fact]
    public void Orbs_that_bring_two_levels_in_one_frame_bring_two_choices()
    {
        _battle.Level = (3, 0, 70);
        Hud.AddBulletEXP(BigSpark, 1);
        Hud.AddBulletEXP(BigSpark, 1);
        Hud.UpdateBattleLevel(initial: false);

        foreach (var title in new[] { "Level 2", "Level 3" })
        {
            _battle.Wait();
            Assert.Equal(title, TextOf("ChoiceTitle/Title"));
            _battle.Click("WeaponItem1");
        }

        Assert.False(World.IsPause());
        Assert.Equal("LV.3", TextOf("ExperienceBar/Level"));
    }

    [Fact]
    public void The_warning_shows_for_the_leaders_health_alone_and_a_card_changes_the_leader()
    {
        CallSquad();
        _battle[Fenlo, UnitAttribute.HP] = 29;
        _battle[Pomlin, UnitAttribute.HP] = 0;
        _battle.Wait();
        Assert.False(Shows("LowHealth"));

        _battle.Click("SelectActorButton3");
        Assert.Equal(Emri, _battle.Leader);
        Assert.NotNull(Hand.Find("SelectActorButton3/Down"));

        _battle.Click("SelectActorButton2");
        _battle.Wait();
        Assert.Equal(Fenlo, _battle.Leader);
        Assert.True(Shows("LowHealth"));
        Assert.NotNull(Hand.Find("SelectActorButton2/Focus"));
    }

    [Theory]
    [InlineData(99.9f, 100, 0)]
    [InlineData(0, 0, 0)]
    [InlineData(100, 100, 1)]
    public void The_ultimate_needs_a_full_charge(float energy, float full, int bursts)
    {
        _battle[Emri, UnitAttribute.Energy] = energy;
        _battle[Emri, UnitAttribute.EnergyMax] = full;
        _battle.Wait();
        _battle.Click("ButtonBurst");

        Assert.Equal(bursts, _battle.Bursts);
        Assert.Equal(bursts == 1, Shows("Charged"));
    }

    [Fact]
    public void The_burst_button_shows_the_skill_and_cooldown_of_whoever_leads()
    {
        CallSquad();
        _battle[Fenlo, UnitAttribute.BurstCDMax] = 3;
        _battle[Fenlo, UnitAttribute.BurstCD] = 1.5f;
        _battle.Wait();
        var first = Assert.Single(Hand.Find("ButtonBurst/Icons").GetAllInChildren<Image>());

        _battle.Click("SelectActorButton2");
        _battle.Wait();
        Assert.NotSame(first.Picture, Assert.Single(Hand.Find("ButtonBurst/Icons").GetAllInChildren<Image>()).Picture);
        Assert.Equal(("1.5", 0.5f), (TextOf("Cooldown/Seconds"), Hand.Find<Graphic>("Cooldown").FillAmount));

        _battle.Click("SelectActorButton1");
        _battle.Step();
        Assert.Same(first, Assert.Single(Hand.Find("ButtonBurst/Icons").GetAllInChildren<Image>()));
        Assert.False(Shows("Cooldown"));
    }

    [Fact]
    public void Three_boss_bars_show_and_the_danger_music_lasts_until_the_last_boss_is_gone_seen_or_not()
    {
        AudioManager.PlayBGM(eBGMType.Battle, 0, 0);
        var battleMusic = AudioManager.CurrentBGM;
        Mob[] bosses = [_battle.AddMob(591), _battle.AddMob(591), _battle.AddMob(591), _battle.AddMob(593), _battle.AddMob(592)];
        _battle.Wait();
        Assert.Equal(3, BossNames.Length);

        bosses[0].SceneObject.Destroy();
        bosses[4].SceneObject.Destroy();
        _battle.Wait();
        Assert.Equal(["The Hollow Ferryman", "The Hollow Ferryman", "The Hollow Storm"], BossNames);
        Assert.NotSame(battleMusic, AudioManager.CurrentBGM);

        foreach (var boss in bosses[1..4])
            boss.SceneObject.Destroy();

        _battle.Wait();
        Assert.Empty(BossNames);
        Assert.Same(battleMusic, AudioManager.CurrentBGM);
    }

    [Fact]
    public void Automatic_play_is_switched_and_reported()
    {
        _battle.Click("ToggleAuto");
        Assert.True(_battle.IsAuto && _battle.Logged("event battle_auto"));

        _battle.Click("ToggleAuto");
        Assert.False(_battle.IsAuto);
    }

    [Fact]
    public void A_frame_in_which_no_shown_value_changes_allocates_nothing()
    {
        CallSquad();
        _battle.AddMob(591);
        Hud.Setup(NinetySecondsFor450Kills);
        Input.PressKey(Key.W);
        _battle.Wait();

        var withHud = Allocation.LeastBytes(() => _battle.Step(30));

        Hud.SetActive(false);
        _battle.Wait();
        Assert.InRange(withHud, 0, Allocation.LeastBytes(() => _battle.Step(30)));
    }
}
