/*
 * Pins down the order that the sort keys give to actors, weapons, items and tasks. A test fills
 * two or more keys through SetValueUlong, SetAttrUsingSortBy or SetData and then compares or sorts
 * them. A positive CompareTo means that the left key comes later in an ascending sort. Only the
 * tests that need a row of the real tables start a UIRun.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class SortKeyTests
{
    [Fact]
    public void Keys_sort_by_value_then_by_the_higher_id_then_by_the_earlier_time()
    {
        // The two largest values differ by one, which a double could not tell apart, and as signed
        // numbers they would sort before 1. With value 2, id 9 precedes id 3, and the two keys
        // with id 3 fall back to times 1 and 2.
        SortParam[] expected =
            [Key(1, 1, 0), Key(2, 9, 5), Key(2, 3, 1), Key(2, 3, 2), Key(ulong.MaxValue - 1, 1, 0), Key(ulong.MaxValue, 2, 0)];

        // Order is stable, so keys that wrongly compare as equal would stay in reversed order and
        // fail.
        Assert.Equal(expected, expected.Reverse().Order());

        static SortParam Key(ulong value, uint id, ulong time)
        {
            var key = new SortParam { BaseId = id, Time = time };
            key.SetValueUlong(value);
            return key;
        }
    }

    [Fact]
    public void An_entry_without_its_level_row_counts_as_zero_from_both_sides()
    {
        using var run = UIRun.WithGameContent();
        var record = GameDataManager.FindData<CDatasetWeaponData>(row => row.Exclusive != 0)!.Value;
        // The known entry has the higher id, which would put it first in a tie. The expected 1
        // therefore proves that its attack was found and is above the zero of level 9999.
        var known = new SortParamWeapon { BaseId = 2 };
        var unknown = new SortParamWeapon { BaseId = 1 };

        known.SetAttrUsingSortBy(eSortByWeapon.Atk, record, level: 1, rank: 0);
        unknown.SetAttrUsingSortBy(eSortByWeapon.Atk, record, level: 9999, rank: 0);

        Assert.Equal((1, -1), (known.CompareTo(unknown), unknown.CompareTo(known)));
    }

    /// <summary>
    /// Both actors share one record, so Rare ties at 0 although their levels, ranks and times
    /// differ. For the other options the sign follows the numbers, such as Lv 60 against 1 giving
    /// 1.
    /// </summary>
    [Theory]
    [InlineData(eSortByActor.Lv, 1)]
    [InlineData(eSortByActor.Atk, 1)]
    [InlineData(eSortByActor.Rank, -1)]
    [InlineData(eSortByActor.EvoLv, -1)]
    [InlineData(eSortByActor.GetTime, -1)]
    [InlineData(eSortByActor.Rare, 0)]
    public void An_actors_key_is_what_the_option_names(eSortByActor sortBy, int order)
    {
        using var run = UIRun.WithGameContent();
        var record = GameDataManager.FindData<CDatasetActorData>(_ => true)!.Value;
        var veteran = new SortParamActor();
        var recruit = new SortParamActor();

        veteran.SetAttrUsingSortBy(sortBy, record, new ActorObj { Lv = 60, Rank = 0, Skilllv = 0, Time = 10 });
        recruit.SetAttrUsingSortBy(sortBy, record, new ActorObj { Lv = 1, Rank = 1, Skilllv = 1, Time = 20 });

        Assert.Equal(order, veteran.CompareTo(recruit));
    }

    [Theory]
    [InlineData(eSortByItem.Category, -1)]
    [InlineData(eSortByItem.Rare, 1)]
    [InlineData(eSortByItem.GetTime, -1)]
    public void An_items_key_is_what_the_option_names(eSortByItem sortBy, int order)
    {
        // The first item has no ItemObj. By GetTime it still gets a key, and that key sorts below
        // the owned item's 7.
        var unowned = new SortParamItem();
        var owned = new SortParamItem();

        unowned.SetAttrUsingSortBy(sortBy, new CDatasetItemData { Category = 1, Rarity = 5 });
        owned.SetAttrUsingSortBy(sortBy, new CDatasetItemData { Category = 2, Rarity = 1 }, new ItemObj { GetTime = 7 });

        Assert.Equal(order, unowned.CompareTo(owned));
    }

    /// <summary>
    /// The array is written in the expected order. Complete leads even when locked, and the
    /// accepted 7 and 8 follow by id with the lock ignored. Of the rest, the locked 5 and 6 precede
    /// the unlocked ones, where 3, 1, 2 shows that status outranks id.
    /// </summary>
    [Fact]
    public void Tasks_to_claim_come_first_and_a_lock_counts_only_for_those_that_are_not_under_way()
    {
        (int Id, eTaskStatus Status, bool IsLock)[] tasks =
        [
            (9, eTaskStatus.eTaskStatus_Complete, true), (7, eTaskStatus.eTaskStatus_Accept, true),
            (8, eTaskStatus.eTaskStatus_Accept, false), (5, eTaskStatus.eTaskStatus_Rewarded, true),
            (6, eTaskStatus.eTaskStatus_Null, true), (3, eTaskStatus.eTaskStatus_Rewarded, false),
            (1, eTaskStatus.eTaskStatus_Stop, false), (2, eTaskStatus.eTaskStatus_Null, false),
        ];

        var sorted = tasks.Reverse().OrderBy(task =>
        {
            var key = new SortParamTask();
            key.SetData(0, task.Id, task.Status, task.IsLock);
            return key;
        });

        Assert.Equal(tasks, sorted);
    }
}
