using static LanternDrift.Client.UILevelUp;

namespace LanternDrift.Client;

/// <summary>
/// The stages of evolution as a chain of lights. A tap on one opens a view of what it brings and costs. A stage's id
/// names both the row of its cost and the row of its description.
/// </summary>
public sealed class ActorPage_Evolution : ActorPageBase
{
    private const int NoStage = 0;

    private readonly int _Hash_OpenEvoView = Animator.Id("Open");
    private readonly int _Hash_CloseEvoView = Animator.Id("Close");

    [Bound] private List<Button> _btnEvoStageList = [];
    [Bound] private List<SceneObject> _bgEvoStageOnList = [];

    /// <summary>The first line joins the first stage and the second.</summary>
    [Bound] private List<SceneObject> _bgEvoLineOnList = [];

    [Bound] private List<SceneObject> _btnEffectStage = [];
    [Bound] private List<SceneObject> _btnEffectLine = [];

    [Bound] private Button _bgEvoView = null!;
    [Bound] private Label _textEvoLv = null!;
    [Bound] private Label _textEvoDescription = null!;
    [Bound] private SceneObject _bgCost = null!;
    [Bound] private UINeedItemIcon _itemIcon = null!;

    /// <summary>Why a stage can't be evolved to, whatever the player holds.</summary>
    [Bound] private Label _textNotNext = null!;

    [Bound] private Button _btnEvoLvUp = null!;
    [Bound] private Animator _animatorEvoView = null!;
    [Bound] private AnimateEventCallback? _aniEventCallbackEvoView;

    private int _selectedEvoSkill = NoStage;
    private uint _drawnBaseId;

    private uint EvoLv => GrowthState.Of(OwnedActor).EvoLv;

    /// <summary>The level of evolution that the chosen stage stands for; 0 without one.</summary>
    private uint TargetLv => ActorRow is { } row ? (uint)(row.EvolutionSkill.IndexOf(_selectedEvoSkill) + 1) : 0;

    /// <summary>Null for a stage without a row.</summary>
    private List<ItemAmount>? Costs =>
        GameDataManager.GetData<CDatasetActor_skillData>(_selectedEvoSkill) is { } stage
            ? [.. ItemAmount.Pairs(stage.CostItem, stage.CostCount)]
            : null;

    public override ActorPageMgr.ePageType GetPageType() => ActorPageMgr.ePageType.Evolution;

    public override void ShowUI()
    {
        CloseEvoView();
        base.ShowUI();
    }

    public override void UpdateUI()
    {
        if (_drawnBaseId != BaseId) CloseEvoView();
        _drawnBaseId = BaseId;

        UpdateEvoGraph();
        UpdateEvoView();
        UpdateButtonState();
        HideEffect();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnEvoLvUp.Clicked += () => LogicActor.Instance.SendEvolution(BaseId);
        _bgEvoView.Clicked += OnCloseEvoView;
        _aniEventCallbackEvoView?.TriggerCallback1 = CloseEvoView;
    }

    private void UpdateEvoGraph()
    {
        if (ActorRow is not { EvolutionSkill: { IsEmpty: false } stages }) return;

        foreach (var (index, button) in _btnEvoStageList.Index())
        {
            button.ClearListeners();
            button.Interactable = index < stages.Count;
            if (!button.Interactable) continue;

            var stage = stages[index];
            button.Clicked += () => SelectStage(stage);
        }

        _bgEvoStageOnList.ShowFirst(EvoLv);
        _bgEvoLineOnList.ShowFirst(EvoLv - 1L);
    }

    private void SelectStage(int stage)
    {
        if (stage == _selectedEvoSkill) return;

        OpenEvoView(stage);
        UpdateEvoView();
        UpdateButtonState();
    }

    private void OpenEvoView(int stage)
    {
        _selectedEvoSkill = stage;
        _bgEvoView.Interactable = true;
        _bgEvoView.SetActive(true);
        _animatorEvoView.SetTrigger(_Hash_OpenEvoView);
    }

    /// <summary>The animation hides the view at its end. Until then a second click must not evolve once more.</summary>
    private void OnCloseEvoView()
    {
        _selectedEvoSkill = NoStage;
        _bgEvoView.Interactable = false;
        UpdateButtonState();
        if (_aniEventCallbackEvoView?.TriggerCallback1 is null) CloseEvoView();
        else _animatorEvoView.SetTrigger(_Hash_CloseEvoView);
    }

    private void CloseEvoView()
    {
        _selectedEvoSkill = NoStage;
        _bgEvoView.SetActive(false);
    }

    private void UpdateEvoView()
    {
        if (ActorRow is null || Costs is not { } costs) return;
        if (GameDataManager.GetData<CDatasetSkillData>(_selectedEvoSkill) is not { } skill) return;

        _textEvoLv.Text = UITools.GetLocalizeText("ui_evolution_1", TargetLv);
        _textEvoDescription.Text = UITools.GetLocalizeText(skill.Description);
        _bgCost.Active = EvoLv < TargetLv;
        if (costs is [var firstCost, ..]) CostRow.ShowIn(_itemIcon, firstCost);
        UpdateNotNext();
    }

    private void UpdateNotNext()
    {
        var nextLv = EvoLv + 1;
        _textNotNext.SetActive(TargetLv != nextLv);
        _textNotNext.Text = TargetLv < nextLv
            ? UITools.GetLocalizeText("label_keeper_stage_reached")
            : UITools.GetLocalizeText("label_keeper_stage_later", nextLv);
    }

    private void UpdateButtonState() =>
        _btnEvoLvUp.Interactable = LogicActor.CanEvoLvUp(BaseId, TargetLv) && Costs is { } costs && CostRow.AreHeld(costs);

    /// <summary>Lights the stage of that level, and the line that leads to it.</summary>
    private void ShowEffect(int evoLv)
    {
        _btnEffectStage.ElementAtOrDefault(evoLv - 1)?.Active = true;
        _btnEffectLine.ElementAtOrDefault(evoLv - 2)?.Active = true;
    }

    private void HideEffect()
    {
        _btnEffectStage.ShowFirst(0);
        _btnEffectLine.ShowFirst(0);
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_Evolution_SC)]
    private void ProcesseActorEvolution(Actor_Evolution_SC reply)
    {
        if (reply.ErrCode == eErrCode.eErrCode_Success) OnCloseEvoView();
    }

    [RegistUIMsg(UIMsgId.OnUILevelUpClose)]
    private void OnUILevelUpClose(EventParamBase param)
    {
        if (param is EventParam<eLevelUpType, int, int, ulong> { v0: eLevelUpType.ActorEvo, v2: var newLv }) ShowEffect(newLv);
    }
}
