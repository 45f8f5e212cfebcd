namespace LanternDrift.Client;

/// <summary>
/// Owns the canvas and the panels on it: opens and closes them, knows the top screen, and carries their messages.
/// </summary>
[MonoSingleton(1)]
public sealed partial class UIManager : Component
{
    private static UIManager? _instance;
    private static Action? _onStartEvent;

    private readonly List<Opening> _openingPanel = [];
    private readonly UIMsgDispatcher _uiMsgDispatcher = new();

    /// <summary>
    /// Opens the panel of that class, or gives the one that is open its new arguments. A new one arrives in a later
    /// frame, and not before the canvas.
    /// </summary>
    /// <param name="onDropped">Runs in the callback's place when the template fails to load or the open is cancelled.</param>
    public static void OpenUIPanel<T>(
        string address, Action<T>? callback = null, Action? onDropped = null, params object?[]? args)
        where T : UIPanelBase
    {
        if (GetCanvas() is not { } canvas)
        {
            _onStartEvent += () => OpenUIPanel(address, callback, onDropped, args);
        }
        else if (GetUIPanel<T>() is { IsBeingDestoryed: false } live)
        {
            Introduce(live);
        }
        else
        {
            var manager = _instance!;
            var opening = new Opening(typeof(T), onDropped);
            manager._openingPanel.Add(opening);
            LoadFileManager.LoadAndInstantiate<T>(address, canvas.SceneObject).Completed +=
                panel => manager.Receive(opening, panel, Introduce);
        }

        void Introduce(T panel)
        {
            if (args is not null) panel.Init(args);
            callback?.Invoke(panel);
        }
    }

    /// <summary>
    /// For what tells of a reply. Until it is there, no button takes a click: the news of another reply would take its place.
    /// </summary>
    public static void OpenUIPanelHeld<T>(string address, Action<T> callback) where T : UIPanelBase
    {
        var hold = $"Open{typeof(T).Name}";
        UIScreenBlock.TryLock(hold);
        OpenUIPanel<T>(address, panel =>
        {
            UIScreenBlock.TryUnlock(hold);
            callback(panel);
        }, onDropped: () => UIScreenBlock.TryUnlock(hold));
    }

    /// <summary>Opens whatever panel the template carries. Every call makes a new one.</summary>
    public static void OpenUIPanel(string address) => OpenUIPanel<UIPanelBase>(address);

    /// <summary>The newest panel of exactly that class. One that is closing counts until the end of the frame.</summary>
    public static T? GetUIPanel<T>() where T : UIPanelBase => (T?)Newest(typeof(T));

    public static bool IsOpen<T>() where T : UIPanelBase => GetUIPanel<T>().IsActive();

    public static bool IsOpening<T>() where T : UIPanelBase =>
        _instance is not null && _instance._openingPanel.Exists(static opening => opening.Type == typeof(T));

    public static bool IsOpeningAny() => _instance?._openingPanel.Count > 0;

    public static bool CloseUIPanel<T>() where T : UIPanelBase => CloseUIPanel(typeof(T));

    /// <summary>False when no such panel is there; one that is still loading is then cancelled.</summary>
    public static bool CloseUIPanel(Type type)
    {
        if (Newest(type) is { } panel)
        {
            panel.Close();
            return true;
        }

        if (_instance?._openingPanel.FindLast(opening => opening.Type == type) is { } newest) _instance.Drop(newest);
        return false;
    }

    /// <summary>
    /// Closes every panel that can be closed and cancels those that are loading. Nobody is told who is on top now.
    /// </summary>
    public static void CloseUIPanelAll(IReadOnlySet<Type>? keep = null) =>
        CloseAllBut(panel => keep?.Contains(panel.GetType()) == true);

    public static void CloseUIPanelLobby() => CloseAllBut(static panel => panel.GetUIType() == GlobalEnum.eUIType.UILobbyMain);

    public static UIPanelBase? GetTopPanel() => _instance?.Screens().FirstOrDefault(static panel => panel._OnTop);

