namespace LanternDrift.Client;

// Showing a step, keeping its tap zone on the control, and going on.
public sealed partial class UIGuide
{
    private const string TemplateLock = "UIGuide_UIPrefab";

    /// <summary>
    /// Between the zone and a message at its side. Above and below, the message's own padding keeps them apart.
    /// </summary>
    private const float SideGap = 40;

    /// <summary>So long, clicks still belong to what was there before, such as the last page of a story.</summary>
    private const float SecondsToNotice = 0.5f;

    [Bound] private Button _buttonBG = null!;
    [Bound] private Button _buttonEmptyArea = null!;
    [Bound] private SceneObject _light = null!;
    [Bound] private Box _msgRoot = null!;
    [Bound] private Image _actorIcon = null!;
    [Bound] private Label _msgText = null!;
    [Bound] private SceneObject _uiPrefabRoot = null!;

    /// <summary>The arrow that promises that a click anywhere goes on.</summary>
    [Bound] private SceneObject _goesOn = null!;

    private List<UIGuideItem> _guideItems = [];
    private UIGuideItem? _emptyAreaTarget;
    private Button? _clickButton;
    private Toggle? _clickToggle;
    private CDatasetGuidanceData? _data;
    private string _iconPath = "";
    private string _uiPrefabPath = "";

    private enum StepType { Plain, Light, TapAnywhere }

    private StepType? TypeOfStep => (StepType?)_data?.Type;

    private bool IsZoneInReach =>
        _buttonEmptyArea.IsActive() && new Rect(Vector2.Zero, Screen.Size).Contains(_buttonEmptyArea.Box.ScreenRect.Center);

    private bool AnyClickGoesOn => _data is null || TypeOfStep == StepType.TapAnywhere || !IsZoneInReach;

    /// <summary>Shows the present step.</summary>
    public void UpdateData()
    {
        if (_data is not { } step || _targePanel.IsNull())
        {
            Close();
            return;
        }

        UITools.ChangeRawImage(_actorIcon, ref _iconPath, step.NpcIcon);
        ShowTemplate(step.UIPrefab);
        ShowMessage(step.Content);
        FindControls(step);
    }

    /// <summary>Operates the control that the step names, and shows the next step or finishes the group.</summary>
    public void ToNext()
    {
        if (_data is not { } step)
        {
            Close();
            return;
        }

        if (_clickButton.IsNotNull()) _clickButton.Click();
        else if (_clickToggle.IsNotNull()) _clickToggle.IsOn = !_clickToggle.IsOn;
        ForgetControls();

        if (step.Next != 0)
        {
            _data = GameDataManager.GetData<CDatasetGuidanceData>(step.Next);
            UpdateData();
        }
        else
        {
            LogicPlayer.Instance.SetGuideFinish(_group);
            Close();
        }
    }

    /// <summary>Lays the tap zone over its control, and the message beside the zone.</summary>
    public void UpdateEmpthArea()
    {
        if (_emptyAreaTarget.IsNull() || !_buttonEmptyArea.IsActive()) return;

        var zone = OnCanvas(_emptyAreaTarget.SceneObject.GetOrAdd<Box>().ScreenRect);
        _buttonEmptyArea.Box.Size = zone.Size;
        _buttonEmptyArea.Box.AnchoredPosition = zone.Center;
        _light.Active = TypeOfStep == StepType.Light;
        _msgRoot.AnchoredPosition = PlaceBeside(zone, _msgRoot.Size);
    }

    // Late, so that the zone is where its control has moved to in this frame.
    protected override void OnLateUpdate()
    {
        if (_data is not { } step || IsBeingDestoryed) return;

        // Nobody can read it behind the loading screen.
        if (UIManager.IsOpen<UILoading>()) _inSightFrom = Time.Now;

        // Neither a screen that has gone nor a control that has gone may hold the player.
        if (_targePanel.IsNull()) Close();
        else if (_emptyAreaTarget is { } target && !IsControl(target, step.FocusObjectName)) FindControls(step);
        else UpdateEmpthArea();

        _goesOn.Active = AnyClickGoesOn;
    }

    /// <summary>From the window's pixels to units that count from the middle of the canvas.</summary>
    private static Rect OnCanvas(Rect pixels) =>
        new((pixels.Min - Screen.Size / 2) / Canvas.WindowScale, pixels.Size / Canvas.WindowScale);

    /// <summary>The middle of a message that lies on the roomier side of the zone, and within the canvas.</summary>
    private static Vector2 PlaceBeside(Rect zone, Vector2 size)
    {
        var isAsTallAsWindow = zone.Height + size.Y > Canvas.Size.Y;
        var place = isAsTallAsWindow ? PlaceAtSide(zone, size) : PlaceAboveOrBelow(zone, size);
        var reach = (Canvas.Size - size) / 2;
        return Vector2.Clamp(place, -reach, reach);
    }

    private static Vector2 PlaceAboveOrBelow(Rect zone, Vector2 size) => new(
        zone.Center.X > 0 ? zone.Right - size.X / 2 : zone.X + size.X / 2,
        zone.Center.Y > 0 ? zone.Y - size.Y / 2 : zone.Top + size.Y / 2);

    private static Vector2 PlaceAtSide(Rect zone, Vector2 size)
    {
        var way = size.X / 2 + SideGap;
        return new Vector2(zone.Center.X > 0 ? zone.X - way : zone.Right + way, zone.Center.Y);
    }

    private void OnBackground()
    {
        if (AnyClickGoesOn && Time.Now - _inSightFrom > SecondsToNotice) ToNext();
    }

    private void ShowTemplate(string address)
    {
        if (address == _uiPrefabPath) return;

        _uiPrefabPath = address;
        _uiPrefabRoot.DestroyAllChildren();
        if (address == "") return;

        UIScreenBlock.TryLock(TemplateLock);
        UITools.LoadPiece(address, _uiPrefabRoot, () => _uiPrefabPath, _ => UIScreenBlock.TryUnlock(TemplateLock));
    }

    private void ShowMessage(string key)
    {
        // Off first, so that every message makes its entrance.
        _msgRoot.SetActive(false);
        if (key == "") return;

        _msgText.Text = UITools.GetDialogueLocalizeText(key, Markup.Literal(LogicPlayer.Instance.PlayerInfo?.Name ?? ""));
        _msgRoot.SetActive(true);
    }

    private void FindControls(CDatasetGuidanceData step)
    {
        ForgetControls();
        _emptyAreaTarget = step.Content.IsEmpty ? null : FindItem(step.FocusObjectName);
        _buttonEmptyArea.SetActive(_emptyAreaTarget is not null);
        if (_emptyAreaTarget is null)
        {
            _msgRoot.AnchoredPosition = Vector2.Zero;
            return;
        }

        var clicked = step.ClickButton.IsEmpty ? null : FindItem(step.ClickButton)?.SceneObject;
        _clickButton = clicked?.Get<Button>();
        _clickToggle = clicked?.Get<Toggle>();
        UpdateEmpthArea();
    }

    /// <summary>The cell of a list takes another name when it comes to show another entry.</summary>
    private static bool IsControl(UIGuideItem item, string name) => item.IsRunning && item.SceneObject.Name == name;

    private UIGuideItem? FindItem(string name) => _guideItems.Find(item => IsControl(item, name));

    private void ForgetControls()
    {
        _clickButton = null;
        _clickToggle = null;
        _emptyAreaTarget = null;
    }
}
