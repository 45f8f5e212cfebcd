namespace LanternDrift.Client;

/// <summary>A member's weapon, or one piece of its gear, as a button.</summary>
public sealed class UICellTeamWeapon : Component
{
    [Bound] private WeaponIconItem _weaponIconItem = null!;
    [Bound] private Image? _imgLock;
    [Bound] private Button _btnClick = null!;

    /// <summary>0 for gear, which nobody owns piece by piece.</summary>
    private ulong _weaponGuid;

    /// <summary>0 when there is nothing to show.</summary>
    private uint _weaponBaseId;

    private bool _isLock;
    private OnClicked? _onClicked;

    public delegate void OnClicked(ulong weaponGuid, uint weaponBaseId, bool isLock);

    /// <param name="isLock">The member's rank is too low for it.</param>
    public void SetData(ulong weaponGuid, uint weaponBaseId, bool isLock, OnClicked? onClicked)
    {
        _weaponGuid = weaponGuid;
        _weaponBaseId = weaponBaseId;
        _isLock = isLock;
        _onClicked = onClicked;

        var hasWeapon = weaponBaseId != 0;
        _imgLock.SetActive(hasWeapon && isLock);
        _weaponIconItem.SetActive(hasWeapon);
        if (!hasWeapon) return;

        _weaponIconItem.SetData(weaponGuid, weaponBaseId);
        _weaponIconItem.SetGray(isLock);
    }

    public void SetWeapon(ulong weaponGuid, uint weaponBaseId, OnClicked? onClicked) =>
        SetData(weaponGuid, weaponBaseId, isLock: false, onClicked);

    /// <summary>Gear shows neither level nor stars.</summary>
    public void SetEquip(uint weaponBaseId, bool isLock, OnClicked? onClicked)
    {
        SetData(weaponGuid: 0, weaponBaseId, isLock, onClicked);
        _weaponIconItem.SetLV(0);
        _weaponIconItem.SetRarity(0);
    }

    protected override void OnCreate() => _btnClick.Clicked += () => _onClicked?.Invoke(_weaponGuid, _weaponBaseId, _isLock);
}
