using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>One weapon on the gear page. A locked one can be chosen and read about as well.</summary>
public sealed class EquipIcon : Component
{
    [Bound] private Toggle _toggle = null!;
    [Bound] private Image _imgIcon = null!;
    [Bound] private SceneObject _imgWeapon = null!;
    [Bound] private SceneObject _imgSupport = null!;
    [Bound] private SceneObject _imgMask = null!;
    [Bound] private SceneObject _imgLock = null!;
    [Bound] private Label _textHint = null!;

    /// <summary>The template shows it while the toggle is on.</summary>
    [Bound] public SceneObject? _imgSelected { get; private set; }

    /// <summary>0 for a weapon without a table row.</summary>
    public uint WeaponBaseId { get; private set; }

    public void SetBaseId(uint weaponBaseId)
    {
        WeaponBaseId = 0;
        if (GameDataManager.GetData<CDatasetWeaponData>(weaponBaseId) is not { } row) return;

        WeaponBaseId = weaponBaseId;
        var isWeapon = (eWeaponType)row.WeaponType == eWeaponType.CommonWeapon;
        _imgWeapon.Active = isWeapon;
        _imgSupport.Active = !isWeapon;
        UITools.SetRawImage(_imgIcon, row.Icon, hideWhenFailed: true);
    }

    public void SetLock(bool setting, string hint)
    {
        _imgLock.Active = setting;
        _imgMask.Active = setting;
        _textHint.SetActive(setting);
        _textHint.Text = hint;
    }

    public void SetToggleIsOn(bool isOn, bool withoutNotify)
    {
        if (withoutNotify) _toggle.SetSilently(isOn);
        else _toggle.IsOn = isOn;
    }

    /// <summary>Takes the place of all earlier listeners.</summary>
    public void SetToggleEvent(Action<uint> onChosen)
    {
        _toggle.ClearListeners();
        _toggle.Changed += isOn =>
        {
            if (isOn) onChosen(WeaponBaseId);
        };
    }
}
