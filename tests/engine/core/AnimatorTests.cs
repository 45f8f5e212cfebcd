/*
 * Plays a small popup with an animator and compares what its tracks and events do to a Lamp and to
 * the object's position. Each test gets a new run and a new popup, and moves time on by hand
 * through Step, in frames of a quarter second. The expected numbers therefore follow from the key
 * times in the template.
 */
namespace LanternDrift.Tests;

public sealed class AnimatorTests : IDisposable
{
    /// <summary>
    /// The two go elements outside the states apply whichever state is playing. The track in the
    /// extra layer follows the value Turn instead of time.
    /// </summary>
    private const string Popup = """
        <object component="Lamp">
          <Animator>
            <parameters triggers="Close" values="Mood Turn"/>
            <state name="Open"><track member="glow" keys="0: 0; 1: 10"/><go to="Idle"/></state>
            <state name="Idle" loop="true" length="2">
              <track target="#spark" member="active" keys="0: true; 1: false"/>
              <event time="0.5" call="Ring" with="1"/>
            </state>
            <state name="Sad"><track member="glow" keys="-10"/><go to="Idle" when="Mood != 2"/></state>
            <state name="Close">
              <track member="glow" keys="0: 10; 0.5 in: 0"/><event call="Ring" with="100"/><Counts by="1"/>
            </state>
            <go to="Close" when="Close"/>
            <go to="Sad" when="Mood = 2" fade="1"/>
            <layer><state name="Aim"><track member="position" by="Turn" keys="-1: -5 0 0; 1: 5 0 0"/></state></layer>
          </Animator>
          <object name="spark" active="false"/>
        </object>
        """;

    /// <summary>
    /// Initializers run from top to bottom, so the run exists before the template is instantiated.
    /// </summary>
    private readonly TestRun _run = new(typeof(Probe).Assembly);
    private readonly SceneObject _popup = Template.Parse(Popup).Instantiate();

    private Animator Animator => _popup.Get<Animator>()!;

    private Lamp Light => _popup.Get<Lamp>()!;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void States_follow_each_other_and_call_their_events_once_a_round()
    {
        var left = new List<string>();
        Animator.StateLeft += (_, state) => left.Add(state.Name);
        Assert.Equal(0, Light.Glow);
        Step(0.5f);
        Assert.Equal(5, Light.Glow);
        // The first 0.5 ends Open at 10. Idle then plays for 4.25, two rounds of 2 and a quarter:
        // it rings at 0.5 and 2.5, and the spark is on again.
        Step(0.5f + 4.25f);
        Assert.Equal((10, 2, true), (Light.Glow, Light.Rings, _popup.Find("spark")!.Active));

        Animator.SetTrigger("Close");
        // A trigger that the animator doesn't know is ignored.
        Animator.SetTrigger("Unknown");
        Step(3);
        Assert.Equal((0, 102), (Light.Glow, Light.Rings));
        // Starting another round of a loop doesn't count as leaving the state.
        Assert.Equal(["Open", "Idle"], left);
        Assert.Equal(1, ((Counts)Animator.Behaviours[0]).Visits);
    }

    [Fact]
    public void A_loop_runs_as_evenly_after_weeks()
    {
        var beacon = Template.Parse("""
            <object component="Lamp">
              <Animator><state name="Turn" loop="true"><track member="glow" keys="0: 0; 4: 4"/></state></Animator>
            </object>
            """).Instantiate().Get<Lamp>()!;
        // Four frames of 0.25 at this scale make 4,000,000 seconds, a whole number of rounds. A
        // float of that size moves in steps of 0.25, so a loop that kept its total time in one
        // would lose the steps of 0.1 below.
        Time.Scale = 4_000_000;
        _run.Step(frames: 4, seconds: 0.25f);
        Time.Scale = 1;

        for (var step = 1; step <= 10; step++)
        {
            _run.Step(seconds: 0.1f);
            Assert.Equal(0.1f * step, beacon.Glow, tolerance: 0.001f);
        }
    }

