using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>
/// Shows one owned weapon. A box has the heading, the values, or both; those that do more derive from this one.
/// </summary>
public class WeaponBox : Component
{
    [Bound] private Label? _textName;
    [Bound] private Image? _imgWeaponType;
    [Bound] private Image? _imgDmgType;
    [Bound] private List<Image> _imgRarityList = [];

    [Bound] private Label? _textLv;
    [Bound] private AttrRows? _attrRows;
    [Bound] private Label? _textArsenal;

    /// <summary>Name, class, element and stars.</summary>
    public void DrawHeading(in CDatasetWeaponData row)
    {
        _textName?.Text = UITools.GetLocalizeText(row.Name);
        UITools.SetRawImage(_imgWeaponType, UITools.GetWeaponTypeImgPath((eWeaponType)row.DMClass));
        UITools.SetRawImage(_imgDmgType, UITools.GetDmgTypeImgPath((eDamageType)row.DMType));
        _imgRarityList.ShowFirst(row.Rarity);
    }

    /// <summary>The level out of the rank's cap, the attributes, and what the weapon does in battle.</summary>
    /// <returns>False when one of the weapon's table rows is missing. Then nothing changes.</returns>
    public bool TryDrawValues(WeaponObj weapon)
    {
        if (GameDataManager.GetData<CDatasetWeapon_lvData>(weapon.Lv) is null) return false;
        if (WeaponGrowth.GetArsenalText(weapon.Baseid) is not { } arsenalText) return false;

        _textLv?.Text = UITools.GetLocalizeText("ui_general_4", weapon.Lv, LogicWeapon.GetMaxLv(weapon.Baseid, weapon.Rank));
        _attrRows?.ShowWeapon(weapon);
        _textArsenal?.Text = arsenalText;
        return true;
    }
}
