using System.Diagnostics.CodeAnalysis;

namespace LanternDrift.Engine;

/// <summary>What scene objects and components share: they can be destroyed while somebody still holds them.</summary>
public abstract class EngineObject
{
    /// <summary>True once the destruction has taken place, not when it was asked for.</summary>
    public bool IsDestroyed { get; internal set; }

    /// <summary>This object's copy, while the tree around it is being copied.</summary>
    internal EngineObject? Twin { get; set; }
}

/// <summary>Null tests that count a destroyed object as none. <c>is null</c>, <c>?.</c> and <c>??</c> don't.</summary>
public static class NullTests
{
    public static bool IsNull([NotNullWhen(false)] this object? value) => value is null or EngineObject { IsDestroyed: true };

    public static bool IsNotNull([NotNullWhen(true)] this object? value) => !value.IsNull();
}
