using System.Reflection;

namespace LanternDrift.Engine;

public enum RunMoment
{
    BeforeFirstScene,

    /// <summary>The first scene's creation steps have run, its start steps haven't.</summary>
    AfterFirstScene,

    /// <summary>Every frame, after the window's events and before any step.</summary>
    FrameStart,

    /// <summary>Everything is destroyed. The moment to forget static state: a test process plays another run next.</summary>
    AfterQuit,
}

/// <summary>Marks a static method without parameters that the engine calls at that moment of every run.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RunHookAttribute(RunMoment moment) : Attribute
{
    public RunMoment Moment { get; } = moment;
}

/// <summary>The types of the engine and the game: the one scan that everybody who looks for marked classes shares.</summary>
public static class GameTypes
{
    private static Assembly[] _assemblies = [];
    private static (RunMoment Moment, Action Run)[] _hooks = [];

    public static IReadOnlyList<Type> All { get; private set; } = [];

    internal static void Use(IEnumerable<Assembly> gameAssemblies)
    {
        Assembly[] assemblies = [.. gameAssemblies.Append(typeof(GameTypes).Assembly).Distinct()];
        if (assemblies.SequenceEqual(_assemblies)) return;

        const BindingFlags ownStatic =
            BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        _assemblies = assemblies;
        All = [.. assemblies.SelectMany(assembly => assembly.GetTypes())];
        _hooks =
        [
            .. from type in All
               from method in type.GetMethods(ownStatic)
               where method.IsDefined(typeof(RunHookAttribute))
               select (method.GetCustomAttribute<RunHookAttribute>()!.Moment, method.CreateDelegate<Action>()),
        ];
    }

    internal static void RunHooks(RunMoment moment)
    {
        foreach (var hook in _hooks)
        {
            if (hook.Moment == moment) Log.Guarded(hook.Run);
        }
    }
}
