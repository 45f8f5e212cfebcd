namespace LanternDrift.Client;

/// <summary>
/// Gives the text on its object the language's font and style, over whatever the template says. A text that names no
/// font has the language's without this.
/// </summary>
public sealed class UILocalizeFont : Component
{
    private static readonly HashSet<UILocalizeFont> _instances = [];

    [Bound] private bool _UseLocalizeFont = true;
    [Bound] private bool _UseLocalizeFontStyle = true;

    public static void ResetLanguage()
    {
        foreach (var each in _instances)
            each.Setup();
    }

    public void Setup()
    {
        if (!_UseLocalizeFont || SceneObject.Get<Label>() is not { } label) return;
        label.Font = UIManager._LocalizeFont;
        if (_UseLocalizeFontStyle) label.Bold = UIManager._LocalizeFontStype == FontStyle.Bold;
    }

    protected override void OnStart()
    {
        Setup();
        _instances.Add(this);
    }

    protected override void OnDestroy() => _instances.Remove(this);
}
