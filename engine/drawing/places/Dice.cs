namespace LanternDrift.Engine.Drawing;

/// <summary>The chance in a place. The same seed and the same lines give the same place.</summary>
internal sealed class Dice(int seed)
{
    private readonly Random _random = new(seed);

    public float Within(Vector2 range) => float.Lerp(range.X, range.Y, _random.NextSingle());

    public float Spread(float most) => Within(new(-most, most));

    /// <summary>In degrees.</summary>
    public float Turn() => Within(new(0, 360));
}
