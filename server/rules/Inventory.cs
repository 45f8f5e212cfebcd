/*
 * Turns item ids and amounts into changes of the player's save. A payment checks what is held
 * before it lowers it. A grant first notes the item as known and counts the deed, then lets the
 * item's table row choose between an actor, weapons and a plain amount. Grants can lead to further
 * grants: copies of an actor turn into its evolution item, and enough experience raises the level,
 * which brings rewards of its own.
 */
namespace LanternDrift.Server;

/// <summary>Paying and granting, whether the item id means an attribute, an actor, a weapon or something for the bag.</summary>
internal static class Inventory
{
    public static void Pay(this Turn turn, int itemId, long amount, eErrCode? whenShort = null)
    {
        var player = turn.Player;
        if (amount <= 0) return;
        // For jewels the amount held is the sum of both diamonds, so this check covers the split
        // below. The switch only picks the error, and only if the caller named none.
        Refusal.Unless(player.Amount(itemId) >= amount, whenShort ?? itemId switch
        {
            AttributeIds.Gold => eErrCode_Gold_NotEnough,
            AttributeIds.Diamond or AttributeIds.Jewel => eErrCode_Diamond_NotEnough,
            _ => eErrCode_Item_NotEnough,
        });

        if (itemId == AttributeIds.Jewel)
        {
            // Paid diamonds are touched last: with 30 diamonds and 50 paid ones, a price of 40
            // takes 30 and then 10. A part of 0 returns at once.
            var free = Math.Min(amount, player.Amount(AttributeIds.Diamond));
            turn.Pay(AttributeIds.Diamond, free);
            turn.Pay(AttributeIds.PaidDiamond, amount - free);
        }
        else
        {
            player.SetAmount(itemId, player.Amount(itemId) - amount);
        }
    }

    public static void Pay(this Turn turn, SVecI itemIds, SVecI amounts)
    {
        // Each cost is checked against what the ones before it have left, so an item listed twice
        // needs the sum of both.
        foreach (var cost in Pairs(itemIds, amounts))
            turn.Pay(cost.ItemId, cost.Amount);
    }

    /// <summary>A table's parallel lists of item ids and amounts.</summary>
    public static IEnumerable<Reward> Pairs(SVecI itemIds, SVecI amounts, long times = 1) =>
        itemIds.Zip(amounts, (id, amount) => new Reward(id, amount * times));

    /// <summary>Grants all, equal items as one sum.</summary>
    public static Reward[] Grant(this Turn turn, IEnumerable<Reward> rewards) =>
    [
        .. rewards.Where(reward => reward.ItemId != 0 && reward.Amount > 0).GroupBy(reward => reward.ItemId)
            .Select(same => turn.Grant(same.Key, same.Sum(reward => reward.Amount))),
    ];

    public static Reward Grant(this Turn turn, int itemId, long amount)
    {
        // Add answers true only the first time, so this has to happen once per grant. Attributes
        // are never entered and never count as new.
        var isFirst = !AttributeIds.Contains(itemId) && turn.Player.KnownItems.Add(itemId);
        var reward = new Reward(itemId, amount, IsNew: isFirst);
        turn.Count(Deed.ItemGained, itemId, amount);

        var row = turn.Tables.Find<CDatasetItemData>(itemId) ?? default;
        return (eItemTransformType)row.TransformType switch
        {
            eItemTransformType.Actor => GrantActor(turn, (uint)row.TransformItem[0], reward),
            eItemTransformType.Weapon => GrantWeapons(turn, (uint)row.TransformItem[0], reward),
            _ => GrantAmount(turn, reward),
        };
    }

    /// <summary>An actor never goes without a weapon: the first battle of a run is fought with the leader's alone.</summary>
    public static void AddActor(this Turn turn, uint baseId)
    {
        // The weapon comes first, because the actor stores its guid.
        var weapon = turn.AddWeapon((uint)turn.Tables.Get<CDatasetActorData>(baseId).DefaultWeapon);
        var actor = new SavedActor { Guid = turn.Player.NextGuid(), BaseId = baseId, WeaponGuid = weapon.Guid, Time = turn.Now };
        turn.Player.Actors.Add(actor);
    }

    public static SavedWeapon AddWeapon(this Turn turn, uint baseId)
    {
        var weapon = new SavedWeapon { Guid = turn.Player.NextGuid(), BaseId = baseId, Time = turn.Now };
        turn.Player.Weapons.Add(weapon);
        return weapon;
    }

    private static Reward GrantActor(Turn turn, uint baseId, Reward reward)
    {
        var isNew = turn.Player.ActorOf(baseId) is null;
        if (isNew) turn.AddActor(baseId);

        var shard = turn.Tables.Get<CDatasetActorData>(baseId).EvolutionItem;
        // A new actor uses up one of the amount: 3 copies leave 2 for the evolution item, while an
        // owned actor turns all 3 into it. The list form of Grant drops the 0 that a single new
        // copy leaves.
        turn.Grant([new Reward(shard, reward.Amount - (isNew ? 1 : 0))]);
        return reward with { IsNew = isNew, InsteadItemId = isNew ? 0 : shard };
    }

    private static Reward GrantWeapons(Turn turn, uint baseId, Reward reward)
    {
        // Asked before the loop adds any. Weapons that came straight through AddWeapon, such as an
        // actor's default one, are not among the known items, so the owned ones are searched too.
        var isNew = reward.IsNew && !turn.Player.Weapons.Exists(weapon => weapon.BaseId == baseId);
        for (var i = 0; i < reward.Amount; i++)
            turn.AddWeapon(baseId);

        return reward with { IsNew = isNew };
    }

    private static Reward GrantAmount(Turn turn, Reward reward)
    {
        var player = turn.Player;
        // SetAmount refuses jewels, so they are stored as diamonds, though the returned reward
        // still names jewels.
        var heldAs = reward.ItemId == AttributeIds.Jewel ? AttributeIds.Diamond : reward.ItemId;
        player.SetAmount(heldAs, player.Amount(heldAs) + reward.Amount, turn.Now);
        if (reward.ItemId == AttributeIds.Experience) RaisePlayerLevel(turn);
        return reward;
    }

    /// <summary>The experience attribute is what the player has gathered within the present level.</summary>
    private static void RaisePlayerLevel(Turn turn)
    {
        var player = turn.Player;
        // Read afresh on each pass. If two levels need 100 and 120, then 250 experience rises
        // twice and leaves 30, rewards aside.
        while (turn.Tables.Find<CDatasetLevelData>((int)player.Amount(AttributeIds.Level)) is { } row
            && player.Amount(AttributeIds.Experience) >= row.EXP)
        {
            if (turn.Tables.Find<CDatasetLevelData>(row.LV + 1) is null)
            {
                // At the last level the experience stops at the full amount of its row, and the
                // rest is dropped.
                player.SetAmount(AttributeIds.Experience, row.EXP);
                return;
            }

            turn.Pay(AttributeIds.Experience, row.EXP);
            player.SetAmount(AttributeIds.Level, row.LV + 1);
            // Comes after the payment and the new level, since a reward of experience enters this
            // method again and must find both settled.
            turn.Grant(Pairs(row.RewardItem, row.RewardCount));
        }
    }
}
