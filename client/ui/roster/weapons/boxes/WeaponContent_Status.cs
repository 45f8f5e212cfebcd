/*
 * Shows how far an owned weapon has grown and leads to the panels where it grows further. SetData
 * stores guid and base id and redraws: WeaponBox draws level, attributes and battle text, and
 * UpdateStatus adds the experience.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>A weapon's level, experience and attributes, with the buttons that make it grow.</summary>
public sealed class WeaponContent_Status : WeaponBox
{
    [Bound] private Label _textExp = null!;
    [Bound] private Slider _sliderExp = null!;
    [Bound] private Button _btnRankUp = null!;
    [Bound] private Button _btnLvUp = null!;
    [Bound] private Button _btnArsenal = null!;
    [Bound] private Button _btnEvolution = null!;

    private ulong _guid;
    private uint _baseId;

    public void SetData(ulong guid, uint baseId)
    {
        _guid = guid;
        _baseId = baseId;
        UpdateUI();
    }

    public void UpdateUI() => UpdateStatus();

    protected override void OnCreate()
    {
        // The handlers read the fields at the press, so they are attached once and still follow a
        // later SetData.
        _btnRankUp.Clicked += () => UIWeaponRankUp.Open(_guid);
        _btnLvUp.Clicked += () => UIWeaponLvUp.Open(_guid);
        _btnArsenal.Clicked += () => UIWeaponArsenal.Open(_baseId);
        _btnEvolution.Clicked += static () => UIWeaponList.AskForMode(eWeaponList_UIMode.Evolution);
    }

    /// <summary>Without the weapon or one of its rows, the box stays as it is.</summary>
    private void UpdateStatus()
    {
        if (LogicWeapon.Instance.DataMgrGuid.Get(_guid) is not { } weapon || !TryDrawValues(weapon)) return;
        if (new WeaponGrowth(_guid).GetNeedExp(weapon.Lv) is not { } needExp) return;

        // Asked without the rank, unlike the cap in the level text, so a weapon at its rank's cap
        // but below this level still shows its progress.
        var isTop = weapon.Lv >= LogicWeapon.GetMaxLv(_baseId);
        _textExp.Text = UITools.GetLocalizeText(isTop ? "ui_general_17" : "ui_general_4", weapon.Exp, needExp);
        // At the top level, or when the need is 0, the bar is full and GetFillAmount isn't called.
        _sliderExp.Value = isTop || needExp == 0 ? 1 : UITools.GetFillAmount(weapon.Exp, needExp);
    }
}
