using LanternDrift.Client.Sdk;
using static LanternDrift.Client.ClientOptions;

namespace LanternDrift.Client;

/// <summary>The settings. Each takes effect at once, and all are stored when the panel goes.</summary>
public sealed class UIOptions : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIOptions/UIOptions" + Template.Extension;

    private const int VersionRow = 1;

    private static readonly string[] _languageItems = ["English", "简体中文", "繁體中文"];
    private static readonly int[] _languageDropdownIDs = [English, ChineseSimplified, ChineseTraditional];

    [Bound] private Button _exit = null!;
    [Bound] private Label _versionText = null!;
    [Bound] private Toggle[] _performanceToggles = [];
    [Bound] private Toggle[] _antialiasToggle = [];
    [Bound] private Toggle[] _vibrationToggle = [];
    [Bound] private Toggle[] _musicToggle = [];
    [Bound] private Toggle[] _soundToggle = [];
    [Bound] private Dropdown _languageDropdown = null!;
    [Bound] private Toggle[] _joystick = [];
    [Bound] private Button _privacyBtn = null!;

    private Task<bool>? _browser;

    private static string _privacyURL => Settings.Get("privacy.address").TrimEnd('/') + "/privacy_policy";

    private static ClientOptions Options => Instance;

    public static void Open() => UIManager.OpenUIPanel<UIOptions>(Address);

    protected override void OnStart()
    {
        _exit.Clicked += Close;
        _privacyBtn.Clicked += () => _browser = Desktop.OpenWebPage(_privacyURL);

        ShowVersion();
        SetUpToggles();
        SetUpLanguage();
        Analytics.SetupPassed();
    }

    protected override void OnUpdate()
    {
        if (_browser is not { IsCompleted: true } browser) return;

        _browser = null;
        if (!browser.Result) UITip.ShowTip("label_settings_no_browser");
    }

    protected override void OnDestroy() => Options.Write();

    /// <summary>The toggles of a group stand for the choices 0, 1 and so on.</summary>
    private static void SetUpGroup(Toggle[] toggles, int chosen, Action<int> choose, bool appliesAtOnce = true)
    {
        foreach (var (choice, toggle) in toggles.Index())
        {
            toggle.SetSilently(choice == chosen);
            toggle.Changed += on =>
            {
                if (!on) return;

                choose(choice);
                if (appliesAtOnce) Options.UpdateData();
            };
        }
    }

    /// <summary>The first toggle is full volume, the second silence.</summary>
    private static void SetUpVolume(Toggle[] toggles, float volume, Action<float> choose) =>
        SetUpGroup(toggles, volume > 0 ? 0 : 1, choice => choose(1 - choice));

    private static void ChooseGraphics(int choice)
    {
        var level = MainSystem.eURP_LV.eHigh + choice;
        Analytics.SetupGraphic((int)level);
        Options._URP_LV = level;
    }

    private static void RestartIn(int language)
    {
        Options._Language = language;
        LogicLogin.Instance.GoToSceneLogin();
    }

    private void ShowVersion()
    {
        var tables = GameDataManager.GetData<CDatasetVersionData>(VersionRow) is { } row ? $".{row.IntVersion}" : "";
        _versionText.Text = $"Version:{VersionManager.VersionText}{tables}";
    }

    private void SetUpToggles()
    {
        SetUpGroup(_performanceToggles, Options._URP_LV - MainSystem.eURP_LV.eHigh, ChooseGraphics);
        SetUpGroup(_antialiasToggle, (int)Options._Antialias, static choice => Options._Antialias = (eAntialias)choice);
        SetUpGroup(_vibrationToggle, (int)Options._Vibration, static choice => Options._Vibration = (eVibration)choice);
        SetUpVolume(_musicToggle, Options._MusicVolume, static volume => Options._MusicVolume = volume);
        SetUpVolume(_soundToggle, Options._SoundVolume, static volume => Options._SoundVolume = volume);

        // A battle's stick reads this when it starts.
        SetUpGroup(
            _joystick, (int)Options._Joystick, static choice => Options._Joystick = (eJoystick)choice, appliesAtOnce: false);
    }

    /// <summary>The list works, but its row is hidden: only a developer can switch it on, in the hierarchy.</summary>
    private void SetUpLanguage()
    {
        _languageDropdown.SetEntries(_languageItems);
        _languageDropdown.Changed += AskToRestart;
        _languageDropdown.SceneObject.Parent!.Active = false;
        ShowCurrentLanguage();
    }

    private void ShowCurrentLanguage() =>
        _languageDropdown.SetSilently(Math.Max(0, Array.IndexOf(_languageDropdownIDs, Options._Language)));

    private void AskToRestart(int entry) =>
        UIConfirm.Open(
            () => RestartIn(_languageDropdownIDs[entry]), ShowCurrentLanguage, "Restart Game ?", onBackKey: ShowCurrentLanguage);
}
