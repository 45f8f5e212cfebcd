/*
 * Drives whole battles through the calls that a client makes by name, and checks what comes back:
 * events, views, and the numbers that calls return. A test changes table rows and delivers the
 * start reply first, then sets up a battle, lets time pass with Play, PlayUntil or Step, and reads
 * the result. That order matters, since a battle is built from the rows and replies present at its
 * set-up. PlayUntil runs to a condition, while Step advances a single update or a given slice of
 * time.
 */
using Msg;
using static GameCenterPlugin.World.EventType;
using static LanternDrift.Records.UnitAttribute;
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>Battles as the client meets them.</summary>
public sealed class WorldTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so no events, rows or replies
    /// leak from one test into the next.
    /// </summary>
    private readonly FakeWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_leg_on_auto_play_tells_its_events_in_order_and_its_level_is_what_the_hud_counts()
    {
        // An ExpTune of 150 comes back below as the factor 1.5 on the experience of collected
        // bullets.
        _world.Tables.With(_world.Tables.Get<CDatasetStage_sectionData>(FirstLeg) with { ExpTune = 150 });
        _world.Receive(Reply(FirstLeg, level: 10));
        _world.SetUp(FirstLeg, Emri, Fenlo).Call("SetAutoPlayC", 1);
        _world.PlayUntil(() => _world.IsOver);
        _world.Play(seconds: 2);

        var told = _world.Events.Select(news => news.Type).Where(type => type != eCameraShake).ToList();
        // RemoveAll returns how many it removed, so this line checks that there were exactly two
        // and also clears them away for the comparison of the order.
        Assert.Equal(2, told.RemoveAll(type => type == eSelectSupport));
        Assert.Equal([eStart, eReadySuccessEnd, eSuccessEnd], told);
        // This looks at the unfiltered list, so not even a camera shake may follow the end, though
        // two more seconds were played.
        Assert.Equal(eSuccessEnd, _world.Events[^1].Type);

        var mobs = _world.Views.FindAll(view => view.Class == "Mob");
        // Asked with 0, the count must equal the number of Mob views, so a mob that was shown but
        // not killed fails here.
        Assert.Equal(mobs.Count, _world.Call("GetMobKillCountC", 0).At<int>(4));
        Assert.Equal(2, _world.Call("GetMobKillCountC", 521).At<int>(4));
        Assert.All(mobs, mob => Assert.NotEmpty(mob.Hits));

        // A bullet that nobody collected has no rate and counts as 0, so it adds nothing to the
        // sum below.
        var bullets = _world.Views.Where(view => view.Class == "Bullet")
            .Select(view => (Row: _world.Tables.Get<CDatasetBulletData>(view.Id), Rate: view.CollectedAtRate ?? 0)).ToList();
        Assert.All(bullets, bullet => Assert.False(bullet.Row.Model.IsEmpty));

        var level = _world.Call("GetBattleLevelC");
        // Adds up the experience of the levels already passed: at level 3 these are the first two
        // rows.
        var passed = _world.Tables.All<CDatasetLevel_battleData>().Take(level.At<int>(0) - 1).Sum(row => row.EXP);
        // Without a passed level the sum would be 0 and the comparison below would say nothing
        // about the level table.
        Assert.True(passed > 0);
        // A bullet worth 10 collected at rate 1 counts 15. The total must equal the passed levels
        // plus the progress within the present one.
        Assert.Equal(bullets.Sum(bullet => 1.5f * bullet.Row.BattleEXP * bullet.Rate), passed + level.At<float>(4), 0.5f);
        Assert.Empty(_world.Complaints);
    }

    [Fact]
    public void A_dialogue_section_is_won_at_once_without_a_creature()
    {
        _world.SetUp(Dialogue, Emri).Play(seconds: 1);

        // The whole list is compared, so a further event of any kind would fail the test.
        Assert.Equal([new(eStart), new(eSuccessEnd)], _world.Events);
        Assert.Equal("Actor", Assert.Single(_world.Views).Class);
    }

    [Fact]
    public void A_paused_world_stands_still_but_takes_members_and_shows_their_entrance()
    {
        // The stick is held before the pause, because an actor without a direction would stand
        // still anyway and prove nothing.
        _world.SetUp(FirstLeg, Emri).Actor(Emri).Call("SetMoveDirC", Vector3.UnitX, 1);
        _world.Play(seconds: 1);
        _world.Call("PauseC", 1);
        var before = (_world.Actor(Emri).Position, Seconds);

        // The same member is added twice, and the checks below must hold all the same.
        _world.Call("AddTeamMemberC", Fenlo);
        _world.Call("AddTeamMemberC", Fenlo);
        _world.Actor(Fenlo).Call("CastEnterBehaviorC");
        // The call only leaves a request. The view hears of it during the play that follows,
        // although the world is still paused.
        Assert.Empty(_world.Actor(Fenlo).Calls);
        _world.Play(seconds: 1);

        Assert.Equal(before, (_world.Actor(Emri).Position, Seconds));
        Assert.Equal(["PlaySkillActionCS 0"], _world.Actor(Fenlo).Calls);
        Assert.True(_world.Actor(Emri).Leads);
        Assert.False(_world.Actor(Fenlo).Leads);
    }

    [Fact]
    public void The_stick_moves_whoever_leads_smoothly_between_ticks_and_it_faces_its_aim()
    {
        // The direction is given to Emri before the lead changes, yet the checks expect Fenlo to
        // follow it.
        _world.SetUp(FirstLeg, Emri, Fenlo).Actor(Emri).Call("SetMoveDirC", new Vector3(0, 0, -0.5f), 1);
        _world.Actor(Fenlo).Call("SwitchLeaderC");
        // The aim points along +Z while the stick points along -Z, so facing the way of walking
        // cannot pass for facing the aim.
        _world.Actor(Fenlo).Call("SetRotateDirC", new Vector3(0, 0, 0.3f), 1);
        _world.Play(seconds: 0.5f);

        for (var frame = 0; frame < 10; frame++)
        {
            var before = _world.Actor(Fenlo).Position;
            _world.Step(0.01f);
            // At a speed of 5 each frame must move by -0.5 * 5 * 0.01 = -0.025. A position that
            // jumped only on ticks would give 0 in some frames and too much in others.
            Assert.Equal(-0.5f * _world.Actor(Fenlo)[MoveSpeed] * 0.01f, (_world.Actor(Fenlo).Position - before).Z, 1e-4f);
        }

        var transform = _world.Actor(Fenlo).Call("GetTransformC");
        Assert.Equal((-90, 1), (MathF.Round(transform.At<float>(12)), transform.At<int>(16)));
        // A switch made by a call is not told as this event, whereas the switch after a leader's
        // fall is, as the next test checks.
        Assert.DoesNotContain(new(eSwitchLeader), _world.Events);
    }

    [Fact]
    public void The_lead_passes_on_when_the_leader_falls_and_the_battle_is_lost_with_the_last()
    {
        // Fenlo cannot be hurt for now, so Emri is certain to be the first to fall.
        _world.SetUp(20501, Emri, Fenlo).Actor(Fenlo).Call("SetGodModeC", 1);
        _world.PlayUntil(() => _world.Actor(Emri)[HP] == 0);

        Assert.Equal(eSwitchLeader, _world.Events[^1].Type);
        Assert.Equal(_world.Actor(Fenlo)[HPMax], _world.Actor(Fenlo)[HP]);
        // A fallen actor asks for the lead again and must not get it.
        _world.Actor(Emri).Call("SwitchLeaderC");
        Assert.True(_world.Actor(Fenlo).Leads);

        _world.Actor(Fenlo).Call("SetGodModeC", 0);
        _world.PlayUntil(() => _world.IsOver);
        // Taken at the moment of the end, to show that the battle's clock does not run on during
        // the extra second.
        var ended = Seconds;
        _world.Play(seconds: 1);

        Assert.Equal(new(eFailEnd, (int)World.eFailType.ePlayerDead), _world.Events[^1]);
        Assert.Equal(ended, Seconds);
    }

    [Fact]
    public void The_start_reply_gives_the_values_of_the_roster_and_the_energy_of_the_last_leg()
    {
        _world.Receive(Reply(FirstLeg, level: 20, energy: 100));
        var emri = _world.SetUp(FirstLeg, Emri).Actor(Emri);

        var tables = _world.Tables;
        // The expected attack is that of the actor plus that of the blade, both at level 20 as in
        // the reply.
        var attack = Formulas.ActorValue(tables, GlobalEnum.eBattleAttr.Attack, tables.Get<CDatasetActorData>(Emri), 20, 0, 0)
            + Formulas.WeaponValue(tables, GlobalEnum.eBattleAttr.Attack, tables.Get<CDatasetWeaponData>(EmrisBlade), 20, 0);
        Assert.Equal(attack, emri.Call("GetValueFloatC", (int)Attack, 0, 0f).At<float>(8));
        // The attribute stands 8% above the value that the call returns, so 100 there reads as 108
        // here.
        Assert.Equal(attack * 1.08f, emri[Attack], 0.01f);
        Assert.Equal(emri[EnergyMax], emri[Energy]);

        _world.Step();
        _world.Call("PauseC", 1);
        // The burst is cast in a paused world. One step must spend the energy and start the
        // action, while BurstCD still reads 0.
        emri.Call("CastBurstC");
        _world.Step();

        Assert.Equal((0, 0), (emri[Energy], emri[BurstCD]));
        Assert.Contains("PlaySkillActionCS 3", emri.Calls);
    }

    [Fact]
    public void A_reply_about_another_section_is_ignored()
    {
        // Same level and energy as in the test above, but the section differs from the one set up,
        // so the energy must start at 0.
        _world.Receive(Reply(10102, level: 20, energy: 100));

        Assert.Equal(0, _world.SetUp(FirstLeg, Emri).Actor(Emri)[Energy]);
    }

    [Fact]
    public void A_restored_merge_changes_what_the_weapon_fires_and_its_damage_counts_for_the_weapon()
    {
        var emri = _world.SetUp(FirstLeg, Emri).Actor(Emri);
        emri.Give(EmrisBlade, arsenalLevel: 5, guid: 77);
        emri.Give(LampOil);
        emri.Call("SetCombineWeaponC", EmrisBlade, LampOil);
        // The blade is given again under the same guid after the merge, and the merge must survive
        // it.
        emri.Give(EmrisBlade, arsenalLevel: 5, guid: 77);
        _world.Play(seconds: 8);

        Assert.Contains(_world.Views, view => view.Id == 3001111);
        Assert.DoesNotContain(_world.Views, view => view.Id == 3001041);
        // The damage is looked up by guid 77 alone. The line below makes sure that nothing was
        // booked on the oil that was merged in.
        Assert.True(_world.Call("GetDamageSumC", 0, 0, 77ul).At<float>(16) > 0);
        Assert.Equal(0, _world.Call("GetDamageSumC", Emri, LampOil, 0ul).At<float>(16));
    }

    [Theory]
    [InlineData("SetupGameModeStageActorC", 1, new[] { 101, 102, 103 }, 501)]
    [InlineData("SetupShootGameModeC", 2, new[] { 104 }, 591)]
    public void Story_and_test_battles_bring_their_own_squad_at_the_first_update(string setUp, int row, int[] squad, int mob)
    {
        _world.Call(setUp, row);
        // The call only prepares the battle, so no view exists before the first step.
        Assert.Empty(_world.Views);

        _world.Step();
        // The ids are compared as a whole and in order, so no creature may appear in the first
        // update either.
        Assert.Equal(squad, _world.Views.Select(view => view.Id));
        Assert.Equal([new(eStart)], _world.Events);

        _world.PlayUntil(() => _world.Views.Exists(view => view.Id == mob && view.Hits.Count > 0));
        Assert.Empty(_world.Complaints);
    }

    [Fact]
    public void The_wish_for_auto_play_outlasts_a_section_that_forbids_it()
    {
        _world.Call("SetAutoPlayC", 1);
        _world.SetUp(GateLeg, Emri).Play(seconds: 1);
        Assert.Equal((0, Vector3.Zero), (_world.Call("IsAutoPlayC").At<int>(0), _world.Actor(Emri).Position));

        // A second World object of the same client still answers 1, so the wish is kept outside
        // the single world.
        Assert.Equal(1, _world.Client.Call(_world.Client.New("World"), "IsAutoPlayC").At<int>(0));
    }

    [Fact]
    public void A_view_hears_of_a_buffs_effect_when_it_begins_and_when_it_ends()
    {
        _world.Tables.With(_world.Tables.Get<CDatasetTemp_sceneData>(2) with { Actor = Emri });
        _world.Call("SetupShootGameModeC", 2);
        _world.PlayUntil(() => _world.IsOver);
        _world.Play(seconds: 5);

        var boss = _world.Views.Single(view => view.Id == 591);
        var told = boss.Calls.Where(call => call.StartsWith("SetBuff", StringComparison.Ordinal));
        // The second call has nothing after the space, which tells the view that no effect is
        // left.
        Assert.Equal(["SetBuffFXsCS 2004", "SetBuffFXsCS "], told);
    }

    [Fact]
    public void The_entrance_of_a_boss_is_shown_when_its_model_has_come()
    {
        const int Entrance = 590;
        const int Ferryman = 591;
        // The script has three parts, and each ends up elsewhere: the effect at the boss's own
        // view, the camera among the other calls, the shake among the events.
        _world.Tables.With(new CDatasetBehaviorData { ID = Entrance, FXScript = new("FX(2006); Shake(2); Camera(4, 1, 9, 9)") });
        _world.Call("SetupShootGameModeC", 2);
        _world.Play(seconds: 0.2f);

        var boss = _world.Views.Single(view => view.Id == Ferryman);
        boss.Call("CastEnterBehaviorC");
        _world.Step();

        Assert.Equal(["PlaySkillFXCS 2006"], boss.Calls);
        Assert.Equal(["SetCameraAnimationCS 4"], _world.OtherCalls);
        Assert.Equal(new(eCameraShake, 2), _world.Events[^1]);
    }

    /// <summary>
    /// Asks the world anew at each use, so a test must store the value to compare two moments.
    /// </summary>
    private float Seconds => _world.Call("GetUpdateTimeC").At<float>(0);

    /// <summary>
    /// The guid 77 ties the actor to its weapon and must be the same in both lists. For section
    /// 10102 the whole-number division gives stage 101.
    /// </summary>
    private static Stage_Start_SC Reply(int section, uint level, int energy = 0) => new()
    {
        ErrCode = 0,
        StageId = (uint)section / 100,
        SectionId = (uint)section,
        ActorFixData = { new ActorObj { Baseid = Emri, Lv = level, WeaponGuid = 77 } },
        WeaponFixData = { new WeaponObj { Guid = 77, Baseid = EmrisBlade, Lv = level } },
        Others = { energy },
    };
}
