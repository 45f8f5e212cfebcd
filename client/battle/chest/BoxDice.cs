namespace LanternDrift.Client;

/// <summary>The chance in a chest.</summary>
internal static class BoxDice
{
    /// <summary>Angles are drawn in steps of this share of a degree.</summary>
    private const int StepsPerDegree = 100;

    /// <summary>An index by its weight; null when nothing has any.</summary>
    public static int? ByWeight(IReadOnlyList<float> weights)
    {
        var rest = Chance.Random.NextDouble() * weights.Sum(static weight => (double)weight);
        for (var i = 0; i < weights.Count; i++)
        {
            rest -= weights[i];
            if (rest < 0) return i;
        }

        return null;
    }

    /// <summary>The most is never drawn, unless it is the fewest too.</summary>
    public static int Turns(int fewest, int most) => Chance.Random.Next(fewest, Math.Max(fewest, most));

    public static float AnyAngle() => AngleBetween(0, -UIBox.OneCircle);

    /// <summary>From the upper angle, which may be drawn, down to the lower one, which may not.</summary>
    public static float AngleBetween(float upper, float lower)
    {
        var highest = (int)MathF.Floor(upper * StepsPerDegree);
        var steps = highest - (int)MathF.Floor(lower * StepsPerDegree);
        return (highest - Chance.Random.Next(Math.Max(0, steps))) / (float)StepsPerDegree;
    }

    public static T OneOf<T>(IReadOnlyList<T> choices) => choices[Chance.Random.Next(choices.Count)];
}
