namespace LanternDrift.Client;

/// <summary>
/// One weapon as a cell, with a toggle to choose it; "WeaponCell.include" is the usual template, and another may leave
/// out any part. What has no table row stays as it was drawn before.
/// </summary>
public sealed class WeaponIconItem : UIIconBase
{
    [Bound] private Toggle? _toggle;
    [Bound] private Image? _imgWeaponIcon;
    [Bound] private SceneObject? _bgEquip;
    [Bound] private Image? _imgEquipActorIcon;
    [Bound] private SceneObject? _bgLock;
    [Bound] private SceneObject? _bgGray;
    [Bound] private SceneObject? _bgTextLabel;
    [Bound] private Label? _textLabel;

    private ulong _guid;
    private uint _baseId;

    /// <summary>0 while nobody wears it.</summary>
    private uint _equipActorBaseId;

    private OnSelectedChange? _onSelectedChange;
    private bool _canCancelSelected;

    /// <summary>Whether picture and stars are those of a level in battle. Once set, it stays.</summary>
    private bool _showArsenal;

    private uint _arsenalLv = GlobalDefine.DefaultArsenalLv;
    private string _currentWeaponIconPath = "";
    private string _currentEquipActorIconPath = "";

    public delegate void OnSelectedChange(ulong guid, bool isOn);

    public ulong Guid => _guid;

    /// <param name="guid">A weapon that the player doesn't own is drawn at the first level.</param>
    /// <param name="onSelectFunc">Without it the cell can't be chosen.</param>
    /// <param name="canCancelSelected">Whether a press on the chosen cell takes the choice back.</param>
    public void SetData(
        ulong guid, uint baseId, uint equipActorBaseId = 0, OnSelectedChange? onSelectFunc = null, bool canCancelSelected = false)
    {
        Init();
        _guid = guid;
        _baseId = baseId;
        _equipActorBaseId = equipActorBaseId;
        _onSelectedChange = onSelectFunc;
        _canCancelSelected = canCancelSelected;
        UpdateUI();
    }

    /// <summary>Shows the weapon as it is at that level in battle.</summary>
    public void SetDataArsenal(ulong guid, uint baseId, uint arsenalLv)
    {
        Init();
        _guid = guid;
        _baseId = baseId;
        _showArsenal = true;
        _arsenalLv = arsenalLv;
        UpdateUI();
    }

    /// <summary>Draws only picture, stars and element, from a row of the arsenal table.</summary>
    public void SetupByArsenal(int arsenalID)
    {
        if (GameDataManager.GetData<CDatasetArsenalData>(arsenalID) is not { } arsenal) return;

        UITools.ChangeRawImage(_imgWeaponIcon, ref _currentWeaponIconPath, arsenal.Icon);
        SetRarity((uint)arsenal.Rarity);
        SetElement(arsenal.DMType);
    }

    public void Init()
    {
        _toggle?.SetSilently(false);
        SetGray(false);
    }

    public void UpdateUI()
    {
        if (GameDataManager.GetData<CDatasetWeaponData>(_baseId) is not { } row) return;

        DrawPictureAndStars(row);
        DrawWearer();
        SetElement(row.DMType);
        SetWeaponType(row.DMClass);

        var weapon = LogicWeapon.Instance.DataMgrGuid.Get(_guid);
        SetLV(weapon?.Lv ?? GlobalDefine.DefaultWeaponLv);
        SetLock(weapon?.Locked ?? false);

        UpdateInteractable();
        SetEnableEvo(false);
    }

    /// <summary>The owner's callback hears of it, if that is a change.</summary>
    public void SetSelected(bool selected) => _toggle?.IsOn = selected;

    public void SetSelectFunc(OnSelectedChange? onSelectFunc, bool canCancelSelected)
    {
        _onSelectedChange = onSelectFunc;
        _canCancelSelected = canCancelSelected;
        UpdateInteractable();
    }

    public void SetEquipActor(uint equipActorBaseId)
    {
        _equipActorBaseId = equipActorBaseId;
        DrawWearer();
    }

    /// <summary>A gray cell can't be chosen.</summary>
    public void SetGray(bool gray)
    {
        if (_bgGray is null) return;

        _bgGray.Active = gray;
        UpdateInteractable();
    }

    /// <summary>An empty text hides the label.</summary>
    public void SetTextLabel(string? text)
    {
        if (_bgTextLabel is null || _textLabel is null) return;

        _bgTextLabel.Active = !string.IsNullOrEmpty(text);
        _textLabel.Text = text ?? "";
        UpdateInteractable();
    }

    /// <summary>Shows or hides the label "In use".</summary>
    public void SetInUse(bool inUse) => SetTextLabel(inUse ? UITools.GetLocalizeText("ui_weapon_2") : null);

    public void SetLock(bool locked) => _bgLock?.Active = locked;

    protected override void OnCreate()
    {
        _toggle?.Changed += OnToggleChanged;
        Init();
        SetTextLabel(null);
    }

    private void DrawPictureAndStars(in CDatasetWeaponData row)
    {
        if (!_showArsenal)
        {
            UITools.ChangeRawImage(_imgWeaponIcon, ref _currentWeaponIconPath, row.Icon);
            SetRarity((uint)row.Rarity);
            return;
        }

        var arsenal = GameDataManager.GetData<CDatasetArsenalData>(row.Arsenal + (int)_arsenalLv - 1);
        UITools.ChangeRawImage(_imgWeaponIcon, ref _currentWeaponIconPath, arsenal is null ? "" : arsenal.Value.Icon);
        SetRarity((uint)(arsenal?.Rarity ?? 0));
    }

    private void DrawWearer()
    {
        if (_bgEquip is null || _imgEquipActorIcon is null) return;

        if (_equipActorBaseId == 0)
        {
            _currentEquipActorIconPath = "";
            _bgEquip.Active = false;
        }
        else if (GameDataManager.GetData<CDatasetActorData>(_equipActorBaseId) is { } actor)
        {
            _bgEquip.Active = true;
            UITools.ChangeRawImage(_imgEquipActorIcon, ref _currentEquipActorIconPath, actor.SmallIcon);
        }
    }

    private void UpdateInteractable()
    {
        if (_toggle is null) return;

        var isGray = _bgGray is { Active: true };
        var isStuckOn = _toggle.IsOn && !_canCancelSelected;
        _toggle.Interactable = _onSelectedChange is not null && !isGray && !isStuckOn;
    }

    private void OnToggleChanged(bool isOn)
    {
        UpdateInteractable();
        _onSelectedChange?.Invoke(_guid, isOn);
    }
}
