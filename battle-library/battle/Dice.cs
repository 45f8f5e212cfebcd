namespace GameCenterPlugin;

/// <summary>The random numbers, and the one source of chance in a battle.</summary>
internal sealed class Dice(int seed)
{
    private readonly Random _random = new(seed);

    /// <summary>From 0 up to, but not including, the limit.</summary>
    public int Below(int limit) => _random.Next(limit);

    /// <inheritdoc cref="Below(int)"/>
    public float Below(float limit) => _random.NextSingle() * limit;

    public bool Chance(float percent) => percent > 0 && Below(100f) < percent;

    /// <summary>Any point of the disc around the origin, each as likely as the next.</summary>
    public Vector2 Within(float radius) =>
        radius > 0 ? Geometry.Direction(Below(360f)) * (radius * MathF.Sqrt(Below(1f))) : Vector2.Zero;
}
