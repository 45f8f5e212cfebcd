namespace LanternDrift.Client;

/// <summary>The button of the leader's ultimate. It can be pressed when the energy is full.</summary>
public sealed class SkillUltimate : SkillBattle
{
    public const int UltimateGuide = 19;

    /// <summary>A story battle's row lists so many skill levels for each member, the ultimate's first.</summary>
    private const int SkillsPerActor = 3;

    /// <summary>By actor id, for everybody who has led.</summary>
    private readonly Dictionary<int, Image> _icons = [];

    private int _actorID;
    private bool _doGuide;

    /// <summary>Turns the button to the present leader.</summary>
    public void Setup()
    {
        _ImgSkill.SetActive(false);
        if (Actor.MyActor is not { } leader) return;

        SetActor(leader);
        if (!_icons.ContainsKey(leader._ID) && UltimateOf(leader._ID) is { } skill)
        {
            _icons[leader._ID] = _ImgSkill.Copy(_ImgSkill.SceneObject.Parent);
            UITools.SetRawImage(_icons[leader._ID], skill.Icon);
        }

        FocusIcon(leader._ID);
    }

    public void FocusIcon(int id)
    {
        foreach (var (actorID, icon) in _icons)
            icon.SetActive(actorID == id);

        if (_icons.TryGetValue(id, out var shown)) _btnSkill.TargetGraphic = shown;
        _actorID = id;
    }

    public override void UseSkill()
    {
        if (Actor.MyActor is { } leader) Actor.CastBurstC.Do(leader);
    }

    protected override void OnUpdate()
    {
        if (Actor.MyActor is not { } leader) return;
        if (leader._ID != _actorID) Setup();

        _cdTimeMax = leader.Value(UnitAttribute.BurstCDMax);
        UpdateCD(_cdTimeMax - leader.Value(UnitAttribute.BurstCD));

        var isFull = leader.HasFullEnergy();
        _energyImage?.FillAmount = leader.EnergyShare();
        _energyFull?.Active = isFull;
        _btnSkill.Interactable = isFull;
        if (isFull) ExplainOnce();
    }

    private static CDatasetSkillData? UltimateOf(int actorID)
    {
        var level = LogicWorld.Instance._SectionDataNow?.Type switch
        {
            LogicWorld.SectionType.eStageSection => LogicActor.Instance.DataMgrBaseId.Get((uint)actorID)?.UltimateLv,
            LogicWorld.SectionType.eStageActor => StoryLevelOf(actorID),
            _ => null,
        };
        if (level is null) return null;

        var skillID = GlobalDefine.ToActorSkillId((uint)actorID, GlobalEnum.eSkillType.Ultimate, level.Value);
        return GameDataManager.GetData<CDatasetSkillData>(skillID);
    }

    private static uint? StoryLevelOf(int actorID)
    {
        if (BattleRows.StorySquad is not { } squad) return null;
        if (squad.ActorReplace.Count != squad.ActorSkill.Count / SkillsPerActor) return null;

        var seat = squad.ActorReplace.IndexOf(actorID);
        return seat < 0 ? null : (uint)squad.ActorSkill[seat * SkillsPerActor];
    }

    private void ExplainOnce()
    {
        if (_doGuide || UIBattle.Instance is not { IsFreeForGuide: true } hud) return;

        _doGuide = true;
        hud.OpenGuideInPause(UltimateGuide);
    }
}
