namespace GameCenterPlugin;

/// <summary>What wins a battle. The first four are the numbers of a section's <c>ClearType</c>.</summary>
internal enum Goal
{
    AllWaves,
    Kills,
    Survive,
    Trigger,

    /// <summary>A section that is only a dialogue is won at once.</summary>
    Talk,
}

/// <summary>What is to be fought, where and by whom. <see cref="Planner"/> reads it from the tables.</summary>
internal sealed record BattlePlan
{
    public Goal Goal { get; init; }

    /// <summary>The creature whose kills count; 0 for all.</summary>
    public int GoalMob { get; init; }

    /// <summary>Kills, or seconds to survive.</summary>
    public int GoalAmount { get; init; }

    /// <summary>In ticks.</summary>
    public int TimeLimit { get; init; } = Ticks.Forever;

    public WaveGroupRule? FirstGroup { get; init; }

    public int MobLevel { get; init; } = 1;

    public float ExpFactor { get; init; } = 1;

    public float EnergyFactor { get; init; } = 1;

    /// <summary>Percent of damage for each level that the attacker is above its target.</summary>
    public float DamagePerLevel { get; init; }

    public bool AllowsAutoPlay { get; init; } = true;

    /// <summary>The squad starts on the first.</summary>
    public Vector2[] BornPoints { get; init; } = [];

    public PlacedTrigger[] Triggers { get; init; } = [];

    public PropRule[] Props { get; init; } = [];

    /// <summary>The keepers who may join. Any other comes at level 1.</summary>
    public KeeperSheet[] Roster { get; init; } = [];

    /// <summary>The keepers who enter by themselves when the client has sent nobody.</summary>
    public int[] Starters { get; init; } = [];

    /// <summary>Each is a model in the client, which sets this limit long before the simulation would.</summary>
    public int MostCreatures { get; init; } = 250;

    public int MostShots { get; init; } = 1024;

    public Vector2? BornPoint(int index) => (uint)index < BornPoints.Length ? BornPoints[index] : null;
}
