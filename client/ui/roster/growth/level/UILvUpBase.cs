/*
 * Lets the player pick experience items and previews the result before anything is sent. SetTarget
 * comes first and creates the pick; until then UpdateUI draws nothing. Each picker asks
 * CheckUseItemValid whether a count is allowed and reports changes to OnUseItemChange, which
 * updates the pick and redraws from it. Send passes the pick to the target, and a subclass calls
 * ShowNextStep on an accepted reply to empty the pick and draw the new state.
 */
using static LanternDrift.Records.GlobalDefine;

namespace LanternDrift.Client;

/// <summary>Feeds experience items to an actor or a weapon, and shows the level and attributes that they would give.</summary>
public abstract class UILvUpBase : UIGrowthPanel
{
    [Bound] private Label _textOldLv = null!;
    [Bound] private Label _textLv1 = null!;
    [Bound] private Label _textLv2 = null!;
    [Bound] private Image _imgLvArrow = null!;
    [Bound] private Label _textExp = null!;
    [Bound] private Bar _imgBarOldExp = null!;
    [Bound] private Bar _imgBarNewExp = null!;
    [Bound] private AttrChangeRows _attrRows = null!;
    [Bound] private SceneObject _bgLevelMax = null!;
    [Bound] private SceneObject _bgRight = null!;
    [Bound] private Label _textNoItemTip = null!;
    [Bound] private Label _textUseItemTip = null!;

    /// <summary>Around what invites the player to pick.</summary>
    [Bound] private SceneObject _bgPickTips = null!;

    /// <summary>Takes its place where the rank ends, as no item can be picked there.</summary>
    [Bound] private Label _textRankFirst = null!;

    /// <summary>One for each of <see cref="ExpItems"/>.</summary>
    [Bound] private List<UIAddItemIcon> _addItemIcons = [];

    private ExpPick? _pick;

    // What levels and attribute rows were last drawn for. Most units that are picked change neither.
    private uint _currentOldLv;
    private uint _currentOldExp;
    private uint _currentNewLv;

    protected abstract IReadOnlyList<uint> ExpItems { get; }

    public override void UpdateUI()
    {
        // Leaves the panel as it is before a target is set, and also when the target has no state.
        if (_pick is not { Target: { State: { } now } target } pick) return;

        var preview = pick.GetNewLvExp(now);
        UpdateStatus(target, now, preview);
        // Drawn before the return at the top level, because the bar and its text have a look of
        // their own there.
        UpdateExp(target, now, preview);

        var isAtTop = now.Lv == target.GetMaxLv();
        _bgLevelMax.Active = isAtTop;
        _bgRight.Active = !isAtTop;
        if (isAtTop) return;

        // With a rank that ends at level 20 and a top level of 60, level 20 keeps the right side
        // open but asks for a rank-up instead of a pick.
        var isAtRanksEnd = now.Lv >= target.GetMaxLv(now.Rank);
        _bgPickTips.Active = !isAtRanksEnd;
        _textRankFirst.SetActive(isAtRanksEnd);
        UpdateCostGold(pick.CostGold);
        // Needs at least one picked unit and gold for all of them; holding exactly the cost is
        // enough.
        _btnOK.Interactable = !pick.IsEmpty && Gold >= pick.CostGold;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Icons and items are paired by position, and pairing stops at the shorter list. An icon
        // beyond the items gets neither an item nor handlers.
        foreach (var (picker, itemId) in _addItemIcons.Zip(ExpItems))
        {
            picker.SetData(itemId);
            picker.DoCheckSelectValid = CheckUseItemValid;
            picker.DoOnSelectChange = OnUseItemChange;
        }
    }

    protected void SetTarget(IGrowthTarget target)
    {
        _pick = new ExpPick(target);
        ShowNextStep();
    }

    protected override void ShowNextStep()
    {
        // Forgets what was drawn last. Otherwise a new target at the same level and experience as
        // the one before would keep that one's attribute rows.
        _currentOldLv = 0;
        _currentOldExp = 0;
        _currentNewLv = 0;
        _btnOK.Interactable = false;
        ResetUseItem();
        UpdateUI();
    }