    [Fact]
    public void A_value_fades_to_its_state_and_stays_there()
    {
        Step(1);
        Animator.SetInt("Mood", 2);
        // One frame takes the transition, then half of the fade from 10 to -10 gives 0.
        Step(0.25f + 0.5f);
        Assert.Equal(0, Light.Glow);
        Step(1);
        Assert.Equal(-10, Light.Glow);

        // The fade is over and the state holds one constant key, so a value set from outside
        // stays.
        Light.Glow = 3;
        // Halfway between the keys at 0 and 1 lies 2.5, as the track runs from -5 to 5.
        Animator.SetFloat(Animator.Id("Turn"), 0.5f);
        Step(0.25f);
        Assert.Equal((3, 2.5f), (Light.Glow, _popup.Position.X));
    }

    [Theory]
    [InlineData(false, "Open")]
    [InlineData(true, "Close")]
    public void Hiding_starts_it_anew_unless_it_keeps_its_state(bool keep, string state)
    {
        Animator.KeepStateWhileHidden = keep;
        Animator.Play("Base Layer.Close");
        // While the animator is disabled, hiding the popup doesn't reset it, whatever the setting.
        Animator.Enabled = false;
        _popup.Active = false;
        _popup.Active = true;
        Animator.Enabled = true;
        Assert.Equal("Close", Animator.CurrentState().Name);

        _popup.Active = false;
        _popup.Active = true;
        Assert.Equal(state, Animator.CurrentState().Name);
    }

    [Fact]
    public void A_copy_moves_its_own_parts_and_a_steady_frame_allocates_nothing()
    {
        var copy = _popup.Copy();
        Animator.Speed = 0;
        // 10 seconds at this speed are 0.1 of the animation, which raises glow to 1. The original
        // stands still and must stay at 0.
        copy.Get<Animator>()!.Speed = 0.01f;
        Step(10);
        Assert.Equal(0, Light.Glow);
        Assert.Equal(1, copy.Get<Lamp>()!.Glow, 0.01f);
        Assert.Equal(0, Allocation.LeastBytes(PlayOn));

        static void PlayOn()
        {
            for (var i = 0; i < 20; i++)
                GameLoop.Step(0.25f);
        }
    }

    /// <summary>
    /// Parsing alone must throw, before anything is instantiated.
    /// </summary>
    [Theory]
    [InlineData("<state name='a'><go to='b'/></state>", "no state \"b\"")]
    [InlineData("<state name='a'><go to='a' when='X'/></state>", "\"X\" is not among the <parameters>")]
    [InlineData("<state name='a'><track member='glwo' keys='1'/></state>", "no bound member \"glwo\"")]
    [InlineData("<state name='a'><track member='glow' keys='1: 0; 0: 1'/></state>", "order of their times")]
    [InlineData("<state name='a'><event call='Destroy'/></state>", "public method \"Destroy\"")]
    [InlineData("<state name='a' loop='true'/>", "needs a length")]
    [InlineData("<state name='a'/><state name='a'/>", "one state \"a\"")]
    public void A_broken_animator_tells_why(string states, string message) => Assert.Contains(
        message, Assert.Throws<ContentException>(
            () => Template.Parse($"<object component='Lamp'><Animator>{states}</Animator></object>")).Message);

    /// <summary>
    /// The cast cuts off fractions, so seconds should be a multiple of 0.25.
    /// </summary>
    private void Step(float seconds) => _run.Step((int)(seconds * 4), 0.25f);

    private sealed class Lamp : Component
    {
        /// <summary>
        /// The start value occurs in no key, so reading 0 proves that the track has written.
        /// </summary>
        [Bound] public float Glow { get; set; } = 99;

        public int Rings { get; private set; }

        public void Ring(int times) => Rings += times;
    }

    private sealed class Counts : StateBehaviour
    {
        [Bound] public int By { get; set; }

        public int Visits { get; private set; }

        protected internal override void OnStateEnter(Animator animator, AnimatorState state) => Visits += By;
    }
}
