/*
 * Checks the views of actors and mobs: damage numbers, buff effects, entering, leadership, aiming,
 * and the savings made in crowds or at low frame rates. Tests create units through PuppetBattle,
 * change their puppets or call the methods that the simulation would call, then step frames and
 * inspect the scene objects. Several checks depend on exact frame counts, because numbers are
 * shown one per frame and models load over a few frames.
 */
using LanternDrift.Engine.Drawing;
using static LanternDrift.Client.Actor.DamageStatus;

namespace LanternDrift.Tests;

public sealed class UnitViewTests : PuppetBattle
{
    [Fact]
    public void Hits_of_one_frame_show_their_numbers_one_after_another_and_outlive_their_mob()
    {
        var mob = AddMob();
        Step(2);
        // One hit is taken up per frame: 12.5 shows 13, 0.5 uses its frame without a number, 12.4
        // shows 12 and the heal of -7 shows 7. That gives the counts 1, 1, 2, 3 with two hits
        // still waiting.
        foreach (var damage in new[] { 12.5f, 0.5f, 12.4f, -7, 30, 40 })
            mob.HitMeCS(Hit(damage));

        List<int> counts = [];
        for (var frame = 0; frame < 4; frame++)
        {
            Step();
            counts.Add(Numbers().Length);
        }

        Assert.Equal([1, 1, 2, 3], counts);
        Assert.Equal(["13", "12", "7"], Numbers());
        Assert.Equal(1, Shown("fx_heal_text"));
        Assert.NotEqual(Color.Black, mob.SceneObject.GetInChildren<FigureView>()!.Emission);

        mob.SceneObject.DestroyNow();
        Step(5);
        // The numbers shown before went with the mob, but a hit that was still waiting gets its
        // number all the same.
        Assert.Equal(["40"], Numbers());
    }

    /// <summary>
    /// The sign comes before the status: a critical -35 looks like a heal. A block shows its text
    /// even at 0 damage, and a heal of type 6 shows nothing.
    /// </summary>
    [Theory]
    [InlineData(20, 3, eNormal, "fx_damage_text_d")]
    [InlineData(20, 5, eCritical, "fx_crit_text")]
    [InlineData(0, 0, eBlock, "fx_block_text")]
    [InlineData(-35, 2, eCritical, "fx_heal_text")]
    [InlineData(-35, 6, eNormal, null)]
    public void A_number_has_its_kinds_look_and_goes_by_itself(float damage, int type, Actor.DamageStatus status, string? look)
    {
        var unit = new SceneObject("Unit", World.SceneObject);
        World.CreateDamageTextFX(unit, Vector3.UnitY, damage, type, status);
        Step();
        // A null look means that no child was created. More than one child would throw here.
        Assert.Equal(look, unit.Children.SingleOrDefault()?.Name);

        StepSeconds(1.1f);
        Assert.Empty(unit.Children);
    }

    [Fact]
    public void Buff_effects_follow_the_reported_set_also_while_they_load()
    {
        const int ward = 2003;
        const int burn = 2004;
        var mob = AddMob();
        Step(2);
        // Each report carries the complete set, not a change to it, so an effect missing from the
        // list has to go.
        void Report(params int[] ids) =>
            mob.SetBuffFXsCS(Reports.Block(new NArray(NArray.CreateNArray(ids)._Ptr, (uint)ids.Length)));

        Report(ward, burn);
        // No frame has passed since the first report, so the ward is still loading. It must not
        // turn up once its loading ends.
        Report(burn);
        Step(2);
        Assert.Equal((0, 1), (Shown("ward"), Shown("burn")));

        // The object itself is kept, because an effect that was removed and created again would
        // show under the same name but fail the check below.
        var flames = mob.SceneObject.Tree().Single(each => each.Name == "burn");
        Report([burn, .. Enumerable.Range(90_000, 150)]);
        Report(burn);
        StepSeconds(2);
        Assert.False(flames.IsDestroyed);

        Report();
        Step();
        Assert.True(flames.IsDestroyed);
    }