    public static void UIMsgReg(object receiver) => _instance?._uiMsgDispatcher.Register(receiver);

    public static void UIMsgUnreg(object receiver) => _instance?._uiMsgDispatcher.Unregister(receiver);

    /// <summary>Every handler has run when this returns.</summary>
    public static void SendUIMsg(UIMsgId id, EventParamBase para) => _instance?._uiMsgDispatcher.Fire(id, para);

    public static void TryFullScreenMode(UIPanelBase panel)
    {
        if (panel.IsFullScreen) TryFullScreenMode();
    }

    public static void TryFullScreenMode() => SetFullScreenMode(GetFullScreenCount() != 0);

    public static int GetFullScreenCount() =>
        _instance is null ? 0 : UIPanelBase._Panels.Count(static panel => panel.IsFullScreen && panel.IsActive());

    public static void SetFullScreenMode(bool on)
    {
        if (_instance is not null) Log.Info($"FullScreenMode: {on}");
    }

    /// <summary>
    /// Tells the highest screen that is shown and not closing that it is on top, and the others that they aren't.
    /// </summary>
    internal static void UpdateOnTop()
    {
        if (_instance is not { } manager) return;

        // A panel may open and close others when it is told, so the top is looked up afresh each time.
        foreach (var panel in manager.Screens().ToArray())
        {
            if (panel != manager.HighestScreen()) panel._OnTop = false;
        }

        manager.HighestScreen()?._OnTop = true;
    }

    protected override void OnCreate() => _instance = this;

    protected override void OnDestroy()
    {
        if (_instance == this) _instance = null;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _onStartEvent = null;

    private static UIPanelBase? Newest(Type type)
    {
        if (_instance is null) return null;

        var panels = UIPanelBase._Panels;
        for (var i = panels.Count - 1; i >= 0; i--)
        {
            if (panels[i].GetType() == type) return panels[i];
        }

        return null;
    }

    private static void CloseAllBut(Func<UIPanelBase, bool> stays)
    {
        if (_instance is null) return;
        foreach (var opening in _instance._openingPanel.ToArray())
            _instance.Drop(opening);

        foreach (var panel in UIPanelBase._Panels.Reverse().Where(panel => !panel._DontDestroy && !stays(panel)))
        {
            panel.IsBeingDestoryed = true;
            panel.SceneObject.Destroy();
        }
    }

    /// <summary>The panels of layer 0, from the bottom up.</summary>
    private IEnumerable<UIPanelBase> Screens() => (_canvas?.SceneObject.Children ?? [])
        .Select(static child => child.Get<UIPanelBase>()).OfType<UIPanelBase>().Where(static panel => panel._SortPriority == 0);

    private UIPanelBase? HighestScreen() => Screens().LastOrDefault(static panel => panel.IsActive() && !panel.IsBeingDestoryed);

    private void Drop(Opening opening)
    {
        if (_openingPanel.Remove(opening) && opening.OnDropped is { } onDropped) Log.Guarded(onDropped);
    }

    private void Receive<T>(Opening opening, T? panel, Action<T> introduce) where T : UIPanelBase
    {
        if (panel is null)
        {
            Drop(opening);
        }
        else if (!_openingPanel.Remove(opening))
        {
            // At once: a panel that nobody wants any more must neither start nor be seen for a frame.
            panel.SceneObject.DestroyNow();
        }
        else
        {
            panel.SceneObject.GetOrAdd<UIPanelSetup>();
            panel.BringToFront();
            introduce(panel);
            TaskUIRecord.OpenUI(panel.GetType());
            UpdateOnTop();
            if (panel.IsFullScreen) BeginArrival(panel);
        }
    }

    /// <summary>One load in flight. It has an identity, so that a cancelled one never serves a later open of its class.</summary>
    private sealed class Opening(Type type, Action? onDropped)
    {
        public Type Type => type;

        public Action? OnDropped => onDropped;
    }
}
