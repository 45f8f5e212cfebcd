/*
 * Lists the mobs a section can send, so that ElementRules can weigh them by health and number.
 * AllOf follows the wave groups from the default one through NextWaveGroup, then goes down to
 * waves, slots and mobs, and gives one value for each mob entry. Ids without a row are passed
 * over.
 */
namespace LanternDrift.Workshop;

/// <summary>So many mobs of one kind, as a wave brings them.</summary>
internal readonly record struct MobsInWave(CDatasetMobData Kind, int Count, CDatasetStage_wave_groupData Group)
{
    /// <summary>All that can come in a section. A group that repeats for ever counts once.</summary>
    public static IEnumerable<MobsInWave> AllOf(Review review, CDatasetStage_sectionData section)
    {
        // A group without a row leads on to 0, which is dropped by the lookup in the loop.
        var later = MapRules.Reach(
            section.DefaultWaveGroup, id => [review.Find<CDatasetStage_wave_groupData>(id)?.NextWaveGroup ?? 0]);
        // Reach leaves out the start unless the groups go in a circle, so it is put in front and
        // Distinct removes the second one.
        foreach (var id in later.Prepend(section.DefaultWaveGroup).Distinct())
        {
            if (review.Find<CDatasetStage_wave_groupData>(id) is not { } group) continue;

            // A LoopCount of 0 or less still counts as one round.
            var rounds = Math.Max(1, group.LoopCount);
            foreach (var wave in group.Wave.Select(review.Find<CDatasetStage_waveData>).OfType<CDatasetStage_waveData>())
            {
                // Zip pairs each mob with its count and stops at the shorter list; LinkRules
                // reports lists of unequal length.
                foreach (var (mob, count) in Slots(wave).SelectMany(slot => slot.Mobs.Zip(slot.Counts)))
                {
                    // Three mobs in a group of four rounds count as 12.
                    if (review.Find<CDatasetMobData>(mob) is { } kind) yield return new MobsInWave(kind, count * rounds, group);
                }
            }
        }
    }

    private static (SVecI Mobs, SVecI Counts)[] Slots(CDatasetStage_waveData wave) =>
    [
        (wave.Mob1, wave.Count1),
        (wave.Mob2, wave.Count2),
        (wave.Mob3, wave.Count3),
        (wave.Mob4, wave.Count4),
        (wave.Mob5, wave.Count5),
    ];
}
