/*
 * Draws energy as text and as a bar, and runs a popup with two countdowns while the unit is held.
 * Energy is redrawn when its attribute is reported, and also when FrameUpdate finds that the
 * computed value has moved. The countdowns follow FrameUpdate, but only while the popup is active.
 * A long press shows the popup, dragging moves it, and letting go hides it.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Energy against its maximum. Holding it tells when the next point comes and when all are back.</summary>
public sealed class PlayerCurrency_Enegry : PlayerCurrency_Base
{
    [Bound] private Label _textEnergy = null!;
    [Bound] private Graphic _ImgBarEnergy = null!;
    [Bound] private Button? _btnAddEnergy;
    [Bound] private Box _bgEnergyRecovery = null!;
    [Bound] private Label _textRecoverNext = null!;
    [Bound] private Label _textRecoverTotal = null!;
    [Bound] private LongPressEffect _longPressEffectEnergy = null!;

    /// <summary>Where the popup stands, from its anchors, when the unit is held at its left edge.</summary>
    [Bound] private Vector2 _energyRecoveryPosition;

    /// <summary>
    /// The energy last drawn. FrameUpdate compares against it, so that text and bar are redrawn
    /// only on a change.
    /// </summary>
    private uint _shownEnergy;

    public override bool IsWatching(eAttrID attrId) => attrId == eAttrID.eAttrID_Energy;

    public override void Init()
    {
        _bgEnergyRecovery.SetActive(false);
        UpdateEnergy();
        // Forced, because the popup was just hidden and its texts would otherwise be skipped.
        UpdateRecover(forceUpdateRecovery: true);
    }

    public override void AttrUpdate() => UpdateEnergy();

    public override void FrameUpdate()
    {
        // The server is asked only some seconds after a point has come back, and the countdown doesn't wait for that.
        if (LogicPlayer.Instance.GetEnergy() != _shownEnergy) UpdateEnergy();
        // Runs even when the energy is unchanged, since the remaining time goes on falling between
        // two points.
        UpdateRecover(forceUpdateRecovery: false);
    }

    protected override void OnCreate()
    {
        _btnAddEnergy?.Clicked += static () => Log.Info(nameof(_btnAddEnergy));
        _longPressEffectEnergy.OnLongPressStart.AddListener(ShowRecovery);
        _longPressEffectEnergy.OnLongPressDrag.AddListener(SetEnergyRecoveryPosition);
        _longPressEffectEnergy.OnLongPressEnd.AddListener(_ => _bgEnergyRecovery.SetActive(false));
    }

    private static string Countdown(string labelKey, bool toFull) => UITools.GetLocalizeText(labelKey)
        + UITools.GetCountdownText(LogicPlayer.Instance.GetEnergyRecoverRemainTime(toFull), UITools.eCountdownTextType.Energy);

    private void UpdateEnergy()
    {
        var energy = LogicPlayer.Instance.GetEnergy();
        var max = LogicPlayer.Instance.GetMaxEnergy();
        _shownEnergy = energy;
        _textEnergy.Text = UITools.GetLocalizeText("ui_general_4", energy, max);
        _ImgBarEnergy.FillAmount = UITools.GetFillAmount(energy, max);
    }

    private void UpdateRecover(bool forceUpdateRecovery)
    {
        // A hidden popup needs no new texts, so the regular update stops here. ShowRecovery forces
        // one, so that old times don't stand there until the next update.
        if (!forceUpdateRecovery && !_bgEnergyRecovery.IsActive()) return;
        _textRecoverNext.Text = Countdown("ui_main_1", toFull: false);
        _textRecoverTotal.Text = Countdown("ui_main_2", toFull: true);
    }

    private void ShowRecovery(Vector2 pointer)
    {
        _bgEnergyRecovery.SetActive(true);
        SetEnergyRecoveryPosition(pointer);
        UpdateRecover(forceUpdateRecovery: true);
    }

    private void SetEnergyRecoveryPosition(Vector2 pointer)
    {
        var rect = UITools.GetScreenCoordinates(Box);
        // The popup follows the pointer only across the unit's own width. With the left edge at
        // 100 and a width of 200, a pointer at 350 gives 200, and one at 60 gives 0.
        var pixels = Math.Clamp(pointer.X - rect.X, 0, rect.Width);
        // The distance is in screen pixels and the anchored position in canvas units, hence the
        // division: 200 pixels at a scale of 2 move the popup by 100.
        _bgEnergyRecovery.AnchoredPosition = _energyRecoveryPosition + new Vector2(pixels / Canvas.WindowScale, 0);
    }
}
