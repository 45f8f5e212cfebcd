namespace LanternDrift.Engine.Drawing;

/// <summary>What a <see cref="PostProcessing"/> does to a finished picture. Templates name one of the library's.</summary>
public sealed class LookProfile
{
    internal LookProfile(DataRow row)
    {
        Bloom = row.Number("bloom", 0);
        Threshold = row.Number("above", 0.9f, least: 0.01f, most: 4);
        Tint = row.Colour("tint", Vector3.One);
    }

    /// <summary>How strongly bright things spill light around them; 0 for not at all.</summary>
    public float Bloom { get; }

    /// <summary>Only what is brighter blooms; 1 is white.</summary>
    internal float Threshold { get; }

    internal Vector3 Tint { get; }

    public static LookProfile Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Looks, "look", name);
}
