namespace LanternDrift.Server;

internal static class Drops
{
    /// <summary>What the odds page assumes for an entry without a weight.</summary>
    private const int UsualWeight = 100;

    /// <summary>What these drop groups give this time. Nothing is granted yet.</summary>
    public static List<Reward> Roll(this Turn turn, IEnumerable<int> groupIds)
    {
        List<Reward> rolled = [];
        foreach (var group in groupIds.Where(id => id != 0).Select(turn.Tables.Get<CDatasetDrop_groupData>))
        {
            var random = group.RandomDropID.ToArray();
            if (!group.RandomWeights.IsEmpty) random = [turn.Pick(random, group.RandomWeights)];
            foreach (var drop in group.Drop.Concat(random).Select(turn.Tables.Get<CDatasetDropData>))
                rolled.AddRange(drop.Weights.IsEmpty ? drop.Entries() : [turn.Pick(drop.Entries(), drop.Weights)]);
        }

        return rolled;
    }

    public static Reward[] Entries(this CDatasetDropData drop) =>
        [.. drop.Item.Select((id, i) => new Reward(id, i < drop.Count.Count ? drop.Count[i] : 1))];

    /// <summary>One entry by its weight, of those that the filter lets through.</summary>
    public static T Pick<T>(this Turn turn, IReadOnlyList<T> entries, SVecI weights, Func<T, bool>? filter = null)
    {
        long WeightOf(int i) => i < weights.Count ? weights[i] : UsualWeight;
        var odds = entries.Select((entry, i) => filter is null || filter(entry) ? WeightOf(i) : 0).ToList();
        var lot = turn.Random.NextInt64(odds.Sum());
        for (var i = 0; i < odds.Count; i++)
        {
            if (lot < odds[i]) return entries[i];
            lot -= odds[i];
        }

        throw new InvalidDataException("A drop has no entry with a weight above 0.");
    }
}
