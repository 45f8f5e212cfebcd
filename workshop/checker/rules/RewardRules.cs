/*
 * Checks that items lead to something, that what players need can be earned, and that the draws
 * fit their screen. Two ideas of giving are kept apart: _sources names columns that give an item
 * at all, for KeepersAndWeaponsCanBeHad and CostsCanBeEarned, while GivenAgain looks only at the
 * screen an item's Access points to, for SourcesGiveTheItem. GivenAgain passes stages and tasks on
 * to helpers, which open drop groups with ItemsIn. The two rules for lotteries stand apart from
 * this and read gacha_config.
 */
namespace LanternDrift.Workshop;

/// <summary>Items, where they come from, and the draws.</summary>
internal static class RewardRules
{
    /// <summary>
    /// Costs of growth that have to be payable. Another column of costs is covered by adding it
    /// here.
    /// </summary>
    private static readonly string[] _costs = ["actor_rank: CostItem", "actor_skill: CostItem", "weapon_rank: CostItem"];

    /// <summary>
    /// Columns that give items directly. Being in a drop is enough; whether something leads to that
    /// drop isn't asked.
    /// </summary>
    private static readonly string[] _sources =
    [
        "drop: Item", "task: RewardItem", "task_main: RewardItem", "level: RewardItem", "weapon: TransformItem",
        "item: TransformItem", "actor: EvolutionItem",
    ];

    public static void ItemsTurnIntoSomething(Review review)
    {
        foreach (var item in review.All<CDatasetItemData>())
        {
            var ids = item.TransformItem;
            // The type decides what the ids name: none for Default, exactly one keeper or weapon,
            // or else one or more items. Two ids under Actor fail even if both exist.
            var (holds, reason) = (eItemTransformType)item.TransformType switch
            {
                eItemTransformType.Default => (ids.IsEmpty, "say in TransformType what it turns into"),
                eItemTransformType.Actor => (ids is [var id] && review.Has<CDatasetActorData>(id), "name one keeper"),
                eItemTransformType.Weapon => (ids is [var id] && review.Has<CDatasetWeaponData>(id), "name one weapon"),
                _ => (!ids.IsEmpty && ids.All(review.Has<CDatasetItemData>), "name the items in this pack"),
            };
            review.Require(holds, item, "TransformItem", reason);
            // An item that can be used needs something to turn into; with UseVar 0 the list may be
            // empty.
            review.Require(item.UseVar == 0 || !ids.IsEmpty, item, "UseVar",
                "using it would give nothing; leave this out");
        }
    }

    public static void KeepersAndWeaponsCanBeHad(Review review)
    {
        // Two steps: first the items that are given, then what those turn into. An item that turns
        // into a keeper but is given nowhere doesn't help that keeper.
        var given = review.Cells(_sources).SelectMany(cell => cell.Ids).ToHashSet();
        var had = review.All<CDatasetItemData>().Where(item => given.Contains(item.ID)).SelectMany(item => item.TransformItem)
            .Concat(review.Cells("player_default: TargetID", "actor: DefaultWeapon").SelectMany(cell => cell.Ids))
            .ToHashSet();

        // Only weapon types below CommonWeapon are asked for; the others need no way to be had.
        var carried = review.Cells("weapon: ID").Where(cell => cell["WeaponType"].Number < (int)eWeaponType.CommonWeapon);
        foreach (var cell in review.Cells("actor: ID").Concat(carried))
        {
            review.Require(had.Contains(cell.Number), cell,
                "no player can get it; add an item that turns into it, and put that into a drop");
        }
    }

    public static void CostsCanBeEarned(Review review)
    {
        // The same set as for keepers and weapons, but here the items themselves count and not
        // what they turn into.
        var given = review.Cells(_sources).SelectMany(cell => cell.Ids).ToHashSet();
        foreach (var cell in review.Cells(_costs))
        {
            foreach (var id in cell.Ids)
                review.Require(given.Contains(id), cell, $"nothing gives item {id}; add it to a drop or a task");
        }
    }

    /// <summary>A button that says where an item is found leads to where it is found again and again.</summary>
    public static void SourcesGiveTheItem(Review review)
    {
        // An item without Access makes no promise about a source, so it is passed over.
        foreach (var item in review.All<CDatasetItemData>().Where(item => !item.Access.IsEmpty))
        {
            var source = item.Access;
            // Looks for the item itself among what the source gives, not for a pack that would
            // turn into it.
            review.Require(GivenAgain(review, source).Contains(item.ID), item, "Access",
                $"[{string.Join(", ", source)}] doesn't give it again and again; name what does, here and in Source, or nothing");
        }
    }

