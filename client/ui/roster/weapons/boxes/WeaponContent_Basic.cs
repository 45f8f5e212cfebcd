namespace LanternDrift.Client;

/// <summary>A weapon as a large card, with the switch that keeps it safe. It hides itself without one.</summary>
public sealed class WeaponContent_Basic : WeaponBox
{
    [Bound] private Image _imgWeaponIcon = null!;
    [Bound] private Image _imgFrame = null!;
    [Bound] private Toggle _toggleLock = null!;

    /// <summary>By rarity, from 1 on.</summary>
    [Bound] private Picture[] _spriteFrameList = [];

    private ulong _guid;
    private uint _baseId;
    private string _currentImgPath = "";

    public void SetData(ulong guid, uint baseId)
    {
        _guid = guid;
        _baseId = baseId;
        UpdateUI();
    }

    public void UpdateUI()
    {
        var weapon = LogicWeapon.Instance.DataMgrGuid.Get(_guid);
        var row = GameDataManager.GetData<CDatasetWeaponData>(_baseId);
        SceneObject.Active = weapon is not null && row is not null;
        if (weapon is not null && row is not null) UpdateBasic(weapon, row.Value);
    }

    protected override void OnCreate() => _toggleLock.Changed += OnLockChanged;

    private void UpdateBasic(WeaponObj weapon, in CDatasetWeaponData row)
    {
        DrawHeading(row);
        _toggleLock.SetSilently(weapon.Locked);
        UITools.ChangeRawImage(_imgWeaponIcon, ref _currentImgPath, row.Img);
        _imgFrame.Picture = _spriteFrameList[Math.Clamp(row.Rarity - 1, 0, _spriteFrameList.Length - 1)];
    }

    private void OnLockChanged(bool isOn)
    {
        LogicWeapon.Instance.SendLock(_guid, isOn);

        // The switch shows what the server holds, never the wish: the request may be refused or stay unanswered.
        _toggleLock.SetSilently(!isOn);
    }
}
