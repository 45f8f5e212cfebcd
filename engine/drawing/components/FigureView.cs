namespace LanternDrift.Engine.Drawing;

/// <summary>
/// A figure of rigid parts. Code or an animator sets its pose. Its steps follow from the way that its object covers,
/// so feet never slide.
/// </summary>
[Tag("figure")]
public sealed class FigureView : Drawable
{
    private const float MostHeadStartSeconds = 100;

    // How far it has come with dying when its lamp goes out, and when its shadow goes.
    private const float LampLostAt = 0.4f;
    private const float ShadowLostAt = 0.7f;

    /// <summary>In heights: how far a blow or a fall may take it from its foot.</summary>
    private const float Swing = 1.5f;

    // In heights: the middle of what has to stay in sight, with its hat, and how far that goes to both sides.
    private const float MiddleShare = 0.6f;
    private const float SightShare = 0.52f;

    // Each has a clock of its own, or a crowd would move as one.
    private readonly float _headStart = Random.Shared.NextSingle() * MostHeadStartSeconds;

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

    /// <summary>What gives way lets it show through, as long as it isn't dying.</summary>
    [Bound] public bool StaysInSight { get; set; }

    /// <summary>Just where it covers what has to stay in sight, it lets that show through.</summary>
    [Bound] public bool GivesWay { get; set; }

    internal override void Draw(DrawList list)
    {
        var stand = Matrix4x4.CreateScale(_figure.Size) * SceneObject.WorldMatrix;
        var at = stand.Translation;
        var size = Axes.Size(stand);
        if (Gone >= 1 || size == 0) return;

        StepTo(at, size);
        _pose.Time = (float)((Time.WorldNow + _headStart) % Pose.RoundOfTime);

        var width = _figure.Width * size;
        var height = _figure.Height * size;
        if (Gone < ShadowLostAt) list.AddShadow(at, width, height, CastsShadow);
        if (!list.View.Sees(at, MathF.Max(width + Swing * height, _figure.Lamp?.Reach ?? 0))) return;

        if (StaysInSight) list.KeepInSight(at + new Vector3(0, MiddleShare * height, 0), SightShare * height * (1 - Gone));

        var lamp = _figure.Draw(list, stand, _pose, Tint.AsVector3(), Glow, simple: DetailIn(list) > 0, GivesWay);
        if (_figure.Lamp is { Reach: var reach } && Gone <= LampLostAt)
            list.AddLamp(lamp, reach, carried: true, size / _figure.Size);
    }

    private void StepTo(Vector3 at, float size)
    {
        var way = Vector3.Distance(at, _lastSeenAt ?? at);
        _pose.Step += MathF.Tau * way * _figure.Size / (_figure.Stride * size);
        _lastSeenAt = at;
    }
}
