/*
 * Draws the step from an actor's present skill level to the next and sends the request to take it.
 * Open leads to SetData, which stores the actor and the kind of skill; ShowNextStep then fills the
 * cost cells and redraws the rest. A reply that isn't refused runs ShowNextStep again, which reads
 * the level afresh.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Raises one of an actor's skills by a level. The present level names the items, the next one the rank.</summary>
public sealed class UIActorSkillUp : UIGrowthPanel
{
    public const string Address = "AddressableBundle/UI/UIActorSkillUp/UIActorSkillUp" + Template.Extension;

    [Bound] private Image _imgSkillIcon = null!;
    [Bound] private Label _textSkillName = null!;
    [Bound] private Label _textSkillLvOld = null!;
    [Bound] private Label _textSkillLvNew = null!;
    [Bound] private Image _imgSkillLvArrow = null!;
    [Bound] private Label _textSkillType = null!;
    [Bound] private Label _textSkillDescription = null!;
    [Bound] private SceneObject _bgNextLevel = null!;
    [Bound] private CostRow _costRow = null!;
    [Bound] private Label _textUnlock = null!;

    private uint _baseId;
    private eSkillType _skillType = eSkillType.Ultimate;

    /// <summary>
    /// Made anew at each read from the level that LogicActor holds. At level 3, the items come from
    /// the row of level 3, while the gold, the new number and the needed rank come from level 4.
    /// </summary>
    private SkillLevel Level => new(_baseId, _skillType, LogicActor.GetSkillLv(_baseId, _skillType));

    public static void Open(uint baseId, eSkillType type) =>
        UIManager.OpenUIPanel<UIActorSkillUp>(Address, panel => panel.SetData(baseId, type));

    public void SetData(uint baseId, eSkillType type)
    {
        _baseId = baseId;
        _skillType = type;
        ShowNextStep();
    }

    /// <summary>
    /// Pairs with an id or a count of 0 get no cell. If none are left, no cell is active and
    /// IsEnough is true, so items then don't hold the button back.
    /// </summary>
    public void ResetUseItem() => _costRow.Show(Level.Costs.Where(cost => cost is { Id: not 0, Count: not 0 }));

    public override void UpdateUI()
    {
        var cost = GetCostGold(Level.Next.Lv);
        UpdateOldSkill();
        UpdateNewSkill();
        UpdateNeedRank();
        UpdateCostGold(cost);
        _btnOK.Interactable = LogicActor.CanSkillUp(_baseId, _skillType) && _costRow.IsEnough && Gold >= cost;
    }

    protected override void ShowNextStep()
    {
        // The cells come first, because UpdateUI reads IsEnough from the cells that are active at
        // that moment.
        ResetUseItem();
        UpdateUI();
    }

    protected override void Send() => LogicActor.Instance.SendSkillUp(_baseId, _skillType);

    /// <summary>The gold that it costs to reach that level.</summary>
    private static int GetCostGold(uint lv) => GoldPrices.OfSkillLevel(GameDataManager.Records, lv);

    private void UpdateOldSkill()
    {
        if (Level.Skill is not { } skill) return;

        UITools.SetRawImage(_imgSkillIcon, skill.Icon, hideWhenFailed: true);
        _textSkillName.Text = UITools.GetLocalizeText(skill.Name);
        _textSkillLvOld.Text = $"{Level.Lv}";
        _textSkillType.Text = UITools.SkillTypeToLocalizeText(_skillType);
        _textSkillDescription.Text = UITools.GetLocalizeText(skill.NextDescription);
    }

    private void UpdateNewSkill()
    {
        var hasNext = Level.Next.Row is not null;
        _textSkillLvNew.Text = $"{Level.Next.Lv}";
        _textSkillLvNew.SetActive(hasNext);
        _imgSkillLvArrow.SetActive(hasNext);
        _bgNextLevel.Active = hasNext;
    }

    private void UpdateNeedRank()
    {
        if (LogicActor.Instance.DataMgrBaseId.Get(_baseId) is not { } actor) return;
        if (Level.Row is null || Level.Next.Row is not { } next) return;

        // An UnlockRank of 0 hides the line. With 3, an actor of rank 2 sees it in red and one of
        // rank 3 in yellow.
        _textUnlock.SetActive(next.UnlockRank != 0);
        _textUnlock.Text = UITools.GetLocalizeText("ui_skill_5", next.UnlockRank);
        _textUnlock.Color = UITools.ColorOf(actor.Rank < next.UnlockRank ? GlobalDefine.ColorRed : GlobalDefine.ColorYellow);
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_SkillUp_SC)]
    private void ProcesseActorSkillUp(Actor_SkillUp_SC reply)
    {
        if (!UIHint.Refused(reply.ErrCode)) ShowNextStep();
    }
}
