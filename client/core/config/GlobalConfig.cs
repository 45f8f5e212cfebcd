namespace LanternDrift.Client;

public enum FontStyle { Normal, Bold }

/// <summary>The fonts by language. The root object carries it.</summary>
public sealed class GlobalConfig
{
    [Bound] public SystemLanguageFont[] _SystemLanguageFonts = [];
    [Bound] public Font? _SystemDefaultFont;
    [Bound] public FontStyle _SystemDefaultFontStyle;
    [Bound] public Picture[] _RarityIcon = [];
    [Bound] public Color[] _RarityColor = [];

    /// <summary>The root object calls it when it is made. Fonts and colours need no preparing.</summary>
    public void Setup() { }

    public sealed class SystemLanguageFont
    {
        [Bound] public int Language;
        [Bound] public string path = "";
        [Bound] public FontStyle FontStype;
    }
}
