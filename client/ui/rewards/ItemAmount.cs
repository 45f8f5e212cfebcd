namespace LanternDrift.Client;

/// <summary>So many of one item: what a cell shows, whichever reply or table it came from.</summary>
public readonly record struct ItemAmount(uint Id, uint Count)
{
    public static ItemAmount Of(Item item) => new(item.Id, item.Num);

    /// <summary>What the player really got: a keeper who is known already has turned into shards.</summary>
    public static ItemAmount Of(ItemEx reward) =>
        reward.ResolveItems is { } resolved ? Of(resolved) : new(reward.Id, reward.Num * reward.Multi);

    /// <summary>Two lists side by side, as far as the shorter one goes.</summary>
    public static IEnumerable<ItemAmount> Pairs(IEnumerable<int>? ids, IEnumerable<int>? counts) =>
        (ids ?? []).Zip(counts ?? [], static (id, count) => new ItemAmount((uint)id, (uint)count));

    /// <summary>Everything that the group's random drops can give.</summary>
    public static IEnumerable<ItemAmount> InDropGroup(int dropGroupID)
    {
        if (GameDataManager.GetData<CDatasetDrop_groupData>(dropGroupID) is not { } group) return [];

        return group.RandomDropID
            .Select(static dropID => GameDataManager.GetData<CDatasetDropData>(dropID))
            .OfType<CDatasetDropData>()
            .SelectMany(static drop => Pairs(drop.Item, drop.Count));
    }

    /// <summary>One for each item, in the order in which they first appear.</summary>
    public static IEnumerable<ItemAmount> Summed(IEnumerable<ItemAmount> items) => items
        .AggregateBy(static item => item.Id, 0u, static (sum, item) => sum + item.Count)
        .Select(static sum => new ItemAmount(sum.Key, sum.Value));
}
