/*
 * Runs the weapon screen as a shell around two page objects that share one scroll view and one set
 * of boxes. Calls such as RemakeWeaponSort and UpdateUIPage are passed on to the page in
 * _currentWeaponPage, and the pages call back through ShowRows, ShowSortChoice, ShowDetails and
 * the Content_ properties. A full refresh has a fixed order: remake the sort keys, sort them, show
 * the rows, then redraw the boxes. Opening, mode and filter messages and server replies each run
 * that chain or a part of it.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>
/// The player's weapons beside the chosen one's boxes. What the list holds and what a choice means is up to the current
/// page: all weapons, or the twins of the one that is to evolve.
/// </summary>
[UITypeArribute(eUIType.UIWeaponList)]
public sealed class UIWeaponList : UIListPanel
{
    public const string Address = "AddressableBundle/UI/UIWeapon/UIWeapon" + Template.Extension;

    private readonly WeaponPage_Normal _weaponPage_Normal;
    private readonly WeaponPage_Evolution _weaponPage_Evolution;

    [Bound] private Button _btnRecycle = null!;

    /// <summary>Around all three boxes, which stay hidden while no weapon is chosen.</summary>
    [Bound] private SceneObject _bgDetails = null!;

    /// <summary>
    /// Both pages live as long as the panel, so the normal page keeps its SelectedGuid while the
    /// evolution page is in front.
    /// </summary>
    private WeaponPageBase _currentWeaponPage;
    private eWeaponList_UIMode _eUIMode;

    public UIWeaponList()
    {
        _weaponPage_Normal = new WeaponPage_Normal(this);
        _weaponPage_Evolution = new WeaponPage_Evolution(this);
        _currentWeaponPage = _weaponPage_Normal;
    }

    [Bound] public WeaponContent_Basic Content_Basic { get; set; } = null!;

    [Bound] public WeaponContent_Status Content_Status { get; set; } = null!;

    [Bound] public WeaponContent_Evolution Content_Evolution { get; set; } = null!;

    public RecyclingList ScrollView => _scrollView;

    /// <summary>The base id of the actor that wears a weapon, by the weapon's guid. Nobody changes weapons here.</summary>
    public Dictionary<ulong, uint> EquipActorDic { get; private set; } = [];

    /// <param name="preselectGuid">0 for the first row.</param>
    public static void Open(ulong preselectGuid = 0) => UIManager.OpenUIPanel<UIWeaponList>(Address, panel =>
    {
        if (preselectGuid != 0) panel.SetPreselectGuid(preselectGuid);
    });

    /// <summary>Switches the weapon screen, if it is open.</summary>
    public static void AskForMode(eWeaponList_UIMode mode) =>
        UIManager.SendUIMsg(UIMsgId.WeaponList_UIMode, EventParam<eWeaponList_UIMode>.Set(mode));

    /// <summary>
    /// A guid set here outlasts the normal page's Start, which picks the first row only while
    /// SelectedGuid is 0.
    /// </summary>
    public void SetPreselectGuid(ulong preselectGuid)
    {
        _weaponPage_Normal.SelectedGuid = preselectGuid;
        _weaponPage_Normal.UpdateUIPage();
    }

    /// <param name="awake">Sets everything up even if that is the mode already.</param>
    public void SetUIMode(eWeaponList_UIMode mode, bool awake)
    {
        // The awake flag gets past this test on opening, when the field may already equal the mode
        // although no box has been switched yet.
        if (!awake && mode == _eUIMode) return;

        _eUIMode = mode;
        var isEvolving = mode == eWeaponList_UIMode.Evolution;
        if (isEvolving)
        {
            // The weapon chosen in the normal list becomes the target, and the choice of material
            // starts empty, so a twin picked for an earlier target can't carry over.
            _weaponPage_Evolution.TargetGuid = _weaponPage_Normal.SelectedGuid;
            _weaponPage_Evolution.SelectedGuid = 0;
        }

        // From here on the forwarding methods reach the new page. No rows are drawn yet: the
        // caller must rebuild the list, as OnStart and OnWeaponList_UIMode do.
        _currentWeaponPage = isEvolving ? _weaponPage_Evolution : _weaponPage_Normal;
        _btnRecycle.SetActive(!isEvolving);
        Content_Status.SetActive(!isEvolving);
        Content_Evolution.SetActive(isEvolving);
    }

    public override void ShowFilter() => _currentWeaponPage.ShowFilter();

    public void RemakeWeaponSort() => _currentWeaponPage.RemakeWeaponSort();

    public void ResortWeaponSort() => _currentWeaponPage.ResortWeaponSort(IsReverse);

    public void UpdateUIFilter() => _currentWeaponPage.UpdateUIFilter();

    public void UpdateUIList() => _currentWeaponPage.UpdateUIList();

    public void UpdateUIPage() => _currentWeaponPage.UpdateUIPage();

    internal void ShowRows(int count, Action<WeaponIconItem, int> fill)
    {
        // The pages share the scroll view but fill cells differently, so the callback is set anew
        // with each count. Otherwise the rows after a mode switch would still be filled by the
        // page that was left.
        _scrollView.SetFill(fill);
        ShowRows(count);
    }

    internal void ShowSortChoice(eSortByWeapon sortBy) => _textFilter?.Text = UITools.GetFilterName_SortByWeapon(sortBy);

    internal void ShowDetails(bool shown) => _bgDetails.Active = shown;

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnRecycle.Clicked += UIRecycle.Open;
        // Has to be ready before the normal page remakes its list, because that page takes the
        // keys of this dictionary as its top block.
        EquipActorDic = WornWeapons.Collect();
    }

    protected override void OnStart()
    {
        SetUIMode(eWeaponList_UIMode.Normal, awake: true);
        // Start fills rows and boxes but doesn't name the sort choice on the filter button, hence
        // the separate call after it.
        _currentWeaponPage.Start();
        UpdateUIFilter();
    }

    protected override void OnDirectionChanged()
    {
        // A new direction changes the order of the keys but not which weapons are listed, so
        // Remake is left out.
        ResortWeaponSort();
        UpdateUIList();
    }

    protected override void OnLoggedInAgain()
    {
        // If the chosen weapon is no longer in the store, 0 lets the normal page's Start choose
        // the first row again.
        if (LogicWeapon.Instance.DataMgrGuid.Get(_weaponPage_Normal.SelectedGuid) is null) _weaponPage_Normal.SelectedGuid = 0;
        _currentWeaponPage.Start();
    }

    private void RebuildList()
    {
        RemakeWeaponSort();
        ResortWeaponSort();
        UpdateUIList();
    }

    /// <summary>
    /// Sort keys are built from the weapon during Remake, so after a weapon is created, upgraded,
    /// ranked up or evolved, a redraw alone would sort by old values. A refused request leaves the
    /// screen as it was.
    /// </summary>
    private void RebuildAfter(eErrCode code)
    {
        if (code != eErrCode.eErrCode_Success) return;

        RebuildList();
        UpdateUIPage();
    }

    /// <summary>
    /// The message needs no payload, since each page reads its sort choice from its own filter
    /// class. The boxes aren't redrawn: a chosen weapon that the new filter hides stays chosen.
    /// </summary>
    [RegistUIMsg(UIMsgId.ApplyWeaponFilter)]
    private void OnApplyWeaponFilter(EventParamBase param)
    {
        RebuildList();
        UpdateUIFilter();
    }

    [RegistUIMsg(UIMsgId.WeaponList_UIMode)]
    private void OnWeaponList_UIMode(EventParamBase param)
    {
        if (param is not EventParam<eWeaponList_UIMode> { v0: var mode }) return;

        SetUIMode(mode, awake: false);
        RebuildList();
        UpdateUIFilter();
        UpdateUIPage();

        // The few twins have taken the long list back to its top.
        if (mode == eWeaponList_UIMode.Normal) _weaponPage_Normal.ScrollToSelected();
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Create_SC)]
    private void ProcesseWeaponCreateSc(Weapon_Create_SC reply) => RebuildAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Upgrade_SC)]
    private void ProcesseWeaponUpgradeSc(Weapon_Upgrade_SC reply) => RebuildAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_RankUp_SC)]
    private void ProcesseWeaponRankUpSc(Weapon_RankUp_SC reply) => RebuildAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Evolution_SC)]
    private void ProcesseWeaponEvolutionSc(Weapon_Evolution_SC reply) => RebuildAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Lock_SC)]
    private void ProcesseWeaponLock(Weapon_Lock_SC reply)
    {
        if (reply.ErrCode != eErrCode.eErrCode_Success) return;

        // Redraws rows and boxes from the store without remaking the keys, so the list keeps its
        // order and its place.
        UpdateUIList();
        UpdateUIPage();
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Disassemble_SC)]
    private void ProcesseWeaponDisassemble(Weapon_Disassemble_SC reply)
    {
        if (reply.ErrCode != eErrCode.eErrCode_Success) return;

        // Clearing the choice makes the normal page's Start take the first row of the rebuilt
        // list, whichever weapons were taken apart.
        _weaponPage_Normal.SelectedGuid = 0;
        _currentWeaponPage.Start();
    }
}
