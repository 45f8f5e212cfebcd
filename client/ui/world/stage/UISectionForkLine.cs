namespace LanternDrift.Client;

/// <summary>A link with corners: level to half the way, and from there up or down to each target.</summary>
public sealed class UISectionForkLine : Component
{
    /// <summary>A target that lies no further up or down than this is level, in units.</summary>
    private const float LevelWithin = 1;

    private readonly List<UISectionSegment> _midV = [];

    /// <summary>The level pieces from the corners on. Nothing draws them.</summary>
    private readonly List<UISectionSegment> _endH = [];

    [Bound] private UISectionSegment _segment = null!;

    private UISectionSegment? _preH;
    private UISectionSegment? _startH;

    /// <summary>The second half of the way that arrives here. Once it glows, it stays so.</summary>
    public void AddPreLine(float disX, bool glow)
    {
        _preH ??= AddSegment(new Vector3(-disX / 2, 0, 0), Vector3.Zero, glow: false);
        if (glow) _preH.SetGlow(true);
    }

    public void AddTarget(Vector3 dir, bool glow)
    {
        var corner = new Vector3(dir.X / 2, 0, 0);
        _startH ??= AddSegment(Vector3.Zero, corner, glow: false);
        if (glow) _startH.SetGlow(true);

        var upright = AddSegment(corner, corner with { Y = dir.Y }, glow);
        upright.SetActive(Math.Abs(dir.Y) > LevelWithin);
        _midV.Add(upright);
    }

    protected override void OnCreate() => _segment.SetActive(false);

    private UISectionSegment AddSegment(Vector3 from, Vector3 to, bool glow)
    {
        var segment = SceneObject.AddCloneChild(_segment);
        segment.SetSegment(from, to);
        segment.SetGlow(glow);
        return segment;
    }
}
