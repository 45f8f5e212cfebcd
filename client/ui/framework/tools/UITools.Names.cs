/*
 * Maps enumeration values to text keys, colours and icon addresses. The name methods pick a key
 * and let GetLocalizeText turn it into text, which gives the empty text for the null of an
 * unlisted value. The colour methods parse the same hex strings that markup can use, so both
 * agree. SetSigns joins the icon addresses with SetRawImage to show or hide a pair of images.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

// The names, colours and icons of the game's enumerations. A value without a name or an icon gives the empty text.
public static partial class UITools
{
    /// <summary>
    /// Beyond every index of the order list, which run from 0 to 24, so that unlisted attributes
    /// sort last.
    /// </summary>
    private const int UnlistedOrder = 999;

    /// <summary>The numbers of the texts "ui_attributes_", in the order of <see cref="eBattleAttr"/>.</summary>
    private static readonly int[] _battleAttrTexts =
        [3, 4, 7, 5, 9, 19, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 21, 11, 13, 14, 15, 16, 17, 32, 33, 34, 35, 36, 37];

    /// <summary>
    /// The position in this array is the rank that GetBattleAttrOrder returns, so moving an entry
    /// changes both the list and the sorting.
    /// </summary>
    private static readonly eBattleAttr[] _battleAttrOrder =
    [
        eBattleAttr.HPMax, eBattleAttr.Attack, eBattleAttr.Defend, eBattleAttr.Critical, eBattleAttr.CriticalDM,
        eBattleAttr.MassDM, eBattleAttr.AirDM, eBattleAttr.HeatDM, eBattleAttr.FreezeDM,
        eBattleAttr.ElectricityDM, eBattleAttr.PoisonDM,
        eBattleAttr.DMClassA, eBattleAttr.DMClassB, eBattleAttr.DMClassC, eBattleAttr.DMClassD,
        eBattleAttr.RESMass, eBattleAttr.RESAir, eBattleAttr.RESHeat, eBattleAttr.RESFreeze, eBattleAttr.RESElectricity,
        eBattleAttr.RESPoison, eBattleAttr.RESClassA, eBattleAttr.RESClassB, eBattleAttr.RESClassC, eBattleAttr.RESClassD,
    ];

    /// <summary>The attributes that screens show, in their order.</summary>
    public static IReadOnlyList<eBattleAttr> GetBattleAttrOrderList() => _battleAttrOrder;

    /// <summary>
    /// HPMax gives 0 and Attack 1. IndexOf returns -1 for an attribute that isn't listed, which the
    /// pattern turns into UnlistedOrder.
    /// </summary>
    public static int GetBattleAttrOrder(eBattleAttr attr) =>
        Array.IndexOf(_battleAttrOrder, attr) is >= 0 and var place ? place : UnlistedOrder;

    /// <summary>
    /// The cast to uint makes a negative value huge, so one comparison guards both ends of the
    /// array. The value 2, for example, reads the number 7 and asks for "ui_attributes_7". A new
    /// enumeration member needs its number at the same index, or it has no name.
    /// </summary>
    public static string GetBattleAttrName(eBattleAttr attr) =>
        (uint)attr < _battleAttrTexts.Length ? GetLocalizeText($"ui_attributes_{_battleAttrTexts[(int)attr]}") : "";

    /// <summary>A key, not yet a text.</summary>
    public static string GetDefaultTeamName(long teamId) => $"ui_team_{(teamId is >= 1 and <= 10 ? teamId + 3 : 13)}";

    public static string SkillTypeToLocalizeText(eSkillType type) => GetLocalizeText(type switch
    {
        eSkillType.Battle => "ui_skill_2",
        eSkillType.Ultimate => "ui_skill_1",
        eSkillType.Passive => "ui_skill_3",
        _ => null,
    });

    /// <summary>
    /// Criteria that weapons or items share with actors use the same keys there, so rewording one
    /// text changes it in each of those lists.
    /// </summary>
    public static string GetFilterName_SortByActor(eSortByActor sortBy) => GetLocalizeText(sortBy switch
    {
        eSortByActor.Lv => "ui_filter_1",
        eSortByActor.Rare => "ui_filter_3",
        eSortByActor.GetTime => "ui_filter_4",
        eSortByActor.EvoLv => "ui_filter_5",
        eSortByActor.DmgType => "ui_filter_6",
        eSortByActor.WeaponType => "ui_filter_7",
        eSortByActor.Hp => "ui_filter_8",
        eSortByActor.Defend => "ui_filter_9",
        eSortByActor.Atk => "ui_filter_10",
        eSortByActor.Rank => "ui_filter_11",
        _ => null,
    });

    public static string GetFilterName_SortByWeapon(eSortByWeapon sortBy) => GetLocalizeText(sortBy switch
    {
        eSortByWeapon.Lv => "ui_filter_1",
        eSortByWeapon.Rare => "ui_filter_3",
        eSortByWeapon.GetTime => "ui_filter_4",
        eSortByWeapon.EvoLv => "ui_filter_5",
        eSortByWeapon.WeaponType => "ui_filter_7",
        eSortByWeapon.Hp => "ui_filter_8",
        eSortByWeapon.Defend => "ui_filter_9",
        eSortByWeapon.Atk => "ui_filter_10",
        _ => null,
    });

    public static string GetFilterName_SortByItem(eSortByItem sortBy) => GetLocalizeText(sortBy switch
    {
        eSortByItem.Category => "ui_filter_2",
        eSortByItem.Rare => "ui_filter_3",
        eSortByItem.GetTime => "ui_filter_4",
        _ => null,
    });

    /// <summary>
    /// ClassC and ClassE share one text, as do ClassD and ClassF, so a caption alone doesn't tell
    /// which of the two is meant.
    /// </summary>
    public static string GetFilterName_WeaponType(eWeaponType type) => GetLocalizeText(type switch
    {
        eWeaponType.ClassA => "ui_filter_12",
        eWeaponType.ClassB => "ui_filter_13",
        eWeaponType.ClassC or eWeaponType.ClassE => "ui_filter_14",
        eWeaponType.ClassD or eWeaponType.ClassF => "ui_filter_15",
        eWeaponType.CommonWeapon => "ui_filter_16",
        eWeaponType.CommonSupport => "ui_filter_17",
        _ => null,
    });

    /// <summary>
    /// The key numbers don't follow the rarity: 1 and 2 lead to 26 and 27, but 3 to 5 lead to 18 to
    /// 20. They can't be computed from it.
    /// </summary>
    public static string GetFilterName_Rarity(int rarity) => GetLocalizeText(rarity switch
    {
        1 => "ui_filter_26",
        2 => "ui_filter_27",
        3 => "ui_filter_18",
        4 => "ui_filter_19",
        5 => "ui_filter_20",
        _ => null,
    });

    /// <summary>
    /// Support borrows the text that GetFilterName_WeaponType uses for CommonSupport.
    /// </summary>
    public static string GetFilterName_DmgType(eDamageType type) => GetLocalizeText(type switch
    {
        eDamageType.Support => "ui_filter_17",
        eDamageType.Mass => "ui_filter_28",
        eDamageType.Air => "ui_filter_29",
        eDamageType.Heat => "ui_filter_30",
        eDamageType.Freeze => "ui_filter_31",
        eDamageType.Electricity => "ui_filter_32",
        _ => null,
    });

    public static string GetFilterName_Other(eOtherFilter filter) => GetLocalizeText(filter switch
    {
        eOtherFilter.All => "ui_filter_21",
        eOtherFilter.Evolution => "ui_filter_22",
        eOtherFilter.RankUp => "ui_filter_23",
        eOtherFilter.SkillUp => "ui_filter_24",
        _ => null,
    });

    public static string GetFilterName_All() => GetFilterName_Other(eOtherFilter.All);

    /// <summary>
    /// A rarity outside 1 to 5 gets the dark grey, so callers have a usable colour for any number.
    /// </summary>
    public static string GetRarityHex(int rarity) =>
        rarity switch { 1 => "#394243", 2 => "#00af19", 3 => "#62a1ff", 4 => "#a28fec", 5 => "#ffae00", _ => "#303030" };

    public static Color GetRarityColor(int rarity) => ColorOf(GetRarityHex(rarity));

    public static string GetDmgTypeHex(eDamageType type) => type switch
    {
        eDamageType.Mass => "#E7E3BF",
        eDamageType.Air => "#C6E7BF",
        eDamageType.Heat => "#E7C2BF",
        eDamageType.Freeze => "#BFE7E3",
        eDamageType.Electricity => "#BFC6E7",
        eDamageType.Poison => "#E7BFE6",
        _ => "#000000",
    };

    public static Color GetDmgTypeColor(eDamageType type) => ColorOf(GetDmgTypeHex(type));

    /// <summary>
    /// The range check goes by the numbers of the enumeration, and the file name carries that
    /// number instead of the member's name. A member added between ClassA and ClassF therefore
    /// needs a picture under its own number.
    /// </summary>
    public static string GetWeaponTypeImgPath(eWeaponType type) =>
        type is >= eWeaponType.ClassA and <= eWeaponType.ClassF ? $"AddressableBundle/Icon/UI/WeaponType{(int)type}.png" : "";

    /// <summary>
    /// The zero before the number is fixed text: type 2 gives "Attributes02.png", and a type 10
    /// would give "Attributes010.png".
    /// </summary>
    public static string GetDmgTypeImgPath(eDamageType type) =>
        type is >= eDamageType.Mass and <= eDamageType.Poison ? $"AddressableBundle/Icon/UI/Attributes0{(int)type}.png" : "";

    /// <summary>Shows a kind of weapon and an element by their numbers in the tables. One that has no sign is hidden.</summary>
    public static void SetSigns(Image weaponSign, int weaponType, Image elementSign, int damageType)
    {
        // The casts accept any number. One outside the range of icons yields the empty address,
        // and SetSign hides the image.
        SetSign(weaponSign, GetWeaponTypeImgPath((eWeaponType)weaponType));
        SetSign(elementSign, GetDmgTypeImgPath((eDamageType)damageType));
    }

    /// <param name="hex">Such as "#FF0000".</param>
    public static Color ColorOf(string hex) => Color.TryParse(hex, out var color) ? color : Color.Black;

    private static void SetSign(Image sign, string address)
    {
        // Set on each call, so that an image hidden for a former entry comes back when the next
        // one has a sign.
        sign.SetActive(address != "");
        // Called for an empty address too, since SetRawImage then still raises its request number,
        // and a picture on its way for the former entry is dropped on arrival.
        SetRawImage(sign, address, hideWhenFailed: true);
    }
}
