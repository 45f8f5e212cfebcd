/*
 * Picks the font and style for the player's language, with the configuration's defaults behind
 * them. ResetSystemFont first loads the language's font, then makes the result the default, and
 * resets the UILocalizeFont texts last.
 */
namespace LanternDrift.Client;

// The font of the player's language.
public sealed partial class UIManager
{
    private GlobalConfig.SystemLanguageFont? _systemLanguageFontSetting;

    /// <summary>Null while the default font serves.</summary>
    private Font? _fontOP;

    public static Font? _LocalizeFont => _instance?._fontOP ?? MainSystem._GlobalConfig?._SystemDefaultFont;

    /// <summary>
    /// After a failed load the setting is still there, so the entry's style then goes with the
    /// default font.
    /// </summary>
    public static FontStyle _LocalizeFontStype =>
        _instance?._systemLanguageFontSetting?.FontStype ?? MainSystem._GlobalConfig?._SystemDefaultFontStyle ?? FontStyle.Normal;

    /// <summary>Gives the language's font to every text that names none, and to every <see cref="UILocalizeFont"/>.</summary>
    public static void ResetSystemFont()
    {
        if (_instance is null) return;
        _instance.SetupSystemFont();
        if (_LocalizeFont is { } font) Font.Default = font;
        UILocalizeFont.ResetLanguage();
    }

    private void SetupSystemFont()
    {
        var language = ClientOptions.Instance._Language;
        // A failed load isn't tried again while the language stays the same. A language without an
        // entry leaves null here and is looked up on every call.
        if (MainSystem._GlobalConfig is not { } config || _systemLanguageFontSetting?.Language == language) return;

        // Cleared first, or a language without a font would keep that of the one before.
        _fontOP = null;
        _systemLanguageFontSetting = Array.Find(config._SystemLanguageFonts, entry => entry.Language == language);
        if (_systemLanguageFontSetting is null) return;
        try
        {
            _fontOP = Assets.Get<Font>(_systemLanguageFontSetting.path);
        }
        catch (ContentException missing)
        {
            Log.Warn($"The default font stands in for that of language {language}: {missing.Message}");
        }
    }
}
