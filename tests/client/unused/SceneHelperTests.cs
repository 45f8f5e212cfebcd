/*
 * Builds small scenes from XML templates or by hand, lets the engine run some frames and compares
 * what the components have done with values worked out beforehand. Make parses a template and puts
 * an instance of it into the scene that the base class runs. Changes made by a test mostly need a
 * Step before they can be read, because the components act during the frame. Global listeners,
 * callbacks and line ends are set up before the step that is to trigger them.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

/// <summary>The small components that templates carry, each written as an author would write it.</summary>
public sealed class SceneHelperTests() : TestRun(typeof(World).Assembly)
{
    [Fact]
    public void States_set_and_count_parameters_and_tell_their_listeners()
    {
        List<string> heard = [];
        BehaviourStateEvent.RegisterGlobalStateEvent(GlobalEnum.eStateEventType.Exit, (_, state, _) => heard.Add(state.Name));
        var animator = Make("""
            <object><Animator>
              <parameters triggers="Go" values="Up Down Running"/>
              <state name="First">
                <BehaviourStateEvent/>
                <BehaviourStateCounter _valueDatas="Running"/>
                <BehaviourSetValue>
                  <_valueDatas valueName="Up" value="2.9"/>
                  <_valueDatas triggerType="StateExit" valueName="Down" value="-2.9"/>
                </BehaviourSetValue>
                <go to="Second" when="Go"/>
              </state>
              <state name="Second"/>
              <layer><state name="Beside"><BehaviourStateCounter _valueDatas="Running"/></state></layer>
            </Animator></object>
            """).Get<Animator>()!;
        float[] Values() => [.. new[] { "Up", "Down", "Running" }.Select(name => animator.GetFloat(Animator.Id(name)))];
        // Up is cut from 2.9 to 2, and Down waits for the exit of its state. Running is 2 because
        // First and the layer's state Beside each add one while they are active.
        Assert.Equal([2, 0, 2], Values());

        animator.SetTrigger("Go");
        Step();
        // Leaving First sets Down to -2, so the cut goes towards zero, and takes one from Running.
        // Beside stays active and keeps the other.
        Assert.Equal([2, -2, 1], Values());
        Assert.Equal(["First"], heard);
    }

    [Fact]
    public void A_callback_that_is_set_from_within_a_callback_still_runs_once()
    {
        var obj = new SceneObject();
        List<string> heard = [];
        // The inner callback is registered while the outer one runs, so clearing the slot after
        // the call instead of before it would lose "started".
        StartEvent.Set(obj, () => StartEvent.Set(obj, () => heard.Add("started")));
        OnDisableEvent.Set(obj, () => heard.Add("hidden"));
        Step(3);
        obj.Active = false;
        // The object is already inactive, so this callback has nothing to react to, and by the
        // next time the object is hidden "hidden again" has taken its place.
        OnDisableEvent.Set(obj, () => heard.Add("never"));
        obj.Active = true;
        OnDisableEvent.Set(obj, () => heard.Add("hidden again"));
        Step();
        obj.Active = false;

        Assert.Equal(["started", "hidden", "hidden again"], heard);
    }

    [Fact]
    public void Movers_turn_wander_fit_and_find_their_bone()
    {
        var root = Make("""
            <object>
              <camera name="Eye" position="0 0 -5" field-of-view="90"/>
              <object name="Backdrop"><AutoFit cacheCamera="#Eye"/></object>
              <object name="Wheel"><AutoRotator _rps="0.25"/></object>
              <object name="Lamp" position="1 2 3"><LightMotion m_cycleDurationXZ="4" m_movementPathX="0:8"/></object>
              <object name="Arm"><object name="Hand"/></object>
              <object name="Flame"><BindToBone _boneName="Hand"/></object>
            </object>
            """);
        // After one second the wheel has made a quarter of a turn, 90 degrees, and the lamp is a
        // quarter through its 4 second cycle, 2 further along X than its start at 1.
        StepSeconds(1);

        Assert.Equal(90, root.Find("Wheel")!.LocalAngles.Y, 0.1);
        Assert.Equal(3, root.Find("Lamp")!.Position.X, 0.01);
        Assert.Equal(16 / 9f, root.Find("Backdrop")!.LocalScale.X, 0.01);
        // Flame began as a sibling of Arm. The path is found only if the component has moved it
        // below the object called Hand.
        Assert.NotNull(root.Find("Arm/Hand/Flame"));
    }

    [Fact]
    public void Markers_take_their_radius_and_their_way()
    {
        var root = Make("""
            <object>
              <object name="Skill" component="SkillCircle">
                <object bind="_circle"><CircleDraw _size="32"/></object>
                <object bind="_circleLine" component="CircleLineDraw"/>
              </object>
              <object name="Path" component="MovePathFX"><quad name="End" bind="_circle2"/></object>
            </object>
            """);
        // Radius and position are both set before the step, so the ring has to take up the two
        // together: its points lie 2 away from (1, 0, 0), not from the origin.
        root.GetInChildren<SkillCircle>()!._Radius = 2;
        root.Find("Skill")!.Position = Vector3.UnitX;
        var path = root.GetInChildren<MovePathFX>()!;
        path.UpdateTransform(Vector3.Zero, new Vector3(3, 9, 4), 1);
        Step();

        Assert.Equal(32, root.GetInChildren<MeshView>()!.Mesh!.Triangles);
        Assert.All(root.GetInChildren<Ribbon>()!.Points, point => Assert.Equal(2, Vector3.Distance(point, Vector3.UnitX), 0.001));
        // The target's height of 9 is dropped, and the end marker lies at 0.01 instead.
        Assert.True(Vector3.Distance(new Vector3(3, 0.01f, 4), root.Find("Path/End")!.Position) < 0.001f);
    }

    [Fact]
    public void A_line_lights_up_while_it_crosses_the_segment_and_goes_with_an_end()
    {
        NativeManager.Initial(typeof(MathManager));
        var template = Make("""<quad component="ActorLine" active="false"/>""").Get<ActorLine>()!;
        var start = new SceneObject { Position = -Vector3.UnitX };
        var end = new SceneObject { Position = Vector3.UnitX };
        var line = ActorLine.Add(template, start, end);
        // The two ends count as a pair without direction, so asking again with them swapped
        // returns the existing line.
        Assert.Same(line, ActorLine.Add(template, end, start));
        Assert.Equal(0.5f, line.SceneObject.Get<Quad>()!.Color.R);

        // The segment runs along Z at X 0 and so crosses the line between X -1 and 1. Its height
        // of 5 doesn't keep it from counting, and red rises from 0.5 to 2.
        ActorLine.UpdateCollisionSegment(new Vector3(0, 5, -1), new Vector3(0, 5, 1));
        Step();
        Assert.Equal(2, line.SceneObject.Get<Quad>()!.Color.R);

        // Losing one end is enough. The line is checked after two frames, not right after the
        // call.
        end.Destroy();
        Step(2);
        Assert.True(line.IsDestroyed);
    }

    private static SceneObject Make(string xml) => Template.Parse(xml).Instantiate();
}
