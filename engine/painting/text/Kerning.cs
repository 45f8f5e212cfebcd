using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace LanternDrift.Engine;

/// <summary>
/// How much closer two Latin letters of one typeface stand than their widths say. Each pair is shaped once and remembered,
/// so a text that changes in every frame costs no more than before.
/// </summary>
internal sealed class Kerning(SKTypeface typeface)
{
    private const int LastLatin = 0x024F;

    private static readonly Buffer _buffer = new();

    // A ligature would be one glyph for two characters, and the caret could not stand between them.
    private static readonly Feature[] _noLigatures = [Feature.Parse("-liga"), Feature.Parse("-clig")];

    private readonly Dictionary<(int First, int Second), float> _pairs = [];
    private HarfBuzzSharp.Font? _shaper;

    /// <summary>What is added to the first letter's advance, as a multiple of the font size. Mostly 0 or less.</summary>
    public float Between(int first, int second)
    {
        if (first > LastLatin || second > LastLatin) return 0;
        if (_pairs.TryGetValue((first, second), out var known)) return known;

        var shift = Shape(first, second);
        _pairs[(first, second)] = shift;
        return shift;
    }

    private float Shape(int first, int second)
    {
        _shaper ??= CreateShaper();
        _buffer.ClearContents();
        _buffer.AddUtf32([first, second]);
        _buffer.Direction = Direction.LeftToRight;
        _buffer.Script = Script.Latin;
        _shaper.Shape(_buffer, _noLigatures);
        if (_buffer.Length != 2) return 0;

        var alone = _shaper.GetHorizontalGlyphAdvance(_buffer.GetGlyphInfoSpan()[0].Codepoint);
        var inPair = _buffer.GetGlyphPositionSpan()[0].XAdvance;
        return (float)(inPair - alone) / typeface.UnitsPerEm;
    }

    /// <summary>It reads the tables that it needs one by one: a whole Chinese font would be some 20 MB.</summary>
    private HarfBuzzSharp.Font CreateShaper()
    {
        var shaper = new HarfBuzzSharp.Font(new Face((_, tag) => ReadTable(tag)));
        shaper.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        return shaper;
    }

    private Blob? ReadTable(uint tag)
    {
        var size = typeface.GetTableSize(tag);
        if (size == 0) return null;

        var memory = Marshal.AllocHGlobal(size);
        typeface.TryGetTableData(tag, 0, size, memory);
        return new Blob(memory, size, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
    }
}
