namespace LanternDrift.Records;

/// <summary>A weapon or a support of the squad, as a choice in battle sees it.</summary>
public interface ICard
{
    /// <summary>A weapon that anybody can find, and not one's own.</summary>
    bool IsFound { get; }

    bool IsHeld { get; }

    /// <summary>Whoever brings it along is in the battle, and alive.</summary>
    bool IsAtHand { get; }

    bool CanGrow { get; }

    bool CanMerge { get; }
}

/// <summary>Which cards a choice in battle may offer. The game and the balance run deal by the same rules.</summary>
public static class CardRules
{
    public static bool HasRoom<T>(IEnumerable<T> weapons) where T : ICard => !IsFull(weapons, GlobalDefine.BattleCommonWeaponMax);

    /// <summary>All weapons that could be taken, raised or merged now, in a random order.</summary>
    public static IEnumerable<T> Weapons<T>(IEnumerable<T> weapons, int battleLevel, IRecordSource records, Random random)
        where T : ICard
    {
        var earlyLevels = records.Find<CDatasetVar_intData>(VariableIds.EarlyBattleLevels)?.Value ?? 0;
        var isEarly = battleLevel <= earlyLevels + 1;
        T[] candidates = [.. weapons.Where(card => card.IsFound || !isEarly)];
        return Draw(candidates, GlobalDefine.BattleCommonWeaponMax, random).Where(card => card.CanGrow || card.CanMerge);
    }

    /// <summary>All supports that could be taken or raised now, in a random order.</summary>
    public static IEnumerable<T> Supports<T>(IEnumerable<T> supports, Random random) where T : ICard =>
        Draw([.. supports], GlobalDefine.BattleCommonSupportMax, random).Where(card => card.CanGrow);

    /// <summary>With no room left, only those that are held already.</summary>
    private static IEnumerable<T> Draw<T>(T[] candidates, int room, Random random) where T : ICard
    {
        var isFull = IsFull(candidates, room);
        random.Shuffle(candidates);
        return candidates.Where(card => card.IsAtHand && (card.IsHeld || !isFull));
    }

    private static bool IsFull<T>(IEnumerable<T> cards, int room) where T : ICard => cards.Count(card => card.IsHeld) >= room;
}
