using LanternDrift.Engine.Drawing;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>
/// A screen, dialog or overlay on the canvas. While it is registered, its methods marked <see cref="RegistProtoEvent"/>
/// and <see cref="RegistUIMsgAttribute"/> receive their messages.
/// </summary>
public abstract partial class UIPanelBase : Component, IProtoPanel
{
    private const int OrdersPerLayer = 10;

    private static readonly List<UIPanelBase> _panels = [];
    private static readonly GuideDataEX[] _guideGroupEXDatas = [new(eUIType.UISection, 21), new(eUIType.UIWorld, 22)];
    private static readonly Dictionary<string, eUIType> _UITypesEnum = Enum.GetValues<eUIType>().ToDictionary(type => $"{type}");

    [Bound] private bool _isFullScreen;

    /// <summary>The registered panels, newest last.</summary>
    public static IReadOnlyList<UIPanelBase> _Panels => _panels;

    /// <summary>Tutorial groups that wait to be played in place of a screen's own.</summary>
    public static List<int> _GuideGroupEX { get; } = [];

    /// <summary>The layer: 0 screens and dialogs, 1 toasts and tutorial, 2 loading, 3 the screen lock, 4 the console.</summary>
    public virtual int _SortPriority => 0;

    /// <summary>Whether the panel stays when it is asked to close, and when all others close.</summary>
    public virtual bool _DontDestroy => false;

    public bool IsFullScreen => _isFullScreen;

    public bool IsBeingDestoryed { get; set; }

    public WidgetGroup RootCanvasGroup
    {
        get => field ??= SceneObject.GetOrAdd<WidgetGroup>();
        set;
    }

    /// <summary>Whether this is the highest panel of layer 0.</summary>
    public bool _OnTop
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            OnTopEvent(value);
            if (!UIGuide.Follow(this) && value) OnOpenGuide();
        }
    }

    /// <summary>Whether nothing lies over it that has to go before its tutorial can go on.</summary>
    internal virtual bool ShowsGuide => _OnTop;

    /// <summary>Runs for every open, also when the panel was open already.</summary>
    public virtual void Init(object?[] args) { }

    public virtual void OnTopEvent(bool onTop) { }

    public virtual void OnOpenGuide()
    {
        var group = DueGuideGroup();
        _GuideGroupEX.Remove(group);
        UIGuide.OpenGuide(this, group);
    }

    public eUIType GetUIType() => _UITypesEnum.GetValueOrDefault(GetType().Name);

    /// <summary>The screen below gains the top at once; this one goes at the end of the frame.</summary>
    public void Close()
    {
        if (_DontDestroy && _panels.Contains(this)) return;
        IsBeingDestoryed = true;
        UIManager.UpdateOnTop();
        foreach (var child in SceneObject.Children.ToArray())
            child.Get<UIPopup>()?.Outlive(SceneObject);

        SceneObject.Destroy();
    }

    public void Show()
    {
        RootCanvasGroup.Alpha = 1;
        RootCanvasGroup.BlocksPointer = true;
    }

    /// <summary>Unseen and untouchable, but still running, registered and perhaps on top.</summary>
    public void Hide()
    {
        RootCanvasGroup.Alpha = 0;
        RootCanvasGroup.BlocksPointer = false;
    }

    /// <summary>To the top of its layer.</summary>
    public void BringToFront()
    {
        var below = PanelsAround().LastOrDefault(other => other != this && other._SortPriority <= _SortPriority);
        if (below is null) BringToBack();
        else SceneObject.SiblingIndex = below.Place < Place ? below.Place + 1 : below.Place;
    }

    /// <summary>To the bottom of its layer.</summary>
    public void BringToBack() =>
        SceneObject.SiblingIndex = PanelsAround().First(other => other._SortPriority >= _SortPriority).Place;

    /// <summary>Registers the panel or takes that back. A panel that the manager opens needn't call this.</summary>
    public void SetupPanelBase(bool register)
    {
        RegistAtlas(register);
        if (register)
        {
            _panels.Add(this);
            ProtoEventManager.RegistEventObject(this);
            UIManager.UIMsgReg(this);
            if (_SortPriority > 1 && SceneObject.Get<Canvas>() is null)
                SceneObject.Add<Canvas>().Order = _SortPriority * OrdersPerLayer;
            UpdateFXs();
        }
        else
        {
            _panels.Remove(this);
            UIGuide.CloseWith(this);
            ProtoEventManager.UnregistEventObject(this);
            UIManager.UIMsgUnreg(this);
        }

        UIManager.TryFullScreenMode(this);
    }

    /// <summary>Sorts the meshes and particles inside the panel with its canvas.</summary>
    public void UpdateFXs()
    {
        if (SceneObject.GetInParents<Canvas>() is not { } canvas) return;
        foreach (var drawable in SceneObject.GetAllInChildren<Drawable>(includeInactive: true))
            drawable.SortingOrder = canvas.Order ?? 0;
    }

    /// <summary>
    /// Runs after every login, when all stores have been filled anew. Whatever was under way when the connection broke may
    /// have gone through, so a screen draws what they hold now.
    /// </summary>
    protected virtual void OnLoggedInAgain() { }

    [RegistProtoEvent(eMsgID.eMsg_ClientReady_SC)]
    protected void ReceiveClientReady(ClientReady_SC reply) => OnLoggedInAgain();

    /// <summary>The tutorial group that waits for this screen, or else its own.</summary>
    protected int DueGuideGroup()
    {
        var type = GetUIType();
        var extra = Array.Find(_guideGroupEXDatas, row => row.type == type && _GuideGroupEX.Contains(row.guideGroup));
        return extra?.guideGroup ?? (int)type;
    }

    private int Place => SceneObject.SiblingIndex;

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _panels.Clear();
        _GuideGroupEX.Clear();
        _atlasDataMap.Clear();
        _lateAtlasEvent.Clear();
    }

    private IEnumerable<UIPanelBase> PanelsAround() =>
        (SceneObject.Parent?.Children ?? [SceneObject]).Select(static each => each.Get<UIPanelBase>()).OfType<UIPanelBase>();

    private sealed record GuideDataEX(eUIType type, int guideGroup);
}