    [Fact]
    public void An_actor_is_hidden_until_it_enters_and_then_follows_turns_and_falls()
    {
        var actor = new SceneObject("Actor", World._ActorRoot).Add<Actor>();
        var loaded = 0;
        // The first puppet in a test gets uid 1, so this bullet supplies the puppet that the actor
        // is set up with on the next line. Moving it moves both.
        var puppet = PuppetOf(AddBullet(Touch)._UID);
        actor.Setup(1, Emri);
        // Registered while the model is loading, so the callback has to wait and then run exactly
        // once.
        Actor.AddLoadingModelEvent(() => loaded++);
        Assert.Equal(0, loaded);
        Step(3);
        Assert.Equal(1, loaded);
        Assert.Null(actor.SceneObject.GetInChildren<FigureView>());

        actor.PlaySkillActionCS(Reports.Block(0));
        puppet.Position = new Vector3(3, 0, 1);
        puppet.Yaw = -90;
        puppet.Health = Puppet.FullHealth / 4;
        Step();
        Assert.Equal(puppet.Position, actor.SceneObject.Position);
        // One frame turns the actor a tenth of the way towards -90. The health bar jumps at once,
        // to 50 / 200 = 0.25.
        Assert.Equal(-9, Angles.YawOfRight(actor.SceneObject.Right), 0.01);
        Assert.Equal(0.25f, actor.SceneObject.Find("fx_hp/Health")!.LocalScale.X);

        puppet.Health = 0;
        StepSeconds(1);
        Assert.True(actor._Dead);
        Assert.False(actor.SceneObject.Find("fx_hp")!.Active);
        Assert.Equal(1, actor.SceneObject.GetInChildren<FigureView>()!.Gone);
    }

    [Fact]
    public void The_lead_takes_ring_and_camera_along_and_only_the_leader_feels_hits()
    {
        var emri = AddActor(Emri);
        var fenlo = AddActor(Fenlo, new Vector3(5, 0, 0));
        List<long> shakes = [];
        Vibration.Vibrator = shakes.Add;

        fenlo.SwitchLeader();
        emri.HitMeCS(Hit(9, Touch));
        fenlo.HitMeCS(Hit(9, Touch));
        Vibration._Enable = false;
        fenlo.HitMeCS(Hit(9, Touch));
        StepSeconds(1.1f);

        Assert.Same(fenlo, Actor.MyActor);
        // Three hits give a single vibration: the first struck a follower, and the third came
        // after vibration was switched off.
        Assert.Equal([50], shakes);
        Assert.Equal((1, true), (Shown("fx_UIdirection"), fenlo.SceneObject.Find("fx_UIdirection")!.Active));
        Assert.Equal(new Vector3(5, 1, 0), CameraController._Instance!.SceneObject.Position);

        // The lead changes in the simulation without SwitchLeader, so the views learn of it only
        // from the event and must ask again.
        LeaderId = Emri;
        Reports.Raise(World.EventType.eSwitchLeader);
        Assert.Same(emri, Actor.MyActor);
    }

    /// <summary>
    /// Half a length turns only the leader; the full length, while held, makes the followers aim as
    /// well. Letting go stops them all, whatever the length.
    /// </summary>
    [Theory]
    [InlineData(0.5f, true, true, false)]
    [InlineData(1, true, true, true)]
    [InlineData(1, false, false, false)]
    public void A_stick_at_its_rim_lets_all_the_living_aim(float length, bool held, bool leaderAims, bool followerAims)
    {
        Actor[] squad = [AddActor(Emri), AddActor(Fenlo), AddActor(103)];
        // The step lets the third member notice its death before the stick moves. It must not aim
        // in any row.
        PuppetOf(squad[2]._UID).Health = 0;
        Step();

        squad[0].OnJoystickRotate(Vector3.UnitX * length, held);

        Assert.Equal([leaderAims, followerAims, false], squad.Select(actor => PuppetOf(actor._UID).Aims));
        Assert.Equal((leaderAims ? 1 : 0) + (followerAims ? 1 : 0), Shown("EG_000050R"));
    }

