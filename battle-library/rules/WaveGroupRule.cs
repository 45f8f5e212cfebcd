namespace GameCenterPlugin;

/// <summary>How creatures come onto the field. The first three are the numbers of a wave's <c>Format</c>.</summary>
internal enum Formation
{
    /// <summary>Anywhere on the rim, one after another.</summary>
    Scattered,
    Ring,
    Line,

    /// <summary>Anywhere on the rim, all in the same tick.</summary>
    AtOnce,
}

/// <summary>So many creatures of one kind in a wave.</summary>
internal sealed record Pack(CreatureRule Creature, int Count, int ExtraLevels, Formation Formation)
{
    /// <summary>How many of the same wave stand in line before it.</summary>
    public int PlaceInLine { get; init; }
}

/// <param name="BornIds">The scene's born points that it uses in turn; none for the rim.</param>
internal sealed record WaveRule(Pack[] Packs, int[] BornIds)
{
    /// <summary>Ticks after which the next wave comes whatever still lives; null to wait until this one is dead.</summary>
    public int? Interval { get; init; }
}

/// <summary>A row of the wave group table, with its waves.</summary>
internal sealed record WaveGroupRule
{
    private const int TimedWaves = 1;

    public int Id { get; init; }

    public WaveRule[] Waves { get; init; } = [];

    public int Rounds { get; init; } = 1;

    public WaveGroupRule? Next { get; init; }

    /// <summary>What the creatures of all later groups gain.</summary>
    public int LevelsForNext { get; init; }

    /// <summary>The banner that announces it: 1 boss, 2 rush, 0 none.</summary>
    public int Hint { get; init; }

    public float HealthFactor { get; init; } = 1;

    /// <summary>What the light of its creatures is worth; 0 when they leave none.</summary>
    public float LightRate { get; init; } = 1;

    public bool CountsKills { get; init; } = true;

    public static WaveGroupRule Read(CDatasetStage_wave_groupData row, Rulebook rules) => new()
    {
        Id = row.ID,
        Waves = [.. row.Wave.Select((id, index) => ReadWave(id, index, row, rules)).OfType<WaveRule>()],
        Rounds = row.LoopCount < 0 ? int.MaxValue : Math.Max(1, row.LoopCount),
        Next = rules.WaveGroup(row.NextWaveGroup),
        LevelsForNext = row.NextAddLV,
        Hint = row.Hint,
        HealthFactor = Percent.Tune(row.MobHPTune),
        LightRate = row.NoneExpBall == 0 ? Percent.Tune(row.ExpTune) : 0,
        CountsKills = row.NoneKillCount == 0,
    };

    private static WaveRule? ReadWave(int id, int index, CDatasetStage_wave_groupData group, Rulebook rules)
    {
        if (rules.Row<CDatasetStage_waveData>(id) is not { } row) return null;

        var lined = 0;
        IEnumerable<Pack> Slot(SVecI mobs, SVecI counts, int extraLevels, SVecI formats)
        {
            foreach (var (i, mob) in mobs.Index())
            {
                if (rules.Creature(mob) is not { } creature) continue;

                // There is one carrier or boss, however crowded the group is.
                var count = counts.ElementAtOrDefault(i);
                if (count > 1) count = (int)MathF.Round(count * Percent.Tune(group.CountTune));
                var formation = (Formation)formats.ElementAtOrDefault(i);
                yield return new Pack(creature, count, extraLevels, formation) { PlaceInLine = lined };
                if (formation == Formation.Line) lined += count;
            }
        }

        Pack[] packs =
        [
            .. Slot(row.Mob1, row.Count1, row.LvTune1, row.Format1),
            .. Slot(row.Mob2, row.Count2, row.LvTune2, row.Format2),
            .. Slot(row.Mob3, row.Count3, row.LvTune3, row.Format3),
            .. Slot(row.Mob4, row.Count4, row.LvTune4, row.Format4),
            .. Slot(row.Mob5, row.Count5, row.LvTune5, row.Format5),
        ];
        var wave = new WaveRule(packs, [.. row.BornID]);
        if (group.WaveType != TimedWaves || group.WaveVar.IsEmpty) return wave;

        return wave with { Interval = Ticks.OfMilliseconds(group.WaveVar[Math.Min(index, group.WaveVar.Count - 1)]) };
    }
}
