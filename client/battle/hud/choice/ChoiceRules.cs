using static LanternDrift.Client.LogicWorld;
using static LanternDrift.Records.GlobalDefine;

namespace LanternDrift.Client;

/// <summary>Which cards a choice may offer. The balance run follows the same rules: change its <c>Deck</c> with them.</summary>
internal static class ChoiceRules
{
    /// <summary>For so many level-ups only the weapons that anybody can find are offered.</summary>
    private const int CommonOnlyLevelsVariable = 12;

    private static LogicWorld Battle => LogicWorld.Instance;

    /// <summary>The members who still wait, as long as there is room for the weapon that they bring.</summary>
    public static IEnumerable<int> NewMembers()
    {
        if (IsFull(WeaponsOfSquad(), BattleCommonWeaponMax)) return [];

        return from member in Battle._ActorArsenals
               where member.Value.Count == 0 && FirstWeaponOf(member.Key) is not null
               select member.Key;
    }

    /// <summary>What a member joins with: the weapon that it wears, else the first that it could find.</summary>
    public static BattleSelectItemData? FirstWeaponOf(int actorID)
    {
        var own = Battle._BattleSelectList.FindAll(item => item.FromActor == actorID);
        return own.Find(item => item.WeaponGUID != 0) ?? own.Find(item => !item.SupportItem && !item.StageDefault);
    }

    /// <summary>All weapons that could be taken, raised or merged now, in a random order.</summary>
    public static IEnumerable<BattleSelectItemData> Weapons(int battleLevel, Random random)
    {
        var onlyCommon = battleLevel <= GameDataManager.GetVarInt(CommonOnlyLevelsVariable) + 1;
        var candidates = WeaponsOfSquad().Where(item => !onlyCommon || IsCommon(item));
        return Draw([.. candidates], BattleCommonWeaponMax, random).Where(item => CanGrow(item) || CanMerge(item));
    }

    /// <summary>All supports that could be taken or raised now, in a random order.</summary>
    public static IEnumerable<BattleSelectItemData> Supports(Random random)
    {
        var candidates = Battle._BattleSelectList.Where(item => item.SupportItem && (item.StageDefault || HasJoined(item)));
        return Draw([.. candidates], BattleCommonSupportMax, random).Where(CanGrow);
    }

    /// <summary>Whether any member carries this weapon.</summary>
    public static bool IsCarried(int weaponID) =>
        Battle._ActorArsenals.Values.Any(arsenal => arsenal.Exists(entry => entry.Value.baseid == weaponID));

    private static IEnumerable<BattleSelectItemData> WeaponsOfSquad() =>
        Battle._BattleSelectList.Where(item => !item.SupportItem && !item.StageDefault && HasJoined(item));

    /// <summary>Those of living members. With no room left, only those that are carried already.</summary>
    private static IEnumerable<BattleSelectItemData> Draw(BattleSelectItemData[] candidates, int room, Random random)
    {
        var isFull = IsFull(candidates, room);
        random.Shuffle(candidates);
        return from item in candidates
               where !isFull || item.ToActor != 0
               where Actor.FindByID(item.FromActor) is { _Dead: false }
               select item;
    }

    private static bool IsFull(IEnumerable<BattleSelectItemData> items, int room) =>
        items.Count(item => item.ToActor != 0) >= room;

    private static bool HasJoined(BattleSelectItemData item) => Actor.FindByID(item.FromActor) is not null;

    private static bool IsCommon(BattleSelectItemData item) =>
        item.WeaponData.WeaponType == (int)GlobalEnum.eWeaponType.CommonWeapon;

    private static ArsenalWeaponData? EntryOf(BattleSelectItemData item) =>
        Battle.GetArsenalWeaponData(item.FromActor, item.WeaponGUID, item.WeaponID)?.Value;

    private static bool CanGrow(BattleSelectItemData item) =>
        EntryOf(item) is not { } entry || !CheckArsenalMax(entry.arsenalID, (int)entry.arsenalLV + 1);

    private static bool CanMerge(BattleSelectItemData item)
    {
        if (EntryOf(item) is not { } entry || BattleRows.Arsenal(entry.arsenalID) is not { } arsenal) return false;

        var isMerged = Battle._WeaponCombineData.Exists(
            merge => merge.Value.ActorID == item.FromActor && merge.Value.WeaponID == item.WeaponID);
        return !isMerged && arsenal.CombineWeapon.Any(IsCarried);
    }
}
