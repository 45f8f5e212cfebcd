namespace GameCenterPlugin;

internal enum MotionKind { Hold, Line, Home, Orbit, Follow, Sweep }

/// <summary>How a bullet moves, and for how many ticks.</summary>
internal sealed record Motion(MotionKind Kind, int Life)
{
    /// <summary>For a bullet whose script says nothing: it acts once, where it is born.</summary>
    private static readonly Motion _instant = new(MotionKind.Hold, Life: 1);

    /// <summary>Units a tick. Below 0 the bullet turns round before it leaves.</summary>
    public float Step { get; private init; }

    /// <summary>The turn of one tick, as <see cref="Geometry.Turn"/> takes it.</summary>
    public Vector2 Turn { get; private init; }

    public float OrbitRadius { get; private init; }

    /// <summary>Null for a blow that falls everywhere at once.</summary>
    public Front? Front { get; private init; }

    /// <summary>Ticks that it waits where it was fired, harmless, before its life begins.</summary>
    public int Delay { get; private init; }

    public bool Flies => Kind is MotionKind.Line or MotionKind.Home;

    public bool StaysWithOwner => Kind is MotionKind.Orbit or MotionKind.Follow or MotionKind.Sweep;

    public static Motion Read(string script, Rulebook rules)
    {
        var steps = rules.Script<object>(script, default, ReadStep);
        var move = steps.OfType<Motion>().FirstOrDefault(_instant);
        return move with { Front = steps.OfType<Front>().FirstOrDefault(), Delay = steps.OfType<int>().FirstOrDefault() };
    }

    private static object? ReadStep(Command command) => command switch
    {
        ("Spread", [var first, var last]) => new Front(IsAcross: false, Ticks.Of(first), Ticks.Of(last)),
        ("Cross", [var first, var last]) => new Front(IsAcross: true, Ticks.Of(first), Ticks.Of(last)),
        ("After", [var seconds]) => Ticks.Of(seconds),
        _ => ReadMove(command),
    };

    private static Motion? ReadMove(Command command) => command switch
    {
        ("Hold", [var life]) => Lasting(MotionKind.Hold, life),
        ("Follow", [var life]) => Lasting(MotionKind.Follow, life),
        ("Line", [var speed, var life]) => Lasting(MotionKind.Line, life) with { Step = speed * Ticks.SecondsEach },
        ("Home", [var speed, var turn, var life]) => Lasting(MotionKind.Home, life) with
        {
            Step = speed * Ticks.SecondsEach,
            Turn = Geometry.Direction(Math.Clamp(turn * Ticks.SecondsEach, 0, 180)),
        },
        ("Orbit", [var radius, var turn, var life]) => Lasting(MotionKind.Orbit, life) with
        {
            OrbitRadius = radius,
            Turn = Geometry.Direction(turn * Ticks.SecondsEach),
        },
        ("Sweep", [var turn, var life]) => Lasting(MotionKind.Sweep, life) with
        {
            Turn = Geometry.Direction(turn * Ticks.SecondsEach),
        },
        _ => null,
    };

    private static Motion Lasting(MotionKind kind, float seconds) => new(kind, Math.Max(1, Ticks.Of(seconds)));
}