    [Fact]
    public void In_a_crowd_mobs_turn_simple_and_skip_frames_but_keep_their_pace()
    {
        // The ferryman stands apart from the crowd and has to keep animating in every frame.
        var boss = AddMob(Ferryman, new Vector3(90, 0, 0));
        var mobs = Enumerable.Range(0, 30).Select(_ => AddMob()).ToArray();
        MainSystem.Instance!._URP_LV = MainSystem.eURP_LV.eLow;
        StepSeconds(1);
        var animator = mobs[0].SceneObject.GetInChildren<Animator>()!;

        List<float> speeds = [];
        for (var frame = 0; frame < 4; frame++)
        {
            Step();
            if (animator.Enabled) speeds.Add(animator.Speed);
            Assert.True(boss.SceneObject.GetInChildren<Animator>()!.Enabled);
        }

        // The animator ran in two of four frames at double speed, 2 * 2 = 4 frames' worth, so the
        // walk keeps its pace.
        Assert.Equal([2, 2], speeds);
        Assert.Equal(1, mobs[0].SceneObject.GetInChildren<DetailLevels>()!.Forced);

        // Frames of zero length would make the speed infinite or NaN if it were simply divided by
        // the frame time.
        Step(2, seconds: 0);
        Assert.True(float.IsFinite(animator.Speed));
    }

    [Fact]
    public void A_slow_frame_rate_hides_the_farthest_mobs_until_it_recovers()
    {
        var boss = AddMob(Ferryman, new Vector3(200, 0, 0));
        // Reversed, so that mobs[0] is the farthest at 59 and the last one the nearest at 1.
        // Hiding by order of creation would therefore fail. The boss is farther than all of them
        // and must still show.
        var mobs = Enumerable.Range(1, 59).Reverse().Select(x => AddMob(Wisp, new Vector3(x, 0, 0))).ToArray();
        int Visible() => mobs.Count(mob => mob._ModelRoot!.Active);

        // A limit of 0 means no limit. Frames of a tenth of a second bring it down to 50 first,
        // and five more seconds of them to 30.
        while (World._MobShowLimitCount == 0)
            Step(seconds: 1 / 10f);

        Assert.Equal((50, 51), (World._MobShowLimitCount, Visible()));
        Assert.Equal((true, false, true), (boss._ModelRoot!.Active, mobs[0]._ModelRoot!.Active, mobs[^1]._ModelRoot!.Active));

        Step(50, seconds: 1 / 10f);
        Assert.Equal(30, World._MobShowLimitCount);

        StepSeconds(4);
        // Recovery is gradual: the limit climbs back over several seconds before it is lifted
        // altogether.
        Assert.InRange(World._MobShowLimitCount, 40, 50);
        StepSeconds(6);
        Assert.Equal((0, 59), (World._MobShowLimitCount, Visible()));
    }

    [Fact]
    public void A_mob_without_a_row_is_told_once_and_goes()
    {
        ExpectError("Mob ID 不存在 999");
        var mob = AddMob(999);
        Step();

        Assert.True(mob.IsDestroyed);
        Assert.Empty(Mob._Mobs);
    }

    [Fact]
    public void Models_that_arrive_after_the_scene_has_gone_leave_nothing()
    {
        // Leaving has begun but the scene is still there, so both models start loading and arrive
        // during or after its removal. Inactive figures are searched too, since a hidden leftover
        // is still a leftover.
        UIBattle.LeaveBattle(null, null);
        new SceneObject("Actor", World._ActorRoot).Add<Actor>().Setup(AddBullet(Spark)._UID, Emri);
        AddMob();
        StepUntil(() => IsInLobby);
        Step(2);

        Assert.Empty(Scenes.Roots.SelectMany(root => root.GetAllInChildren<FigureView>(includeInactive: true)));
        Assert.Empty(Actor._Actors);
    }
}
