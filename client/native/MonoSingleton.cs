namespace LanternDrift.Client;

/// <summary>Marks a manager: a component that <see cref="NativeManager"/> creates at start, highest priority first.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class MonoSingleton(int priority = 0) : Attribute
{
    public int Priority { get; } = priority;
}
