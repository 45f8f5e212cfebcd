namespace LanternDrift.Server;

/// <summary>Level-ups and rank-ups, which go the same way for actors and weapons.</summary>
internal static class Growth
{
    /// <summary>Pays for the experience items of a level-up request, and returns the experience that they give.</summary>
    public static long SpendExperienceItems(this Turn turn, Item?[] slots, uint[] allowed, eErrCode whenWrong)
    {
        var experience = 0L;
        foreach (var slot in slots.OfType<Item>())
        {
            Refusal.Unless(allowed.Contains(slot.Id), whenWrong);
            var values = turn.Tables.Get<CDatasetItemData>(slot.Id).UseValue;
            turn.Pay((int)slot.Id, slot.Num);
            turn.Pay(AttributeIds.Gold, (long)values.ElementAtOrDefault(1) * slot.Num);
            experience += (long)values.ElementAtOrDefault(0) * slot.Num;
        }

        return experience;
    }

    /// <summary>Stops at the cap of the rank or at the last level with a row. What is left over there is lost.</summary>
    public static void AddExperience(
        this SavedGrowth owned, long experience, int? rankCap, Func<uint, long?> needAt, eErrCode whenAtTop)
    {
        bool CanRise() => owned.Level < (rankCap ?? (int)GlobalDefine.DefaultMaxLv) && needAt(owned.Level + 1) is not null;

        Refusal.Unless(CanRise(), whenAtTop);
        experience += owned.Experience;
        for (; CanRise() && needAt(owned.Level) is { } need && experience >= need; owned.Level++)
            experience -= need;

        owned.Experience = CanRise() ? (uint)experience : 0;
    }

    public static void RankUp(this Turn turn, SavedGrowth owned, int neededLevel, SVecI items, SVecI amounts, int gold)
    {
        Refusal.Unless(owned.Level >= neededLevel, eErrCode_LvNotEnough);
        turn.Pay(items, amounts);
        turn.Pay(AttributeIds.Gold, gold);
        owned.Rank++;
    }
}