    public static void LotteriesCanBeDrawn(Review review)
    {
        foreach (var lottery in review.All<CDatasetGacha_configData>())
        {
            // Both kinds of cost are checked in the same way, and the field's name goes along so
            // that the finding points at the right one.
            foreach (var (field, item) in new[] { ("CostType1", lottery.CostType1), ("CostType2", lottery.CostType2) })
                review.Require(AttributeIds.Contains(item), lottery, field,
                    "name a currency; the draw screen doesn't look into the bag");

            // Follows the first entry at each step, from lottery to group to drop. The tests run
            // from left to right and each needs the id from the one before, so their order
            // matters.
            if (lottery.Drop is not [var groupId, ..]
                || review.Find<CDatasetDrop_groupData>(groupId) is not { RandomDropID: [var dropId, ..] }
                || review.Find<CDatasetDropData>(dropId) is not { } pool)
            {
                // The condition has failed already, so this only reports. The checks below need a
                // pool, and the lottery is left.
                review.Require(false, lottery, "Drop", "name a drop group whose first RandomDropID is the pool");
                continue;
            }

            // The finding goes to the pool and not to the lottery, so a pool that two lotteries
            // share can be reported twice.
            review.Require(pool.Weights.Count == pool.Item.Count && pool.Weights.All(weight => weight > 0), pool, "Weights",
                $"lottery {lottery.ID} draws from it; give every item a weight above 0");
            // 0 stands for no guarantee. Any other id has to be in the pool itself.
            review.Require(lottery.GuaranteeItemId == 0 || pool.Item.Contains(lottery.GuaranteeItemId), lottery,
                "GuaranteeItemId",
                $"name an item of drop {pool.ID}, so that the odds show it");
        }
    }

    /// <summary>The screen shows a group as one banner with two buttons, and sorts the banners by their order.</summary>
    public static void GroupsStandTogether(Review review)
    {
        // GroupBy keeps the order of the table, so the earliest row of a group sets the Order for
        // the others.
        foreach (var group in review.All<CDatasetGacha_configData>().GroupBy(lottery => lottery.Group))
        {
            var first = group.First();
            foreach (var (index, lottery) in group.Index())
            {
                review.Require(lottery.Order == first.Order, lottery, "Order",
                    $"write {first.Order}, like lottery {first.ID} of its group");
                // The index counts from 0, so the third lottery of a group and those after it are
                // reported.
                review.Require(index < 2, lottery, "Group", "a group has two buttons; give this lottery a group of its own");
            }
        }
    }

    /// <summary>
    /// The first number of Access chooses the screen, and the length has to fit too: a stage needs
    /// three numbers, of which the second is ignored, and tasks need two. Any other form gives
    /// nothing, so SourcesGiveTheItem reports it.
    /// </summary>
    private static IEnumerable<int> GivenAgain(Review review, SVecI source) => source switch
    {
        [(int)eUIType.UIWorld, _, var stage] => GivenByStage(review, stage),
        [(int)eUIType.UITask, var type] => GivenByTasks(review, type),
        [(int)eUIType.UIRecycle] => review.Cells("weapon: TransformItem").SelectMany(cell => cell.Ids),
        [(int)eUIType.UIGacha] => review.Cells("actor: EvolutionItem").SelectMany(cell => cell.Ids),
        [(int)eUIType.UIRank] =>
            review.Cells("activity_rank_reward: RewardItem1 RewardItem2 RewardItem3 RewardItem4").SelectMany(cell => cell.Ids),
        _ => [],
    };

    private static IEnumerable<int> GivenByStage(Review review, int stageId)
    {
        // A section's key begins with its stage: 10101 / 100 is 101. The legs are found by that
        // and not through the stage's nodes.
        var legs = review.All<CDatasetStage_sectionData>().Where(section => section.ID / 100 == stageId);
        var voyage = review.Find<CDatasetStageData>(stageId)?.LoopDrop ?? default;
        // Both the voyage and its legs name drop groups, so they are joined before the groups are
        // opened. Neither ClearReward nor DropFail counts as a source here.
        return voyage.Concat(legs.SelectMany(leg => leg.Drop)).SelectMany(group => ItemsIn(review, group));
    }

    private static IEnumerable<int> GivenByTasks(Review review, int type)
    {
        var tasks = review.All<CDatasetTaskData>().Where(task => task.Type == type);
        // A task gives its items directly and through one drop group.
        return tasks.SelectMany(task => task.RewardItem.Concat(ItemsIn(review, task.RewardDrop)));
    }

    /// <summary>
    /// Fixed and random drops count alike, as this asks what can come and not how likely it is. An
    /// unknown group gives nothing.
    /// </summary>
    private static IEnumerable<int> ItemsIn(Review review, int dropGroup) =>
        review.Find<CDatasetDrop_groupData>(dropGroup) is { } group
            ? group.Drop.Concat(group.RandomDropID).SelectMany(drop => review.Find<CDatasetDropData>(drop)?.Item ?? default)
            : [];
}
