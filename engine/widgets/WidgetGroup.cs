namespace LanternDrift.Engine;

/// <summary>Fades its object and all below it, or lets pointers pass through them. They stay active and keep running.</summary>
[Implied]
public sealed class WidgetGroup : Widget
{
    [Bound] public float Alpha { get; set; } = 1;

    /// <summary>A group that is faded out still stops pointers until this is switched off.</summary>
    [Bound] public bool BlocksPointer { get; set; } = true;
}
