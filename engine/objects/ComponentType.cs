using System.Reflection;

namespace LanternDrift.Engine;

/// <summary>Components that must be on the object too. Adding this one adds those that are missing first.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(Type component) : Attribute
{
    public Type Component { get; } = component;
}

/// <summary>What reflection tells about a component class, asked once.</summary>
internal sealed class ComponentType
{
    private static readonly Dictionary<Type, ComponentType> _known = [];

    private ComponentType(Type type)
    {
        Needs = [.. type.GetCustomAttributes<NeedsAttribute>().Select(needs => needs.Component)];
        HasFixedUpdate = Overrides(nameof(Component.OnFixedUpdate));
        HasUpdate = Overrides(nameof(Component.OnUpdate));
        HasLateUpdate = Overrides(nameof(Component.OnLateUpdate));

        bool Overrides(string step) =>
            type.GetMethod(step, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
    }

    public Type[] Needs { get; }
    public bool HasFixedUpdate { get; }
    public bool HasUpdate { get; }
    public bool HasLateUpdate { get; }

    public static ComponentType Of(Type type) =>
        _known.TryGetValue(type, out var known) ? known : _known[type] = new ComponentType(type);
}
