namespace LanternDrift.Engine;

/// <summary>How far a layer turns about its joint to either side: "head 2".</summary>
public readonly record struct Sway(string Layer, float Degrees)
{
    public static Sway Parse(string text) => TextLines.Words(text) is [var layer, var degrees]
        ? new Sway(layer, float.Parse(degrees))
        : throw new FormatException("it reads \"layer degrees, layer degrees,\"");
}

/// <summary>A figure that breathes, and whose limbs sway about their data-joint after following their data-follows.</summary>
[Tag("puppet")]
public sealed class Puppet : LayeredImage, IBoxContent
{
    /// <summary>There and back, as the lanterns do it.</summary>
    private const float SwaySeconds = 4;

    /// <summary>
    /// Each limb lags behind the one named before it by this share of a sway, as a thing does that hangs on another.
    /// </summary>
    private const float Lag = 0.13f;

    [Bound] public Sway[] Sways { get; set; } = [];

    /// <summary>The share by which the figure grows as it breathes in. Its feet stay where they are.</summary>
    [Bound] public float Breath { get; set; }

    /// <summary>Seconds by which it is ahead, so that figures side by side don't move as one.</summary>
    [Bound] public float Lead { get; set; }

    private protected override bool Covers => false;

    private protected override int StepsPerSecond => 30;

    float? IBoxContent.WidthWithin(float room) => Picture is null ? null : Box.WidthInProportion(Picture.Size);

    float? IBoxContent.HeightAt(float width) => width * Picture?.Size.Y / Picture?.Size.X;

    private protected override Matrix3x2 PoseOf(PictureLayer[] layers, int index, double seconds)
    {
        var layer = layers[index];
        var carried = layer.Follows >= 0
            ? PoseOf(layers, layer.Follows, seconds)
            : Matrix3x2.CreateScale(1, 1 + Breath * Wave(seconds + Lead, SwaySeconds), new Vector2(0, Picture!.Size.Y));

        for (var i = 0; i < Sways.Length; i++)
        {
            if (Sways[i].Layer != layer.Name || layer.Joint is not { } joint) continue;

            var degrees = Sways[i].Degrees * Wave(seconds + Lead, SwaySeconds, phase: -Lag * (i + 1));
            return Matrix3x2.CreateRotation(float.DegreesToRadians(degrees), joint) * carried;
        }

        return carried;
    }
}
