namespace LanternDrift.Engine;

/// <summary>How a motion spends its time. Things that come ease out, things that go ease in.</summary>
public enum Ease
{
    Linear,
    In,
    Out,
    InOut,

    /// <summary>Eases out, 4 % beyond the goal and back.</summary>
    Overshoot,

    /// <summary>Stays, and jumps at the end.</summary>
    Step,
}

public static class Easing
{
    /// <summary>How hard <see cref="Ease.Overshoot"/> swings. A larger number goes further beyond the goal.</summary>
    private const float Swing = 1.04f;

    /// <summary>The share of the way that is covered after a share of the time.</summary>
    public static float At(this Ease ease, float time)
    {
        var left = 1 - time;
        return ease switch
        {
            Ease.In => time * time * time,
            Ease.Out => 1 - left * left * left,
            Ease.InOut => (1 - MathF.Cos(time * MathF.PI)) / 2,
            Ease.Overshoot => 1 - (Swing + 1) * left * left * left + Swing * left * left,
            Ease.Step => MathF.Floor(time),
            _ => time,
        };
    }
}
