using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>
/// Plays one group of the guidance table over a screen: a message, and a tap zone on the control that it speaks of.
/// </summary>
public sealed partial class UIGuide : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIGuide/UIGuide" + Template.Extension;

    private const int AnyGroup = 0;

    private static Dictionary<int, int>? _guideStartIDs;
    private static OpenGuideData? _openGuideData;

    private UIPanelBase? _targePanel;
    private Action? _onFinish;
    private int _group;
    private double _inSightFrom;

    public static UIGuide? Instance { get; private set; }

    public override int _SortPriority => 1;

    /// <summary>Asks for the tutorial, in place of any other that plays or loads.</summary>
    /// <param name="onFinish">For an accepted request it runs exactly once, however that ends, and not within this call.</param>
    /// <returns>False for group 0, in a test battle, and for a finished group unless it is forced.</returns>
    public static bool OpenGuide(UIPanelBase? target, int group, Action? onFinish = null, bool forceOpen = false)
    {
        if (group == 0 || ShootGameMain.Instance is { IsTest: true }) return false;
        if (!forceOpen && LogicPlayer.Instance.CheckGuide(group)) return false;

        // The callback of a dropped request may make a request of its own.
        do CloseGuide(AnyGroup);
        while (_openGuideData is not null);

        Analytics.Tutorial(group);
        var request = new OpenGuideData(target, group, onFinish);
        _openGuideData = request;
        UIManager.OpenUIPanel<UIGuide>(Address, Arrive, onDropped: () => Drop(request));
        return true;
    }

    /// <summary>Ends the tutorial of this group, whether it plays or still loads. It stays unfinished.</summary>
    /// <param name="group">0 is any.</param>
    public static void CloseGuide(int group)
    {
        if (Instance is { IsBeingDestoryed: false } live)
        {
            if (group == AnyGroup || live._data is not { } step || step.Group == group) live.Close();
        }
        else if (_openGuideData is { } request)
        {
            if (group == AnyGroup || request.Group == group) Drop(request);
        }
    }

    /// <summary>
    /// For a screen that something has come to lie over, or that is free again. Its tutorial goes with it, so that it neither
    /// dims nor takes the clicks of what lies there, and comes back at the same step.
    /// </summary>
    /// <returns>Whether the screen has one.</returns>
    internal static bool Follow(UIPanelBase screen)
    {
        if (_openGuideData is { } request && request.Target == screen) return true;
        if (Instance is not { IsBeingDestoryed: false } live || live._targePanel != screen) return false;

        live.SetActive(screen.ShowsGuide);
        return true;
    }

    /// <summary>For a screen that goes. Its tutorial may be out of sight already, and would wait for ever.</summary>
    internal static void CloseWith(UIPanelBase screen)
    {
        if (Instance is { IsBeingDestoryed: false } live && live._targePanel == screen) live.Close();
    }

    /// <summary>The step that a group begins with: its first row in the table. 0 when it has none.</summary>
    public static int GetGuideID(int group)
    {
        if (group < 1) return 0;

        _guideStartIDs ??= FindFirstSteps();
        return _guideStartIDs.GetValueOrDefault(group);
    }

    public void Setup(UIPanelBase? target, int group, Action? onFinish)
    {
        _onFinish = onFinish;
        if (target.IsNull())
        {
            Close();
            return;
        }

        _targePanel = target;
        _guideItems = target.SceneObject.GetAllInChildren<UIGuideItem>(includeInactive: true);
        _group = group;
        _data = GameDataManager.GetData<CDatasetGuidanceData>(GetGuideID(group));
        UpdateData();
        Instance = this;
    }

    protected override void OnCreate()
    {
        _buttonBG.Clicked += OnBackground;
        _buttonEmptyArea.Clicked += ToNext;
    }

    protected override void OnEnable() => _inSightFrom = Time.Now;

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
        UIScreenBlock.TryUnlock(TemplateLock);
        if (!Application.IsQuitting) _onFinish?.Invoke();
    }

    private static void Arrive(UIGuide panel)
    {
        if (_openGuideData is not { } request)
        {
            panel.Close();
            return;
        }

        _openGuideData = null;
        panel.Setup(request.Target, request.Group, request.OnFinish);
        if (request.Target is { ShowsGuide: false }) panel.SetActive(false);
    }

    private static void Drop(OpenGuideData request)
    {
        if (!ReferenceEquals(_openGuideData, request)) return;

        _openGuideData = null;
        Log.Guarded(request.OnFinish);
    }

    private static Dictionary<int, int> FindFirstSteps()
    {
        Dictionary<int, int> firstSteps = [];
        GameDataManager.LoopTable<CDatasetGuidanceData>(step =>
        {
            firstSteps.TryAdd(step.Group, step.ID);
            return false;
        });
        return firstSteps;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetRequests()
    {
        _guideStartIDs = null;
        _openGuideData = null;
    }

    private sealed record OpenGuideData(UIPanelBase? Target, int Group, Action? OnFinish);
}
