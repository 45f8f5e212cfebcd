using static LanternDrift.Client.LogicWorld;

namespace LanternDrift.Client;

/// <summary>Lays the squad's weapons and supports before <see cref="CardRules"/>, and says who is still to join.</summary>
internal static class ChoiceRules
{
    private static LogicWorld Battle => LogicWorld.Instance;

    /// <summary>The members who still wait, as long as there is room for the weapon that they bring.</summary>
    public static IEnumerable<int> NewMembers()
    {
        if (!CardRules.HasRoom(WeaponsOfSquad())) return [];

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

    /// <inheritdoc cref="CardRules.Weapons"/>
    public static IEnumerable<BattleSelectItemData> Weapons(int battleLevel, Random random) =>
        CardRules.Weapons(WeaponsOfSquad(), battleLevel, GameDataManager.Records, random).Select(card => card.Item);

    /// <inheritdoc cref="CardRules.Supports"/>
    public static IEnumerable<BattleSelectItemData> Supports(Random random)
    {
        var supports = Battle._BattleSelectList.Where(item => item.SupportItem && (item.StageDefault || HasJoined(item)));
        return CardRules.Supports(supports.Select(item => new Card(item)), random).Select(card => card.Item);
    }

    /// <summary>Whether any member carries this weapon.</summary>
    public static bool IsCarried(int weaponID) =>
        Battle._ActorArsenals.Values.Any(arsenal => arsenal.Exists(entry => entry.Value.baseid == weaponID));

    private static IEnumerable<Card> WeaponsOfSquad() =>
        from item in Battle._BattleSelectList
        where !item.SupportItem && !item.StageDefault && HasJoined(item)
        select new Card(item);

    private static bool HasJoined(BattleSelectItemData item) => Actor.FindByID(item.FromActor) is not null;

    private readonly record struct Card(BattleSelectItemData Item) : ICard
    {
        public bool IsFound => Item.WeaponData.WeaponType == (int)GlobalEnum.eWeaponType.CommonWeapon;

        public bool IsHeld => Item.ToActor != 0;

        public bool IsAtHand => Actor.FindByID(Item.FromActor) is { _Dead: false };

        public bool CanGrow => Entry is not { } entry || !CheckArsenalMax(entry.arsenalID, (int)entry.arsenalLV + 1);

        public bool CanMerge => !IsMerged && Entry is { } entry && BattleRows.Arsenal(entry.arsenalID) is { } arsenal
            && arsenal.CombineWeapon.Any(IsCarried);

        private LogicWorld.ArsenalWeaponData? Entry =>
            Battle.GetArsenalWeaponData(Item.FromActor, Item.WeaponGUID, Item.WeaponID)?.Value;

        private bool IsMerged
        {
            get
            {
                var actor = Item.FromActor;
                var weapon = Item.WeaponID;
                return Battle._WeaponCombineData.Exists(merge => merge.Value.ActorID == actor && merge.Value.WeaponID == weapon);
            }
        }
    }
}
