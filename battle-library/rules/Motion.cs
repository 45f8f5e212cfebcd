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

    /// <summary>Each command of the script adds to the motion what it says.</summary>
    public static Motion Read(string script, Rulebook rules) =>
        rules.Script(script, default, ReadStep).Aggregate(_instant, static (motion, addTo) => addTo(motion));

    private static Func<Motion, Motion>? ReadStep(Command command) => command switch
    {
        ("Hold", [var life]) => motion => motion.Lasting(MotionKind.Hold, life),
        ("Follow", [var life]) => motion => motion.Lasting(MotionKind.Follow, life),
        ("Line", [var speed, var life]) => motion => motion.Lasting(MotionKind.Line, life) with
        {
            Step = speed * Ticks.SecondsEach,
        },
        ("Home", [var speed, var turn, var life]) => motion => motion.Lasting(MotionKind.Home, life) with
        {
            Step = speed * Ticks.SecondsEach,
            Turn = Geometry.Direction(Math.Clamp(turn * Ticks.SecondsEach, 0, 180)),
        },
        ("Orbit", [var radius, var turn, var life]) => motion => motion.Lasting(MotionKind.Orbit, life) with
        {
            OrbitRadius = radius,
            Turn = Geometry.Direction(turn * Ticks.SecondsEach),
        },
        ("Sweep", [var turn, var life]) => motion => motion.Lasting(MotionKind.Sweep, life) with
        {
            Turn = Geometry.Direction(turn * Ticks.SecondsEach),
        },
        ("Spread", [var first, var last]) => motion => motion with
        {
            Front = new Front(IsAcross: false, Ticks.Of(first), Ticks.Of(last)),
        },
        ("Cross", [var first, var last]) => motion => motion with
        {
            Front = new Front(IsAcross: true, Ticks.Of(first), Ticks.Of(last)),
        },
        ("After", [var seconds]) => motion => motion with { Delay = Ticks.Of(seconds) },
        _ => null,
    };

    private Motion Lasting(MotionKind kind, float seconds) => this with { Kind = kind, Life = Math.Max(1, Ticks.Of(seconds)) };
}
