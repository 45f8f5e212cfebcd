namespace LanternDrift.Workshop;

/// <summary>What the map calls helpful is what does the most damage to the creatures that come.</summary>
internal static class ElementRules
{
    /// <summary>The map has room for so many.</summary>
    private const int MostElements = 2;

    /// <summary>An element must add so much to the damage to be called helpful, in percent.</summary>
    private const float LeastHelp = 2;

    /// <summary>In the order of the elements' numbers, which begin with 1.</summary>
    private static readonly Func<CDatasetAttributesData, float>[] _resistances =
    [
        static row => row.RESMass,
        static row => row.RESAir,
        static row => row.RESHeat,
        static row => row.RESFreeze,
        static row => row.RESElectricity,
    ];

    public static void HelpfulElementsHelpMost(Review review)
    {
        foreach (var section in review.All<CDatasetStage_sectionData>())
        {
            var best = BestElements(review, section);
            review.Require(section.FavorableType.SequenceEqual(best), section, "FavorableType",
                $"write [{string.Join(", ", best)}]; these do the most damage to its waves");
        }
    }

    /// <summary>The best first. A creature counts by its health.</summary>
    private static int[] BestElements(Review review, CDatasetStage_sectionData section)
    {
        var fullHealth = 0f;
        var extraDamage = new float[_resistances.Length];
        foreach (var mobs in MobsInWave.AllOf(review, section))
        {
            if (review.Find<CDatasetAttributesData>(mobs.Kind.Attributes) is not { } attributes) continue;

            var health = attributes.HPMaxBase * Factor(mobs.Kind.HPMaxTune) * Factor(mobs.Group.MobHPTune);

            // There is one carrier or boss, however crowded the group is.
            var count = mobs.Count > 1 ? mobs.Count * Factor(mobs.Group.CountTune) : 1;
            fullHealth += health * count;
            foreach (var (element, resistance) in _resistances.Index())
                extraDamage[element] -= health * count * resistance(attributes);
        }

        var helpful = extraDamage.Index().Where(element => element.Item > LeastHelp * fullHealth);
        return [.. helpful.OrderByDescending(element => element.Item).Take(MostElements).Select(element => element.Index + 1)];
    }

    /// <summary>Of a percentage for which 0 counts as 100.</summary>
    private static float Factor(float percent) => percent == 0 ? 1 : percent / 100;
}
