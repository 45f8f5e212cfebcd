namespace LanternDrift.Engine.Drawing;

/// <summary>The soft quads of a place: mist that hugs the coast, and the low moon's shine on the sea.</summary>
internal sealed class Haze
{
    // Sizes are half ones, in cells.
    private const float MistWidth = 4.2f;
    private const float MistHeight = 1.9f;
    private const float MistAlpha = 0.55f;
    private const float MistTightness = 0.8f;
    private const float GladeWidth = 16;
    private const float GladeLength = 12;
    private const float GladeTightness = 1.1f;

    public List<Vector3> Mist { get; } = [];

    public (Vector3 At, Vector3 Colour)? Glade { get; set; }

    /// <param name="world">Where the place stands.</param>
    public void Draw(DrawList list, in Matrix4x4 world)
    {
        Vector4 mistColour = new(list.Light.CoastMist, MistAlpha);
        foreach (var puff in Mist)
        {
            var place = list.View.Facing(Vector3.Transform(puff, world), MistWidth, MistHeight);
            list.Haze.Add(QuadKind.Disc, place, mistColour, MistTightness);
        }

        if (Glade is not var (at, colour)) return;

        var glade = Axes.Lying(at, GladeWidth, GladeLength, Vector3.UnitX) * world;
        list.Haze.Add(QuadKind.Disc, glade, new(colour, list.Light.Glade), GladeTightness, adds: 1);
    }
}
