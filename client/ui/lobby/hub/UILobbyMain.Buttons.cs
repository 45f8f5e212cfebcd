/*
 * Connects the hub's buttons to the panels they open, and opens and closes the player menu.
 * AddBtnListener does all the wiring and should run once per panel, since every run adds the
 * handlers again. Lead gives one action to several buttons, so that a menu entry and its shortcut
 * can't drift apart. The menu itself is just _btnMenu being switched on and off.
 */
namespace LanternDrift.Client;

// Where the hub's buttons lead.
public sealed partial class UILobbyMain
{
    /// <summary>
    /// Opens the same announcement panel as _btnBullettin, but at index 1 instead of 0.
    /// </summary>
    [Bound] private Button _btnEvent = null!;
    [Bound] private Button _btnProfile1 = null!;
    [Bound] private Button _btnProfile2 = null!;
    [Bound] private Button _buttonBuilding = null!;
    [Bound] private LobbyMenuButton _shortcutExplore = null!;
    [Bound] private LobbyMenuButton _shortcutCharacter = null!;
    [Bound] private LobbyMenuButton _shortcutTask = null!;
    [Bound] private LobbyMenuButton _shortcutTeam = null!;
    [Bound] private LobbyMenuButton _shortcutRecruit = null!;

    /// <summary>Whatever its name says, it leads to the world map.</summary>
    [Bound] private LobbyMenuButton _shortcutWeapon = null!;

    /// <summary>The whole player menu: a click beside its panel closes it.</summary>
    [Bound] private Button _btnMenu = null!;
    [Bound] private Button _btnMenuClose = null!;
    [Bound] private Button _btnChangeName = null!;
    [Bound] private Button _btnCopy = null!;
    [Bound] private ScrollView _scrollViewMenu = null!;
    [Bound] private LobbyMenuButton _btnActor = null!;
    [Bound] private LobbyMenuButton _btnTeam = null!;
    [Bound] private LobbyMenuButton _btnRecruit = null!;
    [Bound] private LobbyMenuButton _btnBullettin = null!;

    // Each stands in the menu and once more outside it.
    [Bound] private LobbyMenuButton[] _btnWeapon = [];
    [Bound] private LobbyMenuButton[] _btnItem = [];
    [Bound] private LobbyMenuButton[] _btnRank = [];
    [Bound] private LobbyMenuButton[] _btnOption = [];

    // These lead nowhere, so the template leaves them out.
    [Bound] private LobbyMenuButton? _btnShop;
    [Bound] private LobbyMenuButton? _btMail;
    [Bound] private Button? _btnChannel;

    /// <summary>
    /// Thanks to params, it takes either single buttons or one of the bound arrays. An empty array
    /// adds no handler and raises no error.
    /// </summary>
    private static void Lead(Action onClick, params LobbyMenuButton[] buttons)
    {
        foreach (var button in buttons)
            button.AddOnClickListener(onClick);
    }

    /// <summary>
    /// The bound fields must be filled before this runs, as only the three nullable buttons may be
    /// missing.
    /// </summary>
    private void AddBtnListener()
    {
        _btnProfile1.Clicked += OpenMenuAtTop;
        _btnProfile2.Clicked += OpenMenu;
        // _btnMenu is both the menu's root and a button, so the object that OpenMenu switches on
        // also takes the click that closes it.
        _btnMenu.Clicked += CloseMenu;
        _btnMenuClose.Clicked += CloseMenu;
        _btnChangeName.Clicked += OnChangePlayerName;
        _btnCopy.Clicked += CopyId;

        Lead(static () => UISection.OpenBlock(UISection._StoryBlockID), _shortcutExplore);
        Lead(static () => UIWorld.Open(), _shortcutWeapon);
        Lead(static () => UITask.Open(eTaskType.eTaskType_NewDaily), _shortcutTask);
        // The shortcut and the menu entry both open the team panel at the lowest team id.
        Lead(static () => UITeamActor.Open(GlobalDefine.TeamIdMin), _shortcutTeam, _btnTeam);
        Lead(static () => UIRank.Open(), _btnRank);
        Lead(static () => UIAnnouncement.Open(force: true, startIndex: 0), _btnBullettin);
        Lead(UIActorList.Open, _shortcutCharacter, _btnActor);
        Lead(UIGacha.Open, _shortcutRecruit, _btnRecruit);
        Lead(static () => UIWeaponList.Open(), _btnWeapon);
        Lead(UIItemList.Open, _btnItem);
        Lead(UIOptions.Open, _btnOption);
        _btnEvent.Clicked += static () => UIAnnouncement.Open(force: true, startIndex: 1);
        _buttonBuilding.Clicked += UIAntShop.Open;

        // The null-conditional operator skips the subscription when the template has no such
        // button. Where there is one, a click only writes a log line.
        _btnShop?.AddOnClickListener(static () => Log.Info(nameof(_btnShop)));
        _btMail?.AddOnClickListener(static () => Log.Info(nameof(_btMail)));
        _btnChannel?.Clicked += static () => Log.Info(nameof(_btnChannel));
    }

    /// <summary>
    /// Used by the first profile button only. The second one calls OpenMenu directly, which leaves
    /// the scroll position as it was.
    /// </summary>
    private void OpenMenuAtTop()
    {
        OpenMenu();
        _scrollViewMenu.VerticalPosition = 1;
    }

    private void OpenMenu() => _btnMenu.SetActive(true);

    private void CloseMenu() => _btnMenu.SetActive(false);
}
