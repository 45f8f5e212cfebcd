namespace LanternDrift.Client;

/// <summary>What the growth of actors and of weapons has in common.</summary>
internal static class Growth
{
    /// <summary>The last level before the first one that has no row.</summary>
    public static uint CountLevels(Func<uint, bool> hasRow)
    {
        uint level = 0;
        while (level < GlobalDefine.DefaultMaxLv && hasRow(level + 1))
            level++;

        return level;
    }

    /// <summary>The slots of a level-up request: one for each kind of experience item, null where none is spent.</summary>
    public static Item?[] Slots(uint[] expItems, Dictionary<uint, uint> useItems) =>
        Array.ConvertAll(expItems, id => useItems.TryGetValue(id, out var count) ? new Item { Id = id, Num = count } : null);

    /// <summary>Opens the popup of a value that rose. Without a value from before there is nothing to compare.</summary>
    public static void ShowRise(UILevelUp.eLevelUpType type, uint? before, uint after, ulong param = 0)
    {
        if (before < after) UILevelUp.Open(type, (int)before, (int)after, param);
    }
}
