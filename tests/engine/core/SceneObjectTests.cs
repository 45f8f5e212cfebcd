/*
 * Checks the life of scene objects and their components: the order of steps, late creation,
 * destruction, time, quitting and placement. Probe components write their steps into a shared
 * diary, and Probe.Read() returns and empties it, so each expected text covers only what happened
 * since the last read. _run.Step moves the game by whole frames; whatever shows up without it
 * happened inside the call itself.
 */
namespace LanternDrift.Tests;

public sealed class SceneObjectTests : IDisposable
{
    private readonly TestRun _run = new(typeof(Probe).Assembly);

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_component_lives_through_its_steps_in_order()
    {
        var owner = new SceneObject("a");
        var probe = owner.Add<Probe>();
        new SceneObject("b").Add<Probe>();
        // Create and enable run inside Add, one component after the other, while start waits for
        // the next frame.
        Assert.Equal("a.create a.enable b.create b.enable", Probe.Read());

        _run.Step();
        Assert.Equal("a.start b.start a.update b.update a.late b.late", Probe.Read());

        // Takes effect at the end of the next frame, so the object still gets its update and late
        // steps there.
        owner.Destroy();
        Assert.True(probe.IsNotNull());
        _run.Step();
        Assert.Equal("a.update b.update a.late b.late a.disable a.destroy", Probe.Read());
        // The references still point to the C# objects; IsNull tells that they have been
        // destroyed.
        Assert.True(probe.IsNull() && owner.IsNull());
    }

    [Fact]
    public void Creation_waits_until_the_object_is_first_active()
    {
        var parent = new SceneObject { Active = false };
        var child = new SceneObject("a", parent);
        child.Add<Probe>();
        _run.Step();
        Assert.Equal("", Probe.Read());
        Assert.True(child.Active && !child.IsActiveInHierarchy);

        // Active for a moment without a frame in between: enough for create and enable, too short
        // for start. Being disabled already, the component gets only destroy at the end.
        parent.Active = true;
        parent.Active = false;
        _run.Step();
        parent.DestroyNow();
        Assert.Equal("a.create a.enable a.disable a.destroy", Probe.Read());
    }

    [Fact]
    public void An_object_that_never_was_active_is_disposed_without_any_step()
    {
        var owner = new SceneObject { Active = false };
        owner.Add<Probe>();
        var holder = owner.Add<Holder>();
        // Dispose is still called where OnCreate never was, so a component can free what it held
        // from its construction on.
        owner.DestroyNow();
        Assert.True(holder.Released);
        Assert.Equal("", Probe.Read());
    }

    [Fact]
    public void An_object_that_hides_itself_while_it_is_created_wakes_nothing_below_it()
    {
        // Shy hides its object in its own OnCreate, so the child's probe must not be created at
        // all.
        Template.Parse("""<object component="Shy"><object name="child" component="Probe"/></object>""").Instantiate();
        _run.Step();
        Assert.Equal("", Probe.Read());
    }

    [Fact]
    public void A_step_that_throws_stops_nobody_else()
    {
        // The probe notes the step before it throws. "a.late" in the expected text shows that even
        // the failing component gets its later steps.
        new SceneObject("a").Add<Probe>().During = step => _ = step == "update" ? throw new FormatException("boom") : 0;
        new SceneObject("b").Add<Probe>();
        _run.ExpectError("boom");
        _run.Step();
        Assert.EndsWith("a.update b.update a.late b.late", Probe.Read());
    }

    [Fact]
    public void Destruction_after_seconds_follows_scaled_time()
    {
        var doomed = new SceneObject();
        doomed.Destroy(afterSeconds: 1);
        // At half speed, 1.9 s count as 0.95 and fall short of the one second; 0.2 s more bring it
        // to 1.05.
        Time.Scale = 0.5f;
        _run.StepSeconds(1.9f);
        Assert.False(doomed.IsDestroyed);
        _run.StepSeconds(0.2f);
        Assert.True(doomed.IsDestroyed);
    }

    [Fact]
    public void Fixed_steps_keep_their_rate_and_a_stall_counts_for_a_third_of_a_second()
    {
        var counter = new SceneObject().Add<FixedCounter>();
        // Seven frames of 0.15 s make 1.05 s, which holds 52 steps of 0.02 s and leaves 0.01 s
        // over. The stall of 10 s counts as 0.333 s; with the rest that is 0.343 s, or 17 steps
        // more, which makes 69. Were the rest dropped, it would be 16.
        _run.Step(frames: 7, seconds: 0.15f);
        Assert.Equal(52, counter.Steps);
        _run.Step(frames: 1, seconds: 10);
        Assert.Equal(69, counter.Steps);
    }

    [Fact]
    public void Quitting_tells_everybody_first_and_destroys_the_survivors_last()
    {
        new SceneObject("manager") { SurvivesScenes = true }.Add<Probe>();
        new SceneObject("a").Add<Probe>();
        // Empties the diary, so that LastWords holds only what the quitting run writes.
        Probe.Read();
        _run.Restart();
        // Pause and quit reach everybody before the first object is destroyed. The manager
        // survives scenes, so it goes last although it was made first.
        Assert.Equal(
            "manager.pause a.pause manager.quit a.quit a.disable a.destroy manager.disable manager.destroy", Probe.LastWords);
    }

    [Fact]
    public void World_placement_follows_the_parents_and_can_be_kept_when_moving()
    {
        // The scale of 2 also stretches the child's offset: 1 along Z becomes 2, next to the rig's
        // 10 along X.
        var rig = new SceneObject { LocalPosition = new Vector3(10, 0, 0), LocalScale = new Vector3(2) };
        var child = new SceneObject("child", new SceneObject("arm", rig)) { LocalPosition = Vector3.UnitZ };
        Near(new Vector3(10, 0, 2), child.Position);

        // A quarter turn about Y carries Z over to X, so the offset of 2 is added to the 10.
        rig.LocalAngles = new Vector3(0, 90, 0);
        Near(new Vector3(12, 0, 0), child.Position);
        Near(Vector3.UnitX, child.Forward);

        // Without a parent, local values are world values, so they have to take over the position
        // of 12 and the inherited scale of 2.
        child.SetParent(null, keepWorldPlacement: true);
        Near(new Vector3(12, 0, 0), child.LocalPosition);
        Near(new Vector3(2), child.LocalScale);
        // The arm hangs below the rig, so this would close a circle of parents.
        Assert.Throws<ArgumentException>(() => rig.SetParent(rig.Find("arm")));
    }

    /// <summary>
    /// Negative angles come back with 360 added, as -20 does as 340. A half turn can be written
    /// with more than one set of angles, and the first row fixes which one is read.
    /// </summary>
    [Theory]
    [InlineData(30, 180, 0, 30, 180, 0)]
    [InlineData(-20, -90, 45, 340, 270, 45)]
    [InlineData(90, 40, 0, 90, 40, 0)]
    public void Angles_read_back_between_0_and_360(float x, float y, float z, float readX, float readY, float readZ) =>
        Near(new Vector3(readX, readY, readZ), new SceneObject { LocalAngles = new Vector3(x, y, z) }.LocalAngles);

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");

    private sealed class Holder : Component, IDisposable
    {
        public bool Released { get; private set; }

        public void Dispose() => Released = true;
    }

    private sealed class Shy : Component
    {
        protected override void OnCreate() => SceneObject.Active = false;
    }

    private sealed class FixedCounter : Component
    {
        public int Steps { get; private set; }

        protected internal override void OnFixedUpdate() => Steps++;
    }
}
