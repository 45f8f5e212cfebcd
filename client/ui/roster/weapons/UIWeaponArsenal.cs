/*
 * Shows one line of text for each level a weapon kind can reach in battle. Open hands the weapon's
 * base id to SetData, which stores it and redraws. UpdateUI then finds the weapon's table row,
 * clones lines until there are enough, and fills them from consecutive arsenal rows.
 */
namespace LanternDrift.Client;

/// <summary>Lists the levels that a kind of weapon can climb during a battle.</summary>
public sealed class UIWeaponArsenal : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIWeapon/UIWeaponArsenal" + Template.Extension;

    [Bound] private SceneObject _bgWeaponArsenalAttr = null!;
    [Bound] private Button _btnClose = null!;

    /// <summary>The first line is the original of the others.</summary>
    [Bound] private List<WeaponArsenalAttr> _WeaponArsenalAttrList = [];

    private uint _weaponBaseId;

    public static void Open(uint weaponBaseId) =>
        UIManager.OpenUIPanel<UIWeaponArsenal>(Address, panel => panel.SetData(weaponBaseId));

    public void SetData(uint weaponBaseId)
    {
        _weaponBaseId = weaponBaseId;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (GameDataManager.GetData<CDatasetWeaponData>(_weaponBaseId) is not { } row) return;

        var levels = LogicWeapon.GetMaxArsenalLv(_weaponBaseId, nowLv: 1);
        // Clones are made only for the shortfall, so a second call reuses the lines already there.
        // The list must hold its first line beforehand, as each clone copies it.
        while (_WeaponArsenalAttrList.Count < levels)
            _WeaponArsenalAttrList.Add(_bgWeaponArsenalAttr.AddCloneChild(_WeaponArsenalAttrList[0]));

        foreach (var (index, line) in _WeaponArsenalAttrList.Index())
        {
            // The weapon's row names the arsenal row of level 1 and the others follow it: index 2
            // reads row.Arsenal + 2 and is shown as level 3. The first missing row ends the
            // filling.
            if (GameDataManager.GetData<CDatasetArsenalData>(row.Arsenal + index) is not { } arsenal) break;
            line.SetAttr((uint)index + 1, UITools.GetLocalizeText(arsenal.Description));
        }
    }

    protected override void OnCreate() => _btnClose.Clicked += Close;
}
