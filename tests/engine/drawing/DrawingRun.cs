/*
 * Gives drawing tests a camera, scenes built from markup and pictures they can read as data: a
 * test makes objects, may let time pass, then calls Picture and looks into its passes.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

/// <summary>A run with a camera above the middle of the world, whose pictures are lists and need no window.</summary>
public abstract class DrawingRun : TestRun
{
    /// <summary>
    /// Refilled by each call of Picture, so read what you need before calling it again.
    /// </summary>
    private readonly DrawList _list = new();

    /// <summary>
    /// The camera sits 20 behind its turned parent, so it looks at the origin from 20 away.
    /// </summary>
    protected DrawingRun() : base(typeof(DrawingRun).Assembly) =>
        Camera = Make("""<object rotation="37 180 0"><camera position="0 0 -20"/></object>""").GetInChildren<Camera>()!;

    protected Camera Camera { get; }

    protected static SceneObject Make(string xml) => Template.Parse(xml).Instantiate();

    /// <summary>
    /// A NaN fails too, since it compares as false.
    /// </summary>
    protected static void AssertNear(Vector3 expected, Vector3 actual, float within = 0.002f) =>
        Assert.True(Vector3.Distance(expected, actual) <= within, $"Expected {expected}, but it is {actual}.");

    private protected static MeshInstance[] InstancesOf(Pass pass) => [.. pass.Batches.SelectMany(batch => batch.Instances)];

    private protected static Vector3 PlaceOf(MeshInstance instance) => new(instance.Row0.W, instance.Row1.W, instance.Row2.W);

    private protected DrawList Picture()
    {
        Camera.Fill(_list);
        return _list;
    }
}