    protected override void Send() => _pick?.Send();

    /// <summary>
    /// A need of 0 counts as a full bar and never reaches the division into a share.
    /// </summary>
    private static float GetShare(uint exp, uint need) => need == 0 ? 1 : UITools.GetFillAmount(exp, need);

    private void ResetUseItem()
    {
        foreach (var (picker, itemId) in _addItemIcons.Zip(ExpItems))
        {
            picker.ResetAmount();
            // The picker is told how many units the stores hold now, so after a level-up the spent
            // ones are gone. It turns grey at 0.
            picker.Amount = CostRow.Held(itemId);
            picker.SetActive(true);
            picker.SetGray(picker.Amount == 0);
        }

        _textNoItemTip.SetActive(ExpItems.Count == 0);
        _textUseItemTip.SetActive(ExpItems.Count > 0);
        // Comes last, so the pick ends up empty even if a picker reports a change while it is
        // being reset.
        _pick?.Clear();
    }

    private bool CheckUseItemValid(uint itemId, uint amount) => _pick is not null && _pick.CheckUseItemValid(itemId, amount);

    private void OnUseItemChange(uint itemId, uint amount)
    {
        _pick?.Set(itemId, amount);
        UpdateUI();
    }

    private void UpdateStatus(IGrowthTarget target, GrowthState now, GrowthState preview)
    {
        if (now.Lv == _currentOldLv && now.Exp == _currentOldExp && preview.Lv == _currentNewLv) return;

        _currentOldLv = now.Lv;
        _currentOldExp = now.Exp;
        _currentNewLv = preview.Lv;

        var rises = preview.Lv != now.Lv;
        // Without a rise the first label holds the rank's cap and the second is hidden. On a rise
        // from 5 to 8 under a cap of 20, the first shows 8 and the second the cap.
        var capText = UITools.GetLocalizeText("ui_general_4", "", target.GetMaxLv(now.Rank));
        _textOldLv.Text = $"{now.Lv}";
        _textLv1.Text = rises ? $"{preview.Lv}" : capText;
        _textLv1.Color = UITools.ColorOf(rises ? ColorModify : ColorWhite);
        _textLv2.Text = capText;
        _textLv2.SetActive(rises);
        _imgLvArrow.SetActive(rises);
        _attrRows.Show(target.GetLevelAttrs(preview).Select(attr => (target.GetAttr(attr, now), target.GetAttr(attr, preview))));
    }

    private void UpdateExp(IGrowthTarget target, GrowthState now, GrowthState preview)
    {
        if (target.GetNeedExp(now.Lv) is not { } needOld) return;
        if (target.GetNeedExp(preview.Lv) is not { } needNew) return;
        if (now.Lv >= target.GetMaxLv())
        {
            ShowExpAtTop();
            return;
        }

        // The old bar's share belongs to the old level, so a rise hides it. Going from 30 of 100
        // at level 5 to 20 of 150 at level 6 leaves only the new bar, at 20 of 150.
        var rises = preview.Lv != now.Lv;
        var expText = preview.Exp == now.Exp ? $"{preview.Exp}" : UITools.GetColorText($"{preview.Exp}", ColorModify);
        _imgBarOldExp.SetActive(!rises);
        _imgBarOldExp.Value = GetShare(now.Exp, needOld);
        _imgBarNewExp.Value = GetShare(preview.Exp, needNew);
        _textExp.Text = UITools.GetLocalizeText("ui_general_4", expText, needNew);
        _textExp.Color = UITools.ColorOf(rises ? ColorModify : ColorExp);
    }

    private void ShowExpAtTop()
    {
        _imgBarOldExp.SetActive(false);
        _imgBarNewExp.Value = 0;
        _textExp.Text = UITools.GetLocalizeText("ui_general_17");
        _textExp.Color = UITools.ColorOf(ColorExp);
    }
}
