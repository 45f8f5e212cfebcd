namespace GameCenterPlugin;

internal enum FiringKind { Shot, At, Summon, Wait }

/// <summary>One firing command of a script. A ring is a shot that is spread all round.</summary>
internal sealed record Firing(FiringKind Kind, int Count)
{
    private const int LargestCount = 256;

    /// <summary>In degrees. A narrower fan has the aim in its middle; a wider one would then miss it, and starts there.</summary>
    private const float WideSpread = 180;

    public BulletRule? Bullet { get; private init; }

    public CreatureRule? Creature { get; private init; }

    /// <summary>Degrees from the aim to the first shot.</summary>
    public float FirstAngle { get; private init; }

    /// <summary>Degrees from one shot to the next.</summary>
    public float AngleStep { get; private init; }

    /// <summary>Seconds from one shot to the next.</summary>
    public float Gap { get; private init; }

    /// <summary>Seconds from the script's start to this command.</summary>
    public float Delay { get; private init; }

    /// <summary>How far from its target a bullet may come down.</summary>
    public float Scatter { get; private init; }

    public static Firing[] ReadAll(string script, ScriptValues values, Rulebook rules)
    {
        List<Firing> firings = [];
        var waited = 0f;
        foreach (var step in rules.Script(script, values, command => Read(command, rules)))
        {
            if (step.Kind == FiringKind.Wait) waited += step.Delay;
            else firings.Add(step with { Delay = waited });
        }

        return [.. firings];
    }

    public static Firing? Summon(CreatureRule? creature, float count) =>
        creature is null ? null : new Firing(FiringKind.Summon, Bounded(count)) { Creature = creature };

    private static Firing? Read(Command command, Rulebook rules) => command switch
    {
        ("Shot", [var id, var count, var spread, var gap]) => Shot(rules.Bullet((int)id), Bounded(count), spread, gap),
        ("Ring", [var id, var count]) => Ring(rules.Bullet((int)id), Bounded(count)),
        ("At", [var id, var count, var scatter]) => At(rules.Bullet((int)id), Bounded(count), scatter),
        ("Summon", [var id, var count]) => Summon(rules.Creature((int)id), count),
        ("Wait", [var seconds]) => new Firing(FiringKind.Wait, Count: 0) { Delay = seconds },
        _ => null,
    };

    private static Firing? Shot(BulletRule? bullet, int count, float spread, float gap)
    {
        if (bullet is null) return null;

        var shot = new Firing(FiringKind.Shot, count) { Bullet = bullet, Gap = gap };
        if (count < 2) return shot;

        return shot with
        {
            FirstAngle = Math.Abs(spread) < WideSpread ? -spread / 2 : 0,
            AngleStep = spread / (count - 1),
        };
    }

    private static Firing? Ring(BulletRule? bullet, int count) =>
        bullet is null ? null : new Firing(FiringKind.Shot, count) { Bullet = bullet, AngleStep = 360f / Math.Max(1, count) };

    private static Firing? At(BulletRule? bullet, int count, float scatter) =>
        bullet is null ? null : new Firing(FiringKind.At, count) { Bullet = bullet, Scatter = scatter };

    private static int Bounded(float count) => (int)Math.Clamp(count, 0, LargestCount);
}
