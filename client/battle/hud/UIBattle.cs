using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>The battle's HUD, and the panels that stop the fight: cards, merge, pause and result.</summary>
public sealed partial class UIBattle : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIBattle/UIBattle" + Template.Extension;

    private const float FailureFadeSeconds = 3;
    private const int BossHint = 1;
    private const int RushHint = 2;

    private static readonly int _BossHash = Animator.Id("Boss");
    private static readonly int _RushHash = Animator.Id("Rush");
    private static readonly int _FireHash = Animator.Id("Fire");

    /// <summary>All that belongs to the running fight. It leaves while a panel lies over it.</summary>
    [Bound] private WidgetGroup _fightGroup = null!;

    /// <summary>The cards of every choice. They wait unseen while a chest lies over them.</summary>
    [Bound] private WidgetGroup _choiceGroup = null!;

    [Bound] private Button _btnPause = null!;
    [Bound] private Toggle _toggleAuto = null!;
    [Bound] private SceneObject _markAuto = null!;
    [Bound] private Animator _hintAnimator = null!;
    [Bound] private Graphic _blackBG = null!;

    /// <summary>What must stay readable: pins that point off the screen give way to it.</summary>
    [Bound] private List<Box> _plates = [];

    /// <summary>Whether a panel that isn't its own lies over it, such as a chest or a dialogue.</summary>
    private bool _isBelowPanel;

    public static UIBattle? Instance { get; private set; }

    [Bound] public UIBattleSelection _UIBattleSelection { get; private set; } = null!;

    [Bound] public UIBattleCombine _UIBattleCombine { get; private set; } = null!;

    [Bound] public UIBattleDetail _UIBattleDetail { get; private set; } = null!;

    [Bound] public UIBattleResult _UIBattleResult { get; private set; } = null!;

    [Bound] public UIBattleJoystick _UIBattleJoystick { get; private set; } = null!;

    internal List<Box> Plates => _plates;

    /// <summary>Whether cards lie on the table: those of a level, of a support or of a merge.</summary>
    internal bool IsChoosing => _UIBattleSelection.IsActive() || _UIBattleCombine.IsActive();

    /// <summary>From the fade of a lost battle on, or from the result of a won one.</summary>
    internal bool IsOver => _blackBG.IsActive() || _UIBattleResult.IsActive();

    /// <summary>The pause panel is its own, but hides what a tutorial points at.</summary>
    internal override bool ShowsGuide => base.ShowsGuide && !_UIBattleDetail.IsActive();

    /// <summary>A section that is only a dialogue hides the whole HUD.</summary>
    private bool IsHidden => !RootCanvasGroup.BlocksPointer;

    /// <summary>Loads the lobby.</summary>
    /// <param name="onFinish">Runs when its scene has opened.</param>
    /// <param name="loadingEndCheckFunc">Tells when the screen that the player returns to is open.</param>
    public static void LeaveBattle(Action? onFinish, Func<bool>? loadingEndCheckFunc)
    {
        SceneManager.Instance?.LoadScene(MainSystem._LobbyScenePath, onFinish: onFinish);
        UILoading.AddEndCheck(loadingEndCheckFunc);
    }

    /// <summary>Loads the lobby, and has it open the map of this stage.</summary>
    public static void LeaveToMap(int stageID)
    {
        LobbyMain._OpenStageID = stageID;
        LeaveBattle(null, static () => UIManager.IsOpen<UIWorld>() || UIManager.IsOpen<UISection>());
    }

    /// <summary>A victory shows at once, a defeat after a fade to black.</summary>
    public static void ShowResult(UIBattleResult.State state, World.eFailType failType)
    {
        if (state == UIBattleResult.State.eSuccess) Instance?.OpenResult(state, failType);
        else if (state == UIBattleResult.State.eFailed) Instance?.FadeToFailure(failType);
    }

    public static void OpenCombine(int actorID, ulong guid, int weaponID) =>
        Instance?._UIBattleCombine.Setup(actorID, guid, weaponID);

    public static void CloseCombine() => Instance?._UIBattleCombine.SetActive(false);

    /// <summary>Plays the banner of a boss (1) or of a crowd (2).</summary>
    public static void Hint(int type)
    {
        if (type == BossHint) Instance?._hintAnimator.SetTrigger(_BossHash);
        else if (type == RushHint) Instance?._hintAnimator.SetTrigger(_RushHash);
    }

    /// <summary>For the moment when the library has set the stage up.</summary>
    public void Setup(int sectionID)
    {
        UpdateBattleLevel(initial: true);
        _sectoinData = BattleRows.Section(sectionID);
        _shownSeconds = NothingShown;
        _shownProgress = NothingShown;
        UpdateTime();
        UpdateTarget();
    }

    /// <summary>Whether one of the HUD's own panels is open. A won battle isn't reported before it has closed.</summary>
    public bool IsPauseBattle() => IsChoosing || _UIBattleResult.IsActive() || _UIBattleDetail.IsActive();

    public void OnBtnPause()
    {
        if (IsOver || IsHidden) return;

        _UIBattleDetail.SetActive(true);
        _UIBattleDetail.EnableBtnResume();
        _UIBattleDetail.EnableBtnLeave();
    }

    public override void OnTopEvent(bool onTop) => _isBelowPanel = !onTop;

    protected override void OnCreate()
    {
        _btnPause.Clicked += OnBtnPause;

        _skillBattleItem.SetActive(false);
        _UIBattleSelection.SetActive(false);
        _UIBattleResult.SetActive(false);
        _UIBattleDetail.SetActive(false);
        _BossHPItem.SetActive(false);
        _targetItem._textCondition.Text = "";

        Instance = this;
        SetupAuto();
        _lowHPRate = GameDataManager.GetVarInt(VariableIds.LowHPPercent) * 0.01f;
    }

    protected override void OnStart()
    {
        _UltimateSkill.InitData(BurstSkillId);
        _lowHP.Active = false;
    }

    protected override void OnUpdate()
    {
        UpdateSkills();
        UpdateKillCount();
        UpdateTime();
        UpdateTarget();
        UpdateLowHP();
        UpdateBossHPs();
        OpenDueGuide();
    }

    protected override void OnLateUpdate()
    {
        var isCovered = IsPauseBattle() || _isBelowPanel;
        _fightGroup.Alpha = isCovered ? 0 : 1;

        var isBelowChest = UIBox.Instance is not null;
        _choiceGroup.Alpha = isBelowChest ? 0 : 1;
        _UIBattleDetail.SetCovered(isBelowChest);

        // The back key finds a button that is only faded out.
        _btnPause.SetActive(!isCovered);
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) PauseForAbsence();
    }

    protected override void OnPause(bool paused)
    {
        if (paused) PauseForAbsence();
    }

    protected override void OnDestroy()
    {
        if (_BossHPs.Count > 0) EndDangerMusic();
        if (Instance == this) Instance = null;
    }

    [RegistUIMsg(UIMsgId.ShowBattleDetail)]
    private void OnShowBattleDetail(EventParamBase _)
    {
        _UIBattleDetail.SetActive(true);
        _UIBattleDetail.EnableBtnClose();
    }

    [RegistUIMsg(UIMsgId.BattlePause)]
    private void OnBattlePause(EventParamBase _) => OnBtnPause();

    private void PauseForAbsence()
    {
        if (!World.IsPause()) OnBtnPause();
    }

    private void SetupAuto()
    {
        var isOn = World.Instance is { } world && World.IsAutoPlayC.DoOut(world).v0 != 0;
        _toggleAuto.Changed += OnToggleAuto;
        _toggleAuto.SetSilently(isOn);
        _markAuto.Active = isOn;

        if (LogicWorld.Instance._SectionDataNow is not { } section) return;
        if (BattleRows.Section(section.SectionID) is not { } row) return;

        _toggleAuto.SetActive(row.NoneAuto == 0);
    }

    private void OnToggleAuto(bool isOn)
    {
        Analytics.BattleAuto(isOn);
        if (World.Instance is { } world) World.SetAutoPlayC.Do(world, isOn ? 1 : 0);
        _markAuto.Active = isOn;
    }

    private void FadeToFailure(World.eFailType failType)
    {
        if (IsOver) return;

        CloseChoices();
        _blackBG.Color = Color.Black with { A = 0 };
        _blackBG.SetActive(true);
        DelayAction.Add(SceneObject, FailureFadeSeconds, Finish, Darken);

        void Darken(float seconds) => _blackBG.Alpha = Math.Min(1, _blackBG.Alpha + seconds / FailureFadeSeconds);

        void Finish()
        {
            _blackBG.SetActive(false);
            OpenResult(UIBattleResult.State.eFailed, failType);
        }
    }

    private void OpenResult(UIBattleResult.State state, World.eFailType failType)
    {
        _UIBattleResult.SetState(state, failType);

        // What is still open would lie over the result, or go on unseen below it.
        _UIBattleDetail.SetActive(false);
        CloseChoices();
    }

    private void CloseChoices()
    {
        _UIBattleSelection.SetActive(false);
        _UIBattleCombine.SetActive(false);
    }
}
