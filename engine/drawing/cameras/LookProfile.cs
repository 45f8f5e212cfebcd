namespace LanternDrift.Engine.Drawing;

/// <summary>What is done to a finished picture. Templates name one of the library's; a <see cref="Look"/> applies it.</summary>
public sealed class LookProfile
{
    internal LookProfile(DataRow row) =>
        (Bloom, Threshold, Tint) = (row.Number("bloom", 0), row.Number("above", 0.9f, 0.01f, 4), row.Colour("tint", Vector3.One));

    /// <summary>How strongly bright things spill light around them; 0 for not at all.</summary>
    public float Bloom { get; }

    internal float Threshold { get; }

    internal Vector3 Tint { get; }

    public static LookProfile Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Looks, "look", name);
}
