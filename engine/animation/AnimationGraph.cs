/*
 * Describes an animator as plain data: layers hold states, and states hold tracks, events and the
 * changes that lead elsewhere. Parameters are named by their index into the animator's array of
 * values, which StateChange.Holds reads to decide whether a change may happen.
 */
using System.Reflection;

namespace LanternDrift.Engine;

/// <summary>What a template says about an animator. It never changes, and all copies share it.</summary>
internal sealed record AnimationGraph(int[] ParameterIds, AnimationLayer[] Layers)
{
    public static readonly AnimationGraph Empty = new([], []);
}

/// <param name="FromAnyState">These are asked before the current state's own.</param>
internal sealed record AnimationLayer(AnimationState[] States, StateChange[] FromAnyState);

internal sealed record AnimationState(
    AnimatorState Info, bool Loops, AnimationTrack[] Tracks, ClipEvent[] Events, StateChange[] Changes, int[] Behaviours);

internal sealed record ClipEvent(float Time, int Target, MethodInfo Method, object?[] Arguments);

internal sealed record StateChange(int To, ParameterTest[] Tests, bool AtEnd, float Fade)
{
    public bool HasTrigger { get; } = Tests.Any(test => test.IsTrigger);

    /// <summary>
    /// One failed test is enough to refuse; a change without tests holds at once.
    /// </summary>
    public bool Holds(float[] values)
    {
        foreach (var test in Tests)
        {
            if (!test.Holds(values[test.Parameter])) return false;
        }

        return true;
    }
}

internal readonly record struct ParameterTest(int Parameter, bool IsTrigger, string Comparison, float Value)
{
    /// <summary>
    /// Anything other than the three named comparisons counts as "below", so a misspelt word would
    /// too.
    /// </summary>
    public bool Holds(float value) => Comparison switch
    {
        "=" => value == Value,
        "!=" => value != Value,
        "above" => value > Value,
        _ => value < Value,
    };
}
