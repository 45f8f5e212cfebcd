using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>Plays one group of the dialogue table, row by row, over whatever is on the screen.</summary>
public sealed partial class UIDialogue : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIDialogue/UIDialogue" + Template.Extension;

    private static readonly List<DialogueLog> _logs = [];
    private static readonly Dictionary<int, CDatasetDialogueData> _rows = [];
    private static UIDialogue? _instance;
    private static Action<int>? _fastOnDialogueClose;
    private static Action<int>? _onDialogueClose;

    [Bound] private WidgetGroup _viewRoot = null!;

    private string _playerName = "";

    /// <summary>Whether the close callbacks have yet to hear of the group that this panel plays.</summary>
    private bool _owesCloseEvent = true;

    public static int CurrentGroupIndex { get; private set; }

    public static int CurrentOrder { get; private set; }

    /// <summary>The present row's text, in the player's language.</summary>
    public static string CurrentDialogue { get; private set; } = "";

    public static CDatasetDialogueData CurrentDialogueData { get; private set; }

    public static CDatasetDialogueData PreDialogueData { get; private set; }

    public static IReadOnlyList<DialogueLog> CurDialogueLogs => _logs;

    /// <summary>The rows of the present group, by their order.</summary>
    public static IReadOnlyDictionary<int, CDatasetDialogueData> DialogueGroupData => _rows;

    public static bool IsDebugMode { get; private set; } = true;

    /// <summary>Otherwise the player goes by the text of <see cref="DefaultPlayerNameKey"/>.</summary>
    [Bound] public bool UsePlayerName { get; set; }

    [Bound] public string DefaultPlayerNameKey { get; set; } = "player_01";

    private static UIDialogue? Live => _instance is { IsBeingDestoryed: false } ? _instance : null;

    /// <summary>Plays the group, in place of one that is playing.</summary>
    /// <param name="onDialogueClose">Gets the group exactly once, however the dialogue ends, and not within this call.</param>
    /// <returns>False for a group below 1: nothing happens then.</returns>
    public static bool OpenDialogue(int groupIndex, bool isDebugMode, Action<int>? onDialogueClose)
    {
        if (groupIndex < 1) return false;
        if (CurrentGroupIndex > 0) _instance?.ReportClose();

        _fastOnDialogueClose = TakeWaitingCallback() + onDialogueClose;
        CurrentGroupIndex = groupIndex;
        IsDebugMode = isDebugMode;
        Analytics.Story(groupIndex);

        if (Live is { } panel) panel.Reset();
        else if (!UIManager.IsOpening<UIDialogue>()) UIManager.OpenUIPanel<UIDialogue>(Address, onDropped: TellCallbacks);
        return true;
    }

    /// <summary>False when no dialogue plays.</summary>
    public static bool CloseDialogue()
    {
        if (Live is not { } panel) return false;

        panel.Close();
        return true;
    }

    public static void RegisterOnDialogueCloseEvent(Action<int> callback) => _onDialogueClose += callback;

    public static void UnregisterOnDialogCloseEvent(Action<int> callback) => _onDialogueClose -= callback;

    public static void InvokeOnDialogueCloseEvent()
    {
        // Taken first: a callback may open the next dialogue.
        var group = CurrentGroupIndex;
        var callbacks = _fastOnDialogueClose + _onDialogueClose;
        _fastOnDialogueClose = null;
        callbacks?.Invoke(group);
    }

    /// <summary>Plays the present group from its beginning.</summary>
    public void Reset()
    {
        _owesCloseEvent = true;
        _playerName = FindPlayerName();
        _viewRoot.Show();
        ResetMenu();
        ResetLines();
        ResetStaging();
        ResetMoves();
        LoadGroup();
        NextDialogue();
    }

    protected override void OnCreate()
    {
        if (Live is not null)
        {
            IsBeingDestoryed = true;
            SceneObject.Active = false;
            SceneObject.Destroy();
            return;
        }

        _instance = this;
        _btnNext.Clicked += OnClickNext;
        _btnNextCemter.Clicked += OnClickNext;
        BindMenu();
        BindDebugMenu();
        BehaviourStateEvent.RegisterGlobalStateEvent(GlobalEnum.eStateEventType.Exit, OnStateExit);
    }

    protected override void OnStart() => Reset();

    protected override void OnUpdate()
    {
        if (IsBeingDestoryed) return;

        StopAwaitingLostMove();
        UpdateAutoPlay();
    }

    protected override void OnDestroy()
    {
        BehaviourStateEvent.UnregisterGlobalStateEvent(GlobalEnum.eStateEventType.Exit, OnStateExit);
        if (_instance != this) return;

        IsBeingDestoryed = true;
        if (!Application.IsQuitting) ReportClose();
        ReturnToGameMusic();
        _rows.Clear();
        _logs.Clear();
        _instance = null;
    }

    /// <summary>
    /// A group that was replaced before it could play may have a caller who waits; that one hears with the next.
    /// </summary>
    private static Action<int>? TakeWaitingCallback()
    {
        if (_fastOnDialogueClose is not { } waiting) return null;

        var group = CurrentGroupIndex;
        return _ => waiting(group);
    }

    private static void TellCallbacks() => Log.Guarded(InvokeOnDialogueCloseEvent);

    private static void LoadGroup()
    {
        CurrentOrder = 0;
        CurrentDialogueData = default;
        _rows.Clear();
        _logs.Clear();
        GameDataManager.LoopTable<CDatasetDialogueData>(row =>
        {
            if (row.Group == CurrentGroupIndex && row.Order >= 1 && !_rows.TryAdd(row.Order, row))
                Log.Error($"[UIDialogue] Group [{row.Group}] 有重複的 Order [{row.Order}]");
            return false;
        });
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetStory()
    {
        _fastOnDialogueClose = null;
        _onDialogueClose = null;
        CurrentGroupIndex = 0;
        CurrentOrder = 0;
        CurrentDialogue = "";
        CurrentDialogueData = default;
        PreDialogueData = default;
        IsDebugMode = true;
    }

    private void ReportClose()
    {
        if (!_owesCloseEvent) return;

        _owesCloseEvent = false;
        TellCallbacks();
    }

    private string FindPlayerName()
    {
        if (!UsePlayerName) return UITools.GetLocalizeText(DefaultPlayerNameKey);

        var name = LogicPlayer.Instance.PlayerInfo?.Name;
        return Markup.Literal(string.IsNullOrEmpty(name) ? "Player" + MainSystem._ServerConfig?.GetKorrId() : name);
    }
}
