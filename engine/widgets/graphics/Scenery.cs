namespace LanternDrift.Engine;

/// <summary>A backdrop that hides all behind its box. Its layers drift to and fro, each by its data-drift.</summary>
[Tag("scenery")]
public sealed class Scenery : LayeredImage
{
    private const float Way = LayeredPicture.Overhang;

    /// <summary>Units a second, for a layer that goes the whole way.</summary>
    private const int FastestDrift = 8;

    /// <summary>For a veil, such as mist, that leaves what lies behind it to be seen.</summary>
    [Bound] public bool SeeThrough { get; set; }

    private protected override bool Covers => true;

    private protected override bool HidesAllBehind => !SeeThrough;

    private protected override int StepsPerSecond => FastestDrift;

    private protected override Matrix3x2 PoseOf(PictureLayer[] layers, int index, double seconds) =>
        Matrix3x2.CreateTranslation(layers[index].Drift * Way * Wave(seconds, MathF.Tau * Way / FastestDrift), 0);
}
