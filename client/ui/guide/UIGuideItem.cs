namespace LanternDrift.Client;

/// <summary>Marks an object that a tutorial may point at by its name.</summary>
public sealed class UIGuideItem : Component;
