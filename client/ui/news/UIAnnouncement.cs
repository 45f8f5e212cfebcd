using System.Globalization;

namespace LanternDrift.Client;

/// <summary>The news: a few pages, one at a time. Any click turns the page, and after the last one closes the screen.</summary>
public sealed class UIAnnouncement : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIAnnouncement/UIAnnouncement" + Template.Extension;

    /// <summary>The preference that holds when the pages were last gone through to the end, in local time.</summary>
    private const string OpenTimeKey = "UIAnnouncementOpenTime";

    private const string OpenTimeFormat = "yyyy-MM-dd HH:mm:ss";

    private static int _startIndex;

    [Bound] private Button _buttonBGNext = null!;
    [Bound] private Button _buttonNext = null!;
    [Bound] private Label _textNext = null!;
    [Bound] private Button _btnBackKey = null!;
    [Bound] private SceneObject _root = null!;

    /// <summary>The hidden originals of the pages.</summary>
    [Bound] private SceneObject?[] _items = [];

    private int _index;

    private static DateTime LocalNow => Time.Clock.GetLocalNow().DateTime;

    /// <param name="force">Opens it even when the player has read it to the end today.</param>
    public static void Open(bool force, int startIndex)
    {
        if (!force && WasReadToday()) return;

        _startIndex = startIndex;
        UIManager.OpenUIPanel<UIAnnouncement>(Address);
    }

    /// <summary>The pages count as unread again.</summary>
    public static void ForgetReading() => Preferences.Remove(OpenTimeKey);

    public void UpdateItem()
    {
        if (_index >= _items.Length) return;

        _root.DestroyAllChildren();
        _items[_index]?.Copy(_root).Active = true;

        var isLast = _index == _items.Length - 1;
        _textNext.Text = UITools.GetLocalizeText(isLast ? "button_all_close" : "button_all_next");
    }

    public void ToNext()
    {
        _index++;
        if (_index < _items.Length)
        {
            UpdateItem();
            return;
        }

        Preferences.Set(OpenTimeKey, LocalNow.ToString(OpenTimeFormat, CultureInfo.InvariantCulture));
        Close();
    }

    protected override void OnStart()
    {
        _buttonBGNext.Clicked += ToNext;
        _buttonNext.Clicked += ToNext;
        _btnBackKey.Clicked += Close;
        if (_startIndex >= 0 && _startIndex < _items.Length) _index = _startIndex;
        UpdateItem();
    }

    /// <summary>The year doesn't count: who has been away for exactly one year finds the news a day later.</summary>
    private static bool WasReadToday()
    {
        var stored = Preferences.GetString(OpenTimeKey);
        return DateTime.TryParseExact(stored, OpenTimeFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var read)
            && (read.Month, read.Day) == (LocalNow.Month, LocalNow.Day);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetStart() => _startIndex = 0;
}
