using static LanternDrift.Client.LogicWorld;

namespace LanternDrift.Client;

/// <summary>A victory: one of the squad, the rewards one after another, and the way on.</summary>
public sealed class BattleResultComplete : Component
{
    private const float RevealSeconds = 0.1f;
    private const string HappyFace = "face_happy";

    private static readonly int _Hash_IsCompleted = Animator.Id("IsCompleted");

    private readonly AnimateRewardItem _animateRewardItem = new(RevealSeconds);

    [Bound] private Label _textStageSection = null!;
    [Bound] private Button _btnOk = null!;
    [Bound] private Button _btnDetail = null!;
    [Bound] private UIItemIcon _templateItem = null!;
    [Bound] private ScrollView _itemScrollRect = null!;

    /// <summary>Celebrates the last section of a stage.</summary>
    [Bound] private SceneObject _bgStageCompleted = null!;

    [Bound] private Button _maskStageCompleted = null!;
    [Bound] private SceneObject _bgActorGraphic = null!;
    [Bound] private Animator _animatorMain = null!;

    private SceneObject? _objActorGraphic;
    private uint _stageId;
    private uint _sectionId;
    private bool _isLastSectionId;

    public uint _teamId { get; private set; }

    public uint _blockId { get; private set; }

    public uint _orderId { get; private set; }

    /// <summary>The lobby's start forgets the last battle's section, and a sweep sets none.</summary>
    private static bool IsSweep => LogicWorld.Instance._SectionDataNow is null;

    public void SetData(uint teamId, uint blockId, uint stageId, uint orderId, bool isLastSection)
    {
        _teamId = teamId;
        _blockId = blockId;
        _stageId = stageId;
        _orderId = orderId;
        _isLastSectionId = isLastSection;
        _sectionId = LogicWorld.Instance._StageStartSC?.SectionId ?? 0;

        ShowStageCompleted(false);
        if (BattleRows.TitleOf(_stageId, _sectionId) is { } title) _textStageSection.Text = title;
        LoadSquadGraphic();
    }

    /// <summary>What was turned into something else shows as that.</summary>
    public void AddReward(IEnumerable<ItemEx> items)
    {
        foreach (var (itemId, count) in items.Select(ItemAmount.Of))
            AddReward(itemId, count);
    }

    public void AddReward(uint itemId, uint count)
    {
        var icon = _itemScrollRect.Content!.SceneObject.AddCloneChild(_templateItem);
        icon.SetData(itemId, 0);
        icon.Amount = count;
        _animateRewardItem.AddItem(icon.SceneObject);
    }

    /// <summary>All that the group can drop.</summary>
    public void AddReward(int dropGroupId)
    {
        foreach (var (itemId, count) in ItemAmount.InDropGroup(dropGroupId))
            AddReward(itemId, count);
    }

    protected override void OnCreate()
    {
        _btnOk.Clicked += OnBtnOk;
        _btnDetail.Clicked += OnBtnDetail;
        _maskStageCompleted.Clicked += OnBtnStageCompleted;

        ShowStageCompleted(false);
        _btnDetail.SetActive(!IsSweep);
    }

    protected override void OnEnable()
    {
        var reply = LogicWorld.Instance._StageCompleteSC ?? new Stage_Complete_SC { TeamId = GlobalDefine.TeamIdMin };
        SetData(reply.TeamId, reply.BlockId, reply.StageId, reply.OrderId, reply.IsFinalStage);
        AddReward(reply.RewardsPassed);
        AddReward(reply.RewardsSection);
        AddReward(reply.RewardsDrop);
        _animateRewardItem.Play();
    }

    protected override void OnUpdate() => _animateRewardItem.Update();

    private static void OnBtnDetail() => UIManager.SendUIMsg(UIMsgId.ShowBattleDetail, new EventParamBase());

    private static void LeaveToHub() => UIBattle.LeaveBattle(null, UIManager.IsOpen<UILobbyMain>);

    /// <summary>Whoever never joined the battle holds no weapon. A sweep sends the whole squad.</summary>
    private static List<int> Winners()
    {
        var world = LogicWorld.Instance;
        return IsSweep
            ? [.. world._StageStartSC?.ActorFixData.Select(static actor => (int)actor.Baseid) ?? []]
            : [.. world._ActorArsenals.Where(static member => member.Value.Count > 0).Select(static member => member.Key)];
    }

    private void LoadSquadGraphic()
    {
        _objActorGraphic?.Destroy();
        _objActorGraphic = null;

        var squad = Winners();
        if (squad.Count == 0) return;
        if (BattleRows.Actor(squad[Random.Shared.Next(squad.Count)]) is not { } row) return;

        LoadFileManager.LoadAndInstantiate<SceneObject>(row.Img, _bgActorGraphic).Completed += graphic =>
        {
            _objActorGraphic = graphic;
            graphic?.Get<Puppet>()?.Show = HappyFace;
        };
    }

    private void ShowStageCompleted(bool shown)
    {
        _bgStageCompleted.Active = shown;
        _maskStageCompleted.SetActive(shown);
        _animatorMain.SetBool(_Hash_IsCompleted, shown);
    }

    private void OnBtnOk()
    {
        if (_isLastSectionId) ShowStageCompleted(true);
        else OnBtnStageCompleted();
    }

    private void OnBtnStageCompleted()
    {
        var section = LogicWorld.Instance._SectionDataNow;
        if (section is null) UIManager.CloseUIPanel<UISweepResult>();
        else if (section.Type == SectionType.eStageActor) LeaveToHub();
        else if (section.Type == SectionType.eStageSection) LeaveSection(section);
    }

    private void LeaveSection(SectionData section)
    {
        var nextStageID = LogicWorld.Instance.FinishStage(section);

        var hubGuide = BattleRows.Section((int)_sectionId)?.BackLobby ?? 0;
        if (hubGuide != 0 && !LogicPlayer.Instance.CheckGuide(hubGuide))
        {
            UILobbyMain._NextGuideGroup = hubGuide;
            LeaveToHub();
            return;
        }

        UIBattle.LeaveToMap(_isLastSectionId ? nextStageID : section.StageID);
    }
}
