namespace LanternDrift.Engine.Drawing;

/// <summary>
/// A number or word at a point of the world. It is painted over the picture with the interface's letters, so it is
/// sharp at any quality, of one size at any distance, and never hidden.
/// </summary>
[Tag("world-text")]
public sealed class WorldText : Drawable
{
    /// <summary>Of the picture in which font sizes are pixels.</summary>
    private const float UsualLines = 1080;

    [Bound] public string Text { get; set; } = "";

    /// <summary>Without one it has the interface's usual font.</summary>
    [Bound] public Font? Font { get; set; }

    /// <summary>In pixels of a picture with 1080 lines. The object's scale multiplies it.</summary>
    [Bound] public float FontSize { get; set; } = 24;

    [Bound] public Color Outline { get; set; } = Color.Black;

    /// <summary>It shows at the point this far behind its object, for code that moves texts towards the camera.</summary>
    [Bound] public float Behind { get; set; }

    internal override void Draw(DrawList list)
    {
        var place = SceneObject.WorldMatrix;
        var point = place.Translation + list.View.Ahead * Behind;
        if (Text.Length == 0 || Color.A <= 0 || !list.View.Sees(point, 1)) return;
        var at = list.View.ToViewport(point);
        if (at.Z <= 0) return;

        var size = FontSize / UsualLines * Axes.Size(place);
        list.Texts.Add(new(at.AsVector2(), Text, Font ?? Font.Default, size, Color, Outline));
    }
}
