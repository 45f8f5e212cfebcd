/*
 * Keeps one line stretched between each pair of objects given to Add, and lights it while it
 * crosses a segment that all lines share. Add reuses a line from the static list or copies the
 * template; OnCreate and OnDestroy keep that list current. Each frame UpdateTransform follows the
 * two ends and tests the crossing again, so a new shared segment shows at the next update.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>A line between two objects, 2 long along z as authored. It lights up while it crosses one shared segment.</summary>
public sealed class ActorLine : Component
{
    private static readonly List<ActorLine> _instances = [];
    private static Vector3 _seqmentP1;
    private static Vector3 _seqmentP2;

    [Bound] private Color _colorLight = new(2, 2, 2, 2);
    [Bound] private Color _colorDark = new(0.5f, 0.5f, 0.5f);

    private SceneObject? _start;
    private SceneObject? _end;
    private Drawable? _material;

    /// <summary>The line that joins the two already, in either direction, or a new copy of the template.</summary>
    public static ActorLine Add(ActorLine template, SceneObject start, SceneObject end)
    {
        // Both directions are tried, so asking for B to A after A to B returns the same line.
        if (_instances.Find(line => line.Joins(start, end) || line.Joins(end, start)) is { } known) return known;

        var copy = template.Copy();
        copy.SceneObject.Active = true;
        copy._start = start;
        copy._end = end;
        copy.UpdateTransform();
        return copy;
    }

    public static void Clear()
    {
        foreach (var line in _instances)
            line.SceneObject.Destroy();

        _instances.Clear();
        ForgetSegment();
    }

    public static void UpdateCollisionSegment(Vector3 p1, Vector3 p2)
    {
        _seqmentP1 = p1;
        _seqmentP2 = p2;
    }

    /// <summary>
    /// UpdateTransform calls this every frame, so a colour set from elsewhere lasts only until the
    /// next update.
    /// </summary>
    public void SetLight(bool light) => SetColor(light ? _colorLight : _colorDark);

    public void SetColor(Color color) => _material?.Color = color;

    public void UpdateTransform()
    {
        // A line cannot outlive either of its ends.
        if (_start.IsNull() || _end.IsNull())
        {
            SceneObject.Destroy();
            return;
        }

        var way = _end.Position - _start.Position;
        SceneObject.Rotation = Angles.LookAlong(way);
        // The model is 2 long, so a gap of 6 needs a scale of 3, centred on the midpoint.
        SceneObject.LocalScale = new Vector3(1, 1, way.Length() / 2);
        SceneObject.Position = _start.Position + way / 2;
        SetLight(CrossesSegment(_start.Position, _end.Position));
    }

    protected override void OnCreate()
    {
        _instances.Add(this);
        _material = SceneObject.GetInChildren<Drawable>(includeInactive: true);
        SetLight(false);
    }

    protected override void OnUpdate() => UpdateTransform();

    protected override void OnDestroy() => _instances.Remove(this);

    private static bool CrossesSegment(Vector3 start, Vector3 end)
    {
        // A segment without length stands for none, which is how ForgetSegment turns the light
        // off.
        if ((_seqmentP2 - _seqmentP1).IsNothing() || MathManager._Instance is not { } math) return false;

        var question = new MathManager.Check_SeqmentToSeqmentParam
        {
            x1 = start.Level(), x2 = end.Level(), y1 = _seqmentP1.Level(), y2 = _seqmentP2.Level(),
        };
        return MathManager.Check_SeqmentToSeqment.DoInOut(math, question).v0.intersection;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetSegment() => UpdateCollisionSegment(Vector3.Zero, Vector3.Zero);

    private bool Joins(SceneObject start, SceneObject end) => _start == start && _end == end;
}
