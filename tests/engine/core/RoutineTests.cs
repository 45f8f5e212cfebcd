/*
 * Checks when the waits of a routine end, and what stops a routine. Marks is the routine under
 * test: it writes numbers into Probe's diary between the steps of its host, so one string shows
 * the order of both. The constructor runs a first frame and empties the diary, which keeps create,
 * enable and start out of the expected texts.
 */
using System.Collections;

namespace LanternDrift.Tests;

public sealed class RoutineTests : IDisposable
{
    private readonly TestRun _run = new(typeof(Probe).Assembly);
    private readonly Probe _host;

    public RoutineTests()
    {
        _host = new SceneObject("a").Add<Probe>();
        _run.Step();
        Probe.Read();
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Each_wait_ends_in_its_own_phase()
    {
        // Starts both routines from inside an update, and clears itself first so that later steps
        // don't start more. Each runs to its first wait at once, hence "a.0 a.0" before "a.late".
        _host.During = step =>
        {
            _host.During = null;
            _host.StartRoutine(Marks(Wait.EndOfFrame, Wait.EndOfFrame));
            _host.StartRoutine(Marks(Wait.NextFrame));
        };
        _run.Step();
        Assert.Equal("a.update a.0 a.0 a.late a.1", Probe.Read());
        _run.Step();
        Assert.Equal("a.update a.1 a.late a.2", Probe.Read());
    }

    [Fact]
    public void Seconds_stand_still_with_the_time_scale()
    {
        // The outer routine waits for the inner one, which waits a second of scaled time: 2 s at
        // scale 0 add nothing, 0.9 s fall short, and 1.05 s are enough.
        var routine = _host.StartRoutine(Marks(Marks(Wait.Seconds(1))));
        Time.Scale = 0;
        _run.StepSeconds(2);
        Time.Scale = 1;
        _run.StepSeconds(0.9f);
        Assert.False(routine.IsDone);
        _run.StepSeconds(0.15f);
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void Hiding_the_object_ends_its_routines_for_good_but_disabling_the_component_does_not()
    {
        var routine = _host.StartRoutine(Marks(Wait.NextFrame, Wait.NextFrame));
        _host.Enabled = false;
        _run.Step();
        _host.SceneObject.Active = false;
        _host.SceneObject.Active = true;
        _run.Step(2);
        // "a.1" comes while the component is disabled, but "a.2" never does: showing the object
        // again doesn't revive the routine.
        Assert.Equal("a.0 a.disable a.1", Probe.Read());
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void Whoever_waits_for_a_routine_that_throws_goes_on()
    {
        _run.ExpectError("boom");
        // The innermost wait throws on being checked. That ends its own routine, and the one
        // waiting for it must finish.
        var waiting = _host.StartRoutine(Marks(_host.StartRoutine(Marks(Wait.Until(() => throw new FormatException("boom"))))));
        _run.Step(2);
        Assert.True(waiting.IsDone);
    }

    /// <summary>Marks its start and the end of every wait with a number.</summary>
    private IEnumerator Marks(params object?[] waits)
    {
        _host.Mark("0");
        for (var i = 0; i < waits.Length; i++)
        {
            yield return waits[i];
            _host.Mark($"{i + 1}");
        }
    }
}
