/*
 * Shows one icon per skill and the text of the selected one, and opens the panel that raises it.
 * UpdateUI reads the levels into a dictionary, selects the ultimate, then draws the icons, the
 * text and the button from it. A tap on an icon arrives in OnSelectSkill, which redraws only the
 * text and the button. A redraw of the whole page goes back to the ultimate.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The actor's ultimate and passive skill, and what the chosen one does.</summary>
public sealed class ActorPage_Skill : ActorPageBase
{
    private const int UltimateSlot = 0;
    private const int PassiveSlot = 1;

    private readonly Dictionary<eSkillType, uint> _skillLvDic = [];

    [Bound] private List<SkillIcon> _skillIconList = [];
    [Bound] private Label _textSkillName = null!;
    [Bound] private Label _textSkillLevel = null!;
    [Bound] private Label _textSkillType = null!;
    [Bound] private Label _textSkillDescription = null!;
    [Bound] private Button _btnSkillLvUp = null!;

    /// <summary>Says why the button lies flat.</summary>
    [Bound] private Label _textObstacle = null!;

    private eSkillType _selectedSkillType = eSkillType.Ultimate;

    /// <summary>
    /// Built anew at each use from the actor, the type and the level last read. A type that hasn't
    /// been read counts as level 0.
    /// </summary>
    private SkillLevel SelectedLevel => new(BaseId, _selectedSkillType, _skillLvDic.GetValueOrDefault(_selectedSkillType));

    /// <summary>
    /// Any index but 1 means the ultimate, so 0 and 2 give the same type.
    /// </summary>
    public static eSkillType UIIndexToSkillType(int index) => index == PassiveSlot ? eSkillType.Passive : eSkillType.Ultimate;

    public static int SkillTypeToUIIndex(eSkillType type) => type == eSkillType.Passive ? PassiveSlot : UltimateSlot;

    public override ActorPageMgr.ePageType GetPageType() => ActorPageMgr.ePageType.Skill;

    public override void ShowUI()
    {
        SelectUltimate();
        base.ShowUI();
    }

    public override void UpdateUI()
    {
        // Levels are read first, because selecting the ultimate can fire its toggle, which draws
        // the text from them.
        ReadSkillLevels();
        SelectUltimate();
        UpdateSkillIcon();
        UpdateSkillDetail();
        SetBtnState();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnSkillLvUp.Clicked += () => UIActorSkillUp.Open(BaseId, _selectedSkillType);
        foreach (var icon in _skillIconList)
            icon.OnSelectSkill = OnSelectSkill;
    }

    private void OnSelectSkill(eSkillType type)
    {
        _selectedSkillType = type;
        UpdateSkillDetail();
        SetBtnState();
    }

    private void SelectUltimate()
    {
        _skillIconList.ElementAtOrDefault(SkillTypeToUIIndex(eSkillType.Ultimate))?.SetSelected(true);
        // Set after the toggle on purpose. An icon that hasn't had SetData yet reports its
        // starting type, Battle, and this line puts the ultimate back; it also covers a toggle
        // that was on already or an icon that is missing.
        _selectedSkillType = eSkillType.Ultimate;
    }

    private void ReadSkillLevels()
    {
        foreach (var type in Enumerable.Range(0, _skillIconList.Count).Select(UIIndexToSkillType))
            _skillLvDic[type] = LogicActor.GetSkillLv(BaseId, type);
    }

    private void UpdateSkillIcon()
    {
        foreach (var (index, icon) in _skillIconList.Index())
        {
            var type = UIIndexToSkillType(index);
            icon.SetData(BaseId, type, _skillLvDic.GetValueOrDefault(type));
        }
    }

    private void UpdateSkillDetail()
    {
        if (SelectedLevel.Skill is not { } skill) return;

        _textSkillName.Text = UITools.GetLocalizeText(skill.Name);
        _textSkillLevel.Text = $"{SelectedLevel.Lv}";
        _textSkillType.Text = UITools.SkillTypeToLocalizeText(_selectedSkillType);
        _textSkillDescription.Text = UITools.GetLocalizeText(skill.Description);
    }

    private void SetBtnState()
    {
        _btnSkillLvUp.Interactable = LogicActor.CanSkillUp(BaseId, _selectedSkillType);
        _textObstacle.Text = DescribeObstacle();
    }

    private string DescribeObstacle()
    {
        if (OwnedActor is not { } actor) return "";
        // No next row means that the skill is at its top. Otherwise only rank is looked at: if the
        // next level unlocks at rank 4, rank 3 gets the hint and rank 4 gets an empty text.
        if (SelectedLevel.Next.Row is not { } next) return UITools.GetLocalizeText("label_all_at_top");

        return actor.Rank < next.UnlockRank ? UITools.GetLocalizeText("ui_skill_5", next.UnlockRank) : "";
    }
}
