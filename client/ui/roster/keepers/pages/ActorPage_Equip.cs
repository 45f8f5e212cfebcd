/*
 * Fills a row of icons from the actor's table row and describes the one that is chosen. UpdateUI
 * fills the icons first and then chooses the first shown one; SetPageParam chooses by id among the
 * shown icons, so it needs them filled already. Both go through Select, while a tap reaches
 * OnEquipToggle straight from the icon.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The weapons that can turn up for the actor in battle, each from a certain rank on.</summary>
public sealed class ActorPage_Equip : ActorPageBase
{
    [Bound] private List<EquipIcon> _equipIconList = [];
    [Bound] private Label _textWeaponName = null!;
    [Bound] private Label _textWeaponType = null!;
    [Bound] private Label _textDescription = null!;
    [Bound] private Image _imgWeaponType = null!;
    [Bound] private Image _imgDmgType = null!;

    private uint _selectedWeaponId;

    private IEnumerable<EquipIcon> ShownIcons => _equipIconList.Where(icon => icon.SceneObject.Active);

    public override ActorPageMgr.ePageType GetPageType() => ActorPageMgr.ePageType.Equip;

    public override void UpdateUI()
    {
        UpdateEquipIcon();
        Select(ShownIcons.FirstOrDefault());
    }

    /// <param name="param">The weapon to choose, by its table id.</param>
    public override void SetPageParam(ulong param) => Select(ShownIcons.FirstOrDefault(icon => icon.WeaponBaseId == param));

    public void UpdateEquipIcon()
    {
        // Hides the icons of the previous actor, so that one with fewer weapons, or without a
        // table row, leaves none behind.
        _equipIconList.ShowFirst(0);
        if (ActorRow is not { } row) return;

        var rank = GrowthState.Of(OwnedActor).Rank;
        // Zip stops at the shortest of the three lists: four icons, three weapons and three ranks
        // fill three icons.
        foreach (var (icon, weaponId, neededRank) in _equipIconList.Zip(row.SubWeapon, row.SubWeaponRank))
        {
            icon.SetBaseId((uint)weaponId);
            // With a needed rank of 3, an actor of rank 2 sees a lock and one of rank 3 doesn't.
            icon.SetLock(rank < neededRank, UITools.GetLocalizeText("ui_skill_6", neededRank));
            icon.SetActive(true);
        }
    }

    public void OnEquipToggle(uint weaponId)
    {
        _selectedWeaponId = weaponId;
        if (GameDataManager.GetData<CDatasetWeaponData>(_selectedWeaponId) is not { } row) return;
        if (WeaponGrowth.GetArsenalText(_selectedWeaponId) is not { } description)
        {
            HideUI();
            return;
        }

        _textWeaponName.Text = UITools.GetLocalizeText(row.Name);
        _textWeaponType.Text = UITools.GetFilterName_WeaponType((eWeaponType)row.WeaponType);
        _textDescription.Text = description;
        UITools.SetSigns(_imgWeaponType, row.DMClass, _imgDmgType, row.DMType);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var icon in _equipIconList)
            icon.SetToggleEvent(OnEquipToggle);
    }

    private void Select(EquipIcon? icon)
    {
        if (icon is null) return;

        // Switched silently, so that the toggle's listener doesn't describe the weapon as well.
        // The direct call below also works when the toggle was on already.
        icon.SetToggleIsOn(true, withoutNotify: true);
        OnEquipToggle(icon.WeaponBaseId);
    }
}
