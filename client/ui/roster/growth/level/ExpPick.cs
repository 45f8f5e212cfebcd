namespace LanternDrift.Client;

/// <summary>The experience items that the player has picked for a level-up, and where they would lead.</summary>
public sealed class ExpPick(IGrowthTarget target)
{
    // Where an item's UseValue says what one unit gives, and what it costs.
    private const int ExpEntry = 0;
    private const int GoldEntry = 1;

    /// <summary>Counts by item id, all above 0.</summary>
    private readonly Dictionary<uint, uint> _useItems = [];

    /// <summary>What is missing to the level at which the rank ends.</summary>
    private long _maxNeedExp;

    /// <summary>What the pick gives, as far as the rank has room for it.</summary>
    private long _addExp;

    public IGrowthTarget Target => target;

    public bool IsEmpty => _useItems.Count == 0;

    /// <summary>Every unit costs, also one whose experience finds no room.</summary>
    public long CostGold => Sum(GoldEntry);

    /// <summary>Begins anew, from where the target stands now.</summary>
    public void Clear()
    {
        _useItems.Clear();
        _maxNeedExp = target.State is { } state ? GetMaxLevelNeedExp(state) : 0;
        UpdateAddExp();
    }

    /// <summary>A unit may be added while the pick without it falls short of the rank's end: the last may overshoot.</summary>
    /// <param name="amount">The item's count with that unit.</param>
    public bool CheckUseItemValid(uint itemId, uint amount)
    {
        if (target.State is null || CostRow.Held(itemId) < amount) return false;

        var others = _useItems.Where(use => use.Key != itemId).Sum(use => use.Value * ValueOf(use.Key, ExpEntry));
        return others + (amount - 1) * ValueOf(itemId, ExpEntry) < _maxNeedExp;
    }

    public void Set(uint itemId, uint amount)
    {
        if (amount == 0) _useItems.Remove(itemId);
        else _useItems[itemId] = amount;
        UpdateAddExp();
    }

    /// <summary>The state that the pick would make of this one.</summary>
    public GrowthState GetNewLvExp(GrowthState state)
    {
        var lv = state.Lv;
        var exp = state.Exp + _addExp;
        foreach (var need in NeedsUpToCap(state))
        {
            if (exp < need) break;

            exp -= need;
            lv++;
        }

        return state with { Lv = lv, Exp = (uint)exp };
    }

    public void Send() => target.SendUpgrade(_useItems);

    /// <summary>0 for an item without a row or without that entry.</summary>
    private static long ValueOf(uint itemId, int entry) =>
        GameDataManager.GetData<CDatasetItemData>(itemId)?.UseValue.ElementAtOrDefault(entry) ?? 0;

    private long Sum(int entry) => _useItems.Sum(use => use.Value * ValueOf(use.Key, entry));

    private void UpdateAddExp() => _addExp = Math.Min(Sum(ExpEntry), _maxNeedExp);

    private long GetMaxLevelNeedExp(GrowthState state)
    {
        var total = NeedsUpToCap(state).Sum();
        return total < state.Exp ? total : total - state.Exp;
    }

    /// <summary>What each level takes, from the present one to the rank's end or to the first that has no row.</summary>
    private IEnumerable<long> NeedsUpToCap(GrowthState state)
    {
        var cap = target.GetMaxLv(state.Rank);
        for (var lv = state.Lv; lv < cap; lv++)
        {
            if (target.GetNeedExp(lv) is not { } need) yield break;

            yield return need;
        }
    }
}
