namespace LanternDrift.Engine;

/// <summary>A component that stands in a box.</summary>
[Needs(typeof(Box))]
public abstract class Widget : Component
{
    public Box Box => field ??= SceneObject.Get<Box>()!;
}
