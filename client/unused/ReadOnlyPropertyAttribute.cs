namespace LanternDrift.Client;

/// <summary>Marks a field that shows state and is not for authors to set. It has no effect while the game runs.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ReadOnlyPropertyAttribute : Attribute;
