/*
 * Lets the player replace the weapon of one actor from a sorted list, with the worn and the chosen
 * weapon side by side. RebuildAll resets the choice to the worn weapon and redraws everything; it
 * runs at the start, after a new login and after a successful swap or disassembly. A press on a
 * cell only moves the choice and redraws what depends on it. Swapping sends a request and changes
 * nothing locally: the panel follows when the server's reply arrives.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Changes the weapon of one actor: the worn one stands beside the one that is chosen in the list.</summary>
public sealed class UIWeaponSwap : UIListPanel
{
    public const string Address = "AddressableBundle/UI/UIWeapon/UIWeaponSwap" + Template.Extension;

    /// <summary>
    /// The dropdown's entries are made from this array and its index is read back into it, so the
    /// order here decides both the labels and the sort keys.
    /// </summary>
    private readonly eSortByWeapon[] _dropdownContent = [eSortByWeapon.Rare, eSortByWeapon.Lv, eSortByWeapon.Atk];
    private readonly WeaponSort_TargetType _weaponSort_TargetType = new();

    [Bound] private WeaponContent_Basic _weaponContentBasic = null!;
    [Bound] private UIWeaponInfo _weaponInfo_Equiped = null!;
    [Bound] private UIWeaponInfo _weaponInfo_Selected = null!;
    [Bound] private Button _btnSwap = null!;
    [Bound] private Button _btnRankUp = null!;
    [Bound] private Button _btnLvUp = null!;

    /// <summary>
    /// Wearer's base id by weapon guid, as it was at the last RebuildAll. The rows and the question
    /// before a swap both read it.
    /// </summary>
    private Dictionary<ulong, uint> _equipActorDic = [];
    /// <summary>
    /// Starts as the worn weapon's guid, or 0 when the actor wears none.
    /// </summary>
    private ulong _selectedWeaponGuid;

    /// <summary>To be set before the first frame.</summary>
    public uint ActorBaseId { get; set; }

    /// <summary>
    /// Looked up anew at each read, so it follows the actor's data after a swap with nothing to
    /// refresh here. An unknown actor counts as guid 0.
    /// </summary>
    private WeaponObj? WornWeapon =>
        LogicWeapon.Instance.DataMgrGuid.Get(LogicActor.Instance.DataMgrBaseId.Get(ActorBaseId)?.WeaponGuid ?? 0);

    /// <summary>The chosen weapon, unless that is the worn one.</summary>
    private WeaponObj? OtherWeapon =>
        _selectedWeaponGuid == WornWeapon?.Guid ? null : LogicWeapon.Instance.DataMgrGuid.Get(_selectedWeaponGuid);

    /// <summary>
    /// Only the actor is set here; the drawing waits for OnStart, which needs that id.
    /// </summary>
    public static void Open(uint actorBaseId) =>
        UIManager.OpenUIPanel<UIWeaponSwap>(Address, panel => panel.ActorBaseId = actorBaseId);

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnSwap.Clicked += OnBtnSwap;
        _btnRankUp.Clicked += OnBtnRankUp;
        _btnLvUp.Clicked += OnBtnLvUp;
        _dropdownFilter!.SetEntries(_dropdownContent.Select(UITools.GetFilterName_SortByWeapon));
        _dropdownFilter.Changed += _ => RebuildList();
        _scrollView.SetFill<WeaponIconItem>(ScrollViewCallBack);
    }

    protected override void OnStart() => RebuildAll();

    protected override void OnLoggedInAgain() => RebuildAll();

    protected override void OnDirectionChanged()
    {
        // The direction changes the order but not which weapons are listed, so Remake isn't
        // needed.
        ResortWeaponSort();
        UpdateUIList();
    }

    private void RebuildAll()
    {
        // The choice and the wearers must be set before the list is rebuilt, because
        // ScrollViewCallBack reads both for each row.
        _selectedWeaponGuid = WornWeapon?.Guid ?? 0;
        UpdateEquipDic();
        RebuildList();
        UpdateUIChoice();
        UpdateUIEquiped();
    }

    private void RebuildList()
    {
        RemakeWeaponSort();
        ResortWeaponSort();
        UpdateUIList();
    }

    private void UpdateEquipDic() => _equipActorDic = WornWeapons.Collect();

    private void RemakeWeaponSort()
    {
        var actor = GameDataManager.GetData<CDatasetActorData>(ActorBaseId);
        // Only the actor's own weapon type is asked for; without a table row for the actor it
        // falls back to ClassA.
        _weaponSort_TargetType.TargetType = (eWeaponType?)actor?.WeaponType ?? eWeaponType.ClassA;
        _weaponSort_TargetType.SortBy = _dropdownContent[_dropdownFilter!.Index];

        // The sort object lives as long as the panel, so the guid of a weapon worn earlier has to
        // go before the present one is added. Remake comes last, when all its inputs are set.
        _weaponSort_TargetType.TopGuidList.Clear();
        if (WornWeapon is { } worn) _weaponSort_TargetType.TopGuidList.Add(worn.Guid);
        _weaponSort_TargetType.Remake();
    }

    private void ResortWeaponSort() => _weaponSort_TargetType.Resort(IsReverse);

    private void UpdateUIList() => ShowRows(_weaponSort_TargetType.GetCount());

    /// <summary>
    /// Fills one cell for a row of the sorted list. SetData has to come first, since it switches
    /// the toggle off silently. SetSelected then turns the chosen cell on again, which calls
    /// OnWeaponSelectedChange with the guid that is already chosen, and that call returns at once.
    /// </summary>
    private void ScrollViewCallBack(WeaponIconItem cell, int index)
    {
        if (_weaponSort_TargetType.GetSortParam(index) is not { } key) return;

        var wearer = _equipActorDic.GetValueOrDefault(key.Guid);
        cell.SetData(key.Guid, key.BaseId, wearer, OnWeaponSelectedChange, canCancelSelected: false);
        cell.SetSelected(key.Guid == _selectedWeaponGuid);
        cell.SetInUse(key.Guid == WornWeapon?.Guid);
    }

    /// <summary>
    /// Hears both presses and the toggles that ScrollViewCallBack sets. If A is chosen and B is
    /// pressed, B becomes the choice and A's row is refreshed, which switches A off silently. If a
    /// cell that isn't the choice goes off, the choice stays and only the boxes and buttons are
    /// redrawn.
    /// </summary>
    private void OnWeaponSelectedChange(ulong guid, bool isSelected)
    {
        var wasSelected = guid == _selectedWeaponGuid;
        if (isSelected && wasSelected) return;

        if (isSelected || wasSelected)
        {
            // Must be read before the guid is overwritten, or the old cell would keep its toggle
            // on.
            var oldRow = _weaponSort_TargetType.GetIndex(_selectedWeaponGuid);
            _selectedWeaponGuid = isSelected ? guid : 0;
            _scrollView.Refresh(oldRow);
        }

        UpdateUIChoice();
    }

    private void UpdateUIChoice()
    {
        UpdateUIBasic();
        UpdateUISelected();
        UpdateButtonState();
    }

    /// <summary>The worn weapon's card keeps the place of the second box until another weapon is chosen.</summary>
    private void UpdateUIBasic()
    {
        if (OtherWeapon is null && WornWeapon is { } worn) _weaponContentBasic.SetData(worn.Guid, worn.Baseid);
        else _weaponContentBasic.SetActive(false);
    }

    private void UpdateUISelected()
    {
        var other = OtherWeapon;
        _weaponInfo_Selected.SetData(other?.Guid ?? 0);
        // Both buttons act on the worn weapon, so they give way as soon as another one is chosen.
        _btnRankUp.SetActive(other is null);
        _btnLvUp.SetActive(other is null);
    }

    private void UpdateUIEquiped() => _weaponInfo_Equiped.SetData(WornWeapon?.Guid ?? 0);

    private void UpdateButtonState() => _btnSwap.Interactable = OtherWeapon is not null;

    private void OnBtnSwap()
    {
        // Copied so that the request names the weapon that was chosen at the press, even if the
        // choice changes while the question is open.
        var guid = _selectedWeaponGuid;
        // A weapon that somebody wears is taken only after the player confirms; a free one is sent
        // for directly.
        if (_equipActorDic.ContainsKey(guid)) UIConfirm.Open(Send, onCancel: null, UITools.GetLocalizeText("ui_weapon_3"));
        else Send();

        void Send() => LogicActor.Instance.SendChangeWeapon(ActorBaseId, guid);
    }

    private void OnBtnRankUp()
    {
        if (WornWeapon is { } worn) UIWeaponRankUp.Open(worn.Guid);
    }

    private void OnBtnLvUp()
    {
        if (WornWeapon is { } worn) UIWeaponLvUp.Open(worn.Guid);
    }

    /// <summary>
    /// A refused request leaves list and choice as they are. After a success the choice returns to
    /// the worn weapon, so a weapon that was just disassembled can't stay chosen.
    /// </summary>
    private void RebuildAfter(eErrCode code)
    {
        if (code == eErrCode.eErrCode_Success) RebuildAll();
    }

    /// <summary>The rows keep their order, so that nothing jumps away under the pointer.</summary>
    private void RedrawAfterGrowth(eErrCode code)
    {
        if (code != eErrCode.eErrCode_Success) return;

        UpdateUIList();
        UpdateUIEquiped();
    }

    [RegistProtoEvent(eMsgID.eMsg_Actor_ChangeWeapon_SC)]
    private void ProcesseActorChangeWeapon(Actor_ChangeWeapon_SC reply)
    {
        RebuildAfter(reply.ErrCode);
        // Comes after the rebuild, and only for a swap that the server accepted.
        if (reply.ErrCode == eErrCode.eErrCode_Success && LogicWorld.Instance.IsWeaponAtSea(ActorBaseId))
            UITip.ShowTip("label_weapon_at_sea");
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Disassemble_SC)]
    private void ProcesseWeaponDisassemble(Weapon_Disassemble_SC reply) => RebuildAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Lock_SC)]
    private void ProcesseWeaponLock(Weapon_Lock_SC reply)
    {
        if (reply.ErrCode != eErrCode.eErrCode_Success) return;

        UpdateUIList();
        // The card's switch turns itself back after a press, so this redraw is what makes it show
        // the new lock state.
        UpdateUIBasic();
        UpdateUIEquiped();
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Upgrade_SC)]
    private void ProcesseWeaponUpgradeSc(Weapon_Upgrade_SC reply) => RedrawAfterGrowth(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_RankUp_SC)]
    private void ProcesseWeaponRankUpSc(Weapon_RankUp_SC reply) => RedrawAfterGrowth(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Evolution_SC)]
    private void ProcesseWeaponEvolutionSc(Weapon_Evolution_SC reply) => RedrawAfterGrowth(reply.ErrCode);
}
