using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>A weapon's attributes and experience as the roster shows them.</summary>
public static class CalculateWeapon
{
    public static WeaponAttr GetAttr(eBattleAttr attr, uint weaponBaseId, uint weaponLv, uint weaponRank) =>
        GetAttr(attr, GameDataManager.GetData<CDatasetWeaponData>(weaponBaseId), weaponLv, weaponRank);

    public static WeaponAttr GetAttr(eBattleAttr attr, CDatasetWeaponData? weaponData, uint weaponLv, uint weaponRank) =>
        weaponData is { } row
            ? new(attr) { AttrValue = Formulas.WeaponValue(GameDataManager.Records, attr, row, weaponLv, weaponRank) }
            : new(attr);

    public static uint GetNeedExp(CDatasetWeaponData weaponData, CDatasetWeapon_lvData weaponLvData) =>
        Formulas.WeaponNeedExp(weaponData, weaponLvData);

    public static uint GetNeedExp(uint weaponBaseId, uint weaponLv) =>
        Formulas.WeaponNeedExp(GameDataManager.Records, weaponBaseId, weaponLv);

    internal static string PercentText(float value) => UITools.GetLocalizeText("ui_general_5", [$"{value:f1}"]);

    public struct WeaponAttr(eBattleAttr attr)
    {
        public eBattleAttr Attr = attr;
        public float AttrValue;

        /// <param name="combine">Makes no difference: a weapon has one share.</param>
        public readonly string ToString(bool combine) =>
            Formulas.IsMain(Attr) ? $"{Math.Floor(AttrValue)}" : PercentText(AttrValue);
    }
}
