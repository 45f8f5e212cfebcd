namespace LanternDrift.Engine;

/// <summary>Fades its object and all below it, or lets pointers pass through them. They stay active and keep running.</summary>
[Implied]
public sealed class WidgetGroup : Widget
{
    [Bound] public float Alpha { get; set; } = 1;

    /// <summary>
    /// While it or a group above it fades, its parts are painted together first, so that none shows through another.
    /// That costs its pixels twice, and what is additive in it lights only the group itself.
    /// </summary>
    [Bound] public bool FadesAsOne { get; set; }

    /// <summary>A group that is faded out still stops pointers until this is switched off.</summary>
    [Bound] public bool BlocksPointer { get; set; } = true;
}
