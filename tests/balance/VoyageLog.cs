namespace LanternDrift.Tests;

/// <summary>What happened in one battle. Times are seconds.</summary>
internal sealed class LegLog(int section)
{
    public int Section => section;

    public Phase End { get; set; }

    public float Seconds { get; set; }

    public float? FirstKill { get; set; }

    public float? FirstLevelUp { get; set; }

    public float? BossArrival { get; set; }

    public int LevelUps { get; set; }

    public int Ultimates { get; set; }

    public int Chests { get; set; }

    public int Supports { get; set; }

    /// <summary>The living creatures of every tick, added up.</summary>
    public long CreatureTicks { get; set; }

    public int MostCreatures { get; set; }

    /// <summary>The squad's health at its worst, as a share of its full health.</summary>
    public float LowestHealth { get; set; } = 1;
}

/// <summary>What happened on one way through a stage. It ends with the first leg that is not won.</summary>
internal sealed class VoyageLog(Trial trial)
{
    public Trial Trial => trial;

    public List<LegLog> Legs { get; } = [];

    public Dictionary<int, float> DamageByWeapon { get; } = [];

    public Dictionary<int, float> DamageByKeeper { get; } = [];

    public bool HasMerged { get; set; }

    public bool IsWon => Legs.TrueForAll(leg => leg.End == Phase.Won);

    public bool IsStuck => Legs.Exists(leg => leg.End is not (Phase.Won or Phase.Lost));

    public float Seconds => Legs.Sum(leg => leg.Seconds);
}
