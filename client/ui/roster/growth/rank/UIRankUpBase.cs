/*
 * Shows one rank step at a time, with its level cap, attributes, items and gold. SetTarget counts
 * the target's steps and then starts at its present rank. The arrows and ShowNextStep both go
 * through InitPreview, which clamps the rank, fills the cost row and then redraws. The button
 * opens only when the step shown starts at the target's own rank and can be paid for.
 */
namespace LanternDrift.Client;

/// <summary>
/// Raises the rank of an actor or a weapon, which lifts its top level. The player can browse all ranks, but ask only for
/// the next one.
/// </summary>
public abstract class UIRankUpBase : UIGrowthPanel
{
    [Bound] protected Label _textNextBreakLv = null!;
    [Bound] private Label _textBreakLv = null!;
    [Bound] private Image _imgLvArrow = null!;
    [Bound] private AttrChangeRows _attrRows = null!;
    [Bound] private SceneObject _bgRight = null!;
    [Bound] private Label _textNeedLvLabel = null!;
    [Bound] private Label _textNeedLv = null!;
    [Bound] private Label _textNeedLvEnough = null!;
    [Bound] private CostRow _costRow = null!;
    [Bound] private Button _btnPreviewLeft = null!;
    [Bound] private Button _btnPreviewRight = null!;

    private IGrowthTarget? _target;
    private uint _maxRank;

    /// <summary>Where the step that is shown begins.</summary>
    private uint _previewRank;

    /// <summary>Where it leads.</summary>
    private uint _previewNextRank => Math.Min(_previewRank + 1, _maxRank);

    /// <summary>
    /// At the last rank the step leads nowhere: with a maximum of 6, a preview of 5 leads to 6, and
    /// a preview of 6 also gives 6.
    /// </summary>
    private bool IsAtMax => _previewRank == _maxRank;

    public override void UpdateUI()
    {
        if (_target is not { State: { } now } target) return;

        var step = target.GetRankStep(_previewNextRank);
        if (step is not null) UpdateStatus(target, now, step);

        _bgRight.Active = !IsAtMax;
        // There is nothing left to buy at the last rank, so the right side is hidden and its texts
        // and button are not updated.
        if (IsAtMax) return;

        if (step is not null) UpdateNeedLv(now, step);
        UpdateCostGold(GetCostGold(_previewNextRank));
        UpdateButtonState(target, now);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnPreviewLeft.Clicked += () => SetPreview(-1);
        _btnPreviewRight.Clicked += () => SetPreview(+1);
    }

    /// <summary>The gold that it costs to reach that rank.</summary>
    protected abstract int GetCostGold(uint rank);

    protected void SetTarget(IGrowthTarget target)
    {
        _target = target;
        // ShowNextStep does nothing for a target without a state, so the button has to be off
        // beforehand.
        _btnOK.Interactable = false;
        UpdateMaxRank(target);
        ShowNextStep();
    }

    protected override void ShowNextStep()
    {
        // After an accepted rank-up the present rank has grown, so this also moves the preview on
        // to the following step.
        if (_target?.State is { } now) InitPreview(now.Rank);
    }

    protected override void Send() => _target?.SendRankUp();

    private void UpdateMaxRank(IGrowthTarget target)
    {
        // Steps are counted from 1 up to the first one missing: steps 1 to 4 and 6 give 4. The
        // count must be done before InitPreview, which clamps to it.
        _maxRank = 0;
        while (target.GetRankStep(_maxRank + 1) is not null)
            _maxRank++;
    }

    /// <summary>
    /// The sum of a uint and an int is a long, so 0 - 1 gives -1, which is then clamped to 0
    /// instead of wrapping round to a huge rank.
    /// </summary>
    private void SetPreview(int offset) => InitPreview(_previewRank + offset);

    private void InitPreview(long rank)
    {
        _previewRank = (uint)Math.Clamp(rank, 0, _maxRank);
        UpdatePreview();
        // The cost row must be filled before UpdateUI, which asks it whether the items suffice.
        ResetUseItem();
        UpdateUI();
    }

    private void UpdatePreview()
    {
        _btnPreviewLeft.SetActive(_previewRank != 0);
        _btnPreviewRight.SetActive(!IsAtMax);
    }

    private void ResetUseItem() => _costRow.Show(_target?.GetRankStep(_previewNextRank)?.Costs ?? []);

    private void UpdateStatus(IGrowthTarget target, GrowthState now, RankStep step)
    {
        var nextCap = target.GetMaxLv(_previewNextRank);
        // At the last rank this label shows the final cap alone. Otherwise it shows the level the
        // step requires, with an arrow to the cap it brings.
        _textBreakLv.Text = $"{(IsAtMax ? nextCap : step.NeedLv)}";
        _textNextBreakLv.Text = $"{nextCap}";
        _textNextBreakLv.SetActive(!IsAtMax);
        _imgLvArrow.SetActive(!IsAtMax);

        // The old values are always those of today. A step that lies behind has nothing more to give.
        var after = now with { Rank = _previewNextRank };
        // At rank 2, browsing the step from 1 to 2 shows today's values on both sides, while the
        // step from 3 to 4 compares today with rank 4 at the present level.
        var liesAhead = !IsAtMax && _previewRank >= now.Rank;
        var shown = liesAhead ? after : now;
        _attrRows.Show(target.GetRankAttrs(after).Select(attr => (target.GetAttr(attr, now), target.GetAttr(attr, shown))));
    }

    private void UpdateNeedLv(GrowthState now, RankStep step)
    {
        // A rank already gained shows only the level it required; one still ahead shows the
        // present level against it.
        var isReached = now.Rank >= _previewNextRank;
        _textNeedLvLabel.SetActive(!isReached);
        _textNeedLv.SetActive(!isReached);
        _textNeedLvEnough.SetActive(isReached);
        if (isReached) _textNeedLvEnough.Text = UITools.GetLocalizeText("ui_rank_4", step.NeedLv);
        else _textNeedLv.Text = GetNeedText(now.Lv, step.NeedLv, GlobalDefine.ColorWhite);
    }

    private void UpdateButtonState(IGrowthTarget target, GrowthState now)
    {
        // Browsing to any other step closes the button, because a request names no rank and could
        // not ask for that step.
        var isOpen = now.Rank == _previewRank && target.CanRankUp(_previewNextRank);
        var canPay = _costRow.IsEnough && Gold >= GetCostGold(_previewNextRank);
        _btnOK.Interactable = isOpen && canPay;
    }
}
