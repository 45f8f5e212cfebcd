using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>An actor or a weapon, as the level-up and rank-up panels see it. Every answer is read afresh.</summary>
public interface IGrowthTarget
{
    /// <summary>Null while the player doesn't own it.</summary>
    GrowthState? State { get; }

    /// <summary>The highest level of all.</summary>
    uint GetMaxLv();

    /// <summary>The level at which that rank ends.</summary>
    uint GetMaxLv(uint rank);

    /// <summary>The experience that completes that level; null when the tables don't say.</summary>
    uint? GetNeedExp(uint lv);

    /// <summary>What it takes to reach that rank; null for a rank that doesn't exist.</summary>
    RankStep? GetRankStep(uint rank);

    /// <summary>Whether that is the next rank and the level is high enough for it.</summary>
    bool CanRankUp(uint nextRank);

    AttrText GetAttr(eBattleAttr attr, GrowthState state);

    /// <summary>The attributes to list for a level-up that ends in that state.</summary>
    IEnumerable<eBattleAttr> GetLevelAttrs(GrowthState after);

    /// <summary>The attributes to list for a rank-up that ends in that state.</summary>
    IEnumerable<eBattleAttr> GetRankAttrs(GrowthState after);

    /// <param name="useItems">Counts by item id.</param>
    void SendUpgrade(Dictionary<uint, uint> useItems);

    void SendRankUp();
}

/// <param name="NeedLv">The level that must be reached first. The rank below ends there.</param>
public sealed record RankStep(uint NeedLv, IReadOnlyList<ItemAmount> Costs)
{
    /// <summary>Two lists that don't pair up name no costs.</summary>
    public static RankStep Of(int needLv, SVecI items, SVecI counts) =>
        new((uint)needLv, items.Count == counts.Count ? [.. ItemAmount.Pairs(items, counts)] : []);
}
