namespace LanternDrift.Engine;

/// <summary>Something that a routine can wait for by yielding it.</summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>
/// What a routine yields: one of these, an <see cref="Operation"/>, a running <see cref="Routine"/>, or the steps of
/// another routine, which then run in its place.
/// </summary>
public static class Wait
{
    public const object? NextFrame = null;

    /// <summary>After the drawing; of this frame, unless that moment has come already.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>Scaled seconds from now.</summary>
    public static IWait Seconds(float seconds)
    {
        var end = Time.Now + seconds;
        return Until(() => Time.Now >= end);
    }

    public static IWait Until(Func<bool> condition) => new Condition(condition);

    private sealed class Condition(Func<bool> holds) : IWait
    {
        public bool IsDone => holds();
    }
}
