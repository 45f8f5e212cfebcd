namespace LanternDrift.Engine.Drawing;

/// <summary>
/// A figure of rigid parts. Code or an animator sets its pose. Its steps follow from the way that its object covers,
/// so feet never slide.
/// </summary>
[Tag("figure")]
public sealed class FigureView : Drawable
{
    // Each has a clock of its own, or a crowd would move as one.
    private readonly float _headStart = Random.Shared.NextSingle() * 100;

    [Bound("model")] private Figure _figure = null!;
    private Vector3? _lastSeenAt;
    private Pose _pose;

    /// <summary>How much of the walk shows, from 0 to 1.</summary>
    [Bound] public float Walk { get => _pose.Walk; set => _pose.Walk = value; }

    /// <summary>Degrees from where it looks to where it walks.</summary>
    [Bound] public float Way { get => _pose.Way; set => _pose.Way = value; }

    /// <summary>The progress of an attack, or of a lid that opens, from 0 to 1.</summary>
    [Bound] public float Act { get => _pose.Act; set => _pose.Act = value; }

    /// <summary>The progress of being hit: just above 0 it flashes and flinches, at 1 that is over.</summary>
    [Bound] public float Hit { get => _pose.Hit; set => _pose.Hit = value; }

    /// <summary>The progress of dying: it falls, and from a third on it dissolves.</summary>
    [Bound] public float Gone { get => _pose.Gone; set => _pose.Gone = value; }

    internal override void Draw(DrawList list)
    {
        var stand = Matrix4x4.CreateScale(_figure.Size) * SceneObject.WorldMatrix;
        var (at, size) = (stand.Translation, Axes.Size(stand));
        if (Gone >= 1 || size == 0) return;
        if (_lastSeenAt is { } before)
            _pose.Step += MathF.Tau * Vector3.Distance(at, before) * _figure.Size / (_figure.Stride * size);
        (_lastSeenAt, _pose.Time) = (at, (float)Time.WorldNow + _headStart);

        float width = _figure.Width * size, height = _figure.Height * size;
        if (Gone < 0.7f) list.AddShadow(at, width, height, CastsShadow);
        if (!list.View.Sees(at, MathF.Max(width + 1.5f * height, _figure.Lamp?.Reach ?? 0))) return;
        var lamp = _figure.Draw(list, stand, _pose, Tint.AsVector3(), Glow, simple: DetailIn(list) > 0);
        if (_figure.Lamp is { Reach: var reach } && Gone <= 0.4f) list.AddLamp(lamp, reach, carried: true, size / _figure.Size);
    }
}
