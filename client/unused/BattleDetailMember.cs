/*
 * Splits what one member carries into weapons and supports and draws each group into its own row
 * of slots. Every UpdateUI reads the arsenals anew after the base row has been drawn, and
 * overwrites all slots, filled or empty, so nothing from an earlier draw stays.
 */
using static LanternDrift.Client.LogicWorld;

namespace LanternDrift.Client;

/// <summary>A member's row that also lists what this member carries. The pause panel lists the squad's instead.</summary>
public sealed class BattleDetailMember : BattleDetailActor
{
    [Bound] private List<Slot> _weaponSlots = [];
    [Bound] private List<Slot> _supportSlots = [];

    protected override bool ShowsWaitingMember => true;

    public override void UpdateUI()
    {
        base.UpdateUI();
        UpdateWeaponSupport();
    }

    private void UpdateWeaponSupport()
    {
        Fill(_weaponSlots, supports: false);
        Fill(_supportSlots, supports: true);
    }

    private void Fill(List<Slot> slots, bool supports)
    {
        // A member without an arsenal gets an empty list, so all slots are drawn empty.
        var arsenal = LogicWorld.Instance._ActorArsenals.GetValueOrDefault(MemberID) ?? [];
        // An id without a weapon row yields null, which equals neither true nor false, so such an
        // entry appears in neither group.
        var carried = arsenal.FindAll(entry => BattleRows.Weapon(entry.Value.baseid)?.IsSupport() == supports);
        // The slots set the limit: with two slots and three carried entries, the third is not
        // shown.
        foreach (var (place, slot) in slots.Index())
        {
            if (place < carried.Count) slot.Draw(MemberID, carried[place].Value);
            else slot.DrawEmpty();
        }
    }

    /// <summary>A support's slot has no damage.</summary>
    private sealed class Slot
    {
        [Bound] private WeaponIconItem _weaponIconItem = null!;
        [Bound] private Image _imgEmpty = null!;
        [Bound] private Label _textLevel = null!;
        [Bound] private Label? _textDmg;
        [Bound] private Slider? _sliderDmg;

        public void Draw(int actorID, LogicWorld.ArsenalWeaponData entry)
        {
            _imgEmpty.SetActive(false);
            _weaponIconItem.ShowCarried(actorID, entry);
            _textLevel.Text = BattleDetailRow.LevelText(entry);
            BattleDetailWeapon.DrawDamage(UIBattleDetail.DamageOf(actorID, entry), _textDmg, _sliderDmg);
        }

        public void DrawEmpty()
        {
            _imgEmpty.SetActive(true);
            _weaponIconItem.SetActive(false);
            _textLevel.Text = UITools.GetColorText(UITools.GetLocalizeText("ui_general_17"), GlobalDefine.ColorWhite);
            _textDmg?.Text = "";
            _sliderDmg?.Value = 0;
        }
    }
}
