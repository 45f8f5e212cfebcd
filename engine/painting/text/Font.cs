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
        if (_glyphs.TryGetValue((character, bold), out var glyph)) return glyph;

        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        foreach (var face in _facesByWeight[bold ? 1 : 0] ??= FindFaces(style))
        {
            glyph = face.GlyphOf(character);
            if (glyph.Id != 0) break;
        }

        if (glyph.Id == 0 && SKFontManager.Default.MatchCharacter(null, style, null, character) is { } other)
            glyph = FontFace.Of(other).GlyphOf(character);
        if (glyph.Id == 0 && Rune.IsValid(character) && Rune.IsLetter(new Rune(character)))
            WarnOnce($"No installed font has the letter U+{character:X4}, so it and its like can't be shown.");
        return _glyphs[(character, bold)] = glyph;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _default = null;

    private void WarnOnce(string text)
    {
        if (!_hasWarned) Log.Warn(text);
        _hasWarned = true;
    }

    private FontFace[] FindFaces(SKFontStyle style)
    {
        // The system answers an unknown name with some other font, so the name is checked.
        var installed = _families
            .Select(family => SKFontManager.Default.MatchFamily(family, style) is { } found && found.FamilyName == family
                ? found
                : null)
            .OfType<SKTypeface>().ToArray();
        if (installed.Length > 0) return [.. installed.Select(FontFace.Of)];

        if (_families.Length > 0)
            WarnOnce($"None of these fonts is installed, so the system's own is used: {string.Join(", ", _families)}");
        return [FontFace.Of(SKFontManager.Default.MatchFamily(null, style) ?? SKTypeface.Default)];
    }
}
