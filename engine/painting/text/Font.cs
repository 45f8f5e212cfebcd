using System.Text;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>
/// A choice among the system's fonts. Its file names families, one on a line, in order of preference; each character
/// comes from the first that has it, else from whichever installed font does.
/// </summary>
public sealed class Font : IAsset<Font>
{
    public const string DefaultAddress = "Fonts/Default.font";

    private static Font? _default;

    private readonly string[] _families;
    private readonly Dictionary<(int Character, bool Bold), Glyph> _glyphs = [];
    private readonly FontFace[]?[] _facesByWeight = new FontFace[2][];
    private bool _hasWarned;

    private Font(string[] families) => _families = families;

    /// <summary>The font of every label that names none. Labels follow a change at once.</summary>
    public static Font Default
    {
        get => _default ??= Assets.Exists(DefaultAddress) ? Assets.Get<Font>(DefaultAddress) : new Font([]);
        set => _default = value;
    }

    public static Font Read(AssetFile file) => new([.. TextLines.Of(file.Text).Select(line => line.Text)]);

    internal Glyph GlyphOf(int character, bool bold)
    {
        if (_glyphs.TryGetValue((character, bold), out var known)) return known;

        var glyph = FindGlyph(character, bold);
        _glyphs[(character, bold)] = glyph;
        return glyph;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _default = null;

    private static SKTypeface? Installed(string family, SKFontStyle style)
    {
        // The system answers an unknown name with some other font.
        var found = SKFontManager.Default.MatchFamily(family, style);
        return found?.FamilyName == family ? found : null;
    }

    private void WarnOnce(string text)
    {
        if (!_hasWarned) Log.Warn(text);
        _hasWarned = true;
    }

    private Glyph FindGlyph(int character, bool bold)
    {
        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        Glyph glyph = default;
        foreach (var face in _facesByWeight[bold ? 1 : 0] ??= FindFaces(style))
        {
            glyph = face.GlyphOf(character);
            if (glyph.Id != 0) return glyph;
        }

        if (SKFontManager.Default.MatchCharacter(null, style, null, character) is { } other)
            glyph = FontFace.Of(other).GlyphOf(character);

        var isMissingLetter = glyph.Id == 0 && Rune.IsValid(character) && Rune.IsLetter(new Rune(character));
        if (isMissingLetter) WarnOnce($"No installed font has the letter U+{character:X4}, so it and its like can't be shown.");

        return glyph;
    }

    private FontFace[] FindFaces(SKFontStyle style)
    {
        FontFace[] installed = [.. _families.Select(family => Installed(family, style)).OfType<SKTypeface>().Select(FontFace.Of)];
        if (installed.Length > 0) return installed;

        if (_families.Length > 0)
            WarnOnce($"None of these fonts is installed, so the system's own is used: {string.Join(", ", _families)}");
        return [FontFace.Of(SKFontManager.Default.MatchFamily(null, style) ?? SKTypeface.Default)];
    }
}
