using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>One character in one typeface. The advance is a multiple of the font size.</summary>
internal readonly record struct Glyph(FontFace Face, ushort Id, float Advance);

/// <summary>One installed typeface. Faces are shared and live as long as the process.</summary>
internal sealed class FontFace
{
    /// <summary>In pixels. Any large one will do.</summary>
    private const float MeasuringSize = 100;

    private static readonly Dictionary<(string Family, int Weight), FontFace> _faces = [];

    private readonly SKFont _font;

    private FontFace(SKTypeface typeface)
    {
        // Unhinted advances scale evenly, so a text breaks at the same words in every window.
        _font = new SKFont(typeface, MeasuringSize)
        {
            LinearMetrics = true,
            Subpixel = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
        };
        Kerning = new Kerning(typeface);
    }

    public Kerning Kerning { get; }

    public static FontFace Of(SKTypeface typeface)
    {
        var key = (typeface.FamilyName, typeface.FontWeight);
        if (_faces.TryGetValue(key, out var known)) return known;

        var face = new FontFace(typeface);
        _faces[key] = face;
        return face;
    }

    /// <summary>The character's glyph; its id is 0, the empty box, when this face lacks it.</summary>
    public Glyph GlyphOf(int character)
    {
        var id = _font.GetGlyph(character);
        return new Glyph(this, id, AtSize(MeasuringSize).MeasureText([id]) / MeasuringSize);
    }

    /// <summary>The face's one font object, valid until the next call.</summary>
    public SKFont AtSize(float size)
    {
        _font.Size = size;
        return _font;
    }
}
