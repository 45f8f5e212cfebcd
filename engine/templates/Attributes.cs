namespace LanternDrift.Engine;

/// <summary>
/// A template may set this field or property, and a copy of the object carries it. A bound field that is neither of a
/// nullable type nor initialised must be filled by the template. A property without a getter is only a way of writing.
/// </summary>
/// <param name="name">What templates call it, where that is not its own name.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class BoundAttribute(string? name = null) : Attribute
{
    public string? Name { get; } = name;
}

/// <summary>Gives a component a lower-case element: <c>&lt;image/&gt;</c> is an object with an image on it.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class TagAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>An attribute that only this component understands is enough to put the component on the object.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ImpliedAttribute : Attribute;

/// <summary>A component that reads the elements inside its own by itself, once, when the whole tree stands.</summary>
public interface IReadsElements
{
    /// <summary>What is read must end up in bound members, or copies won't have it.</summary>
    void Read(TemplateElement element);
}
