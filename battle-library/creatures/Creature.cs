namespace GameCenterPlugin;

/// <summary>Where a creature comes from. Those that it summons inherit this.</summary>
internal readonly record struct SpawnOrigin(int Level, WaveGroupRule? Group);

internal sealed class Creature() : Unit(Side.Creatures)
{
    /// <summary>A newborn rises from the ground, harmless and out of reach.</summary>
    public const int RisingTicks = 15;

    public static readonly int WindUpTicks = Ticks.Of(ChargeRules.WindUpSeconds);

    public static readonly int RunTicks = Ticks.Of(ChargeRules.RunSeconds);

    /// <summary>In ticks.</summary>
    public int Age;

    /// <summary>Ticks until it may use its behavior. Buffs can change how fast they pass.</summary>
    public float AttackWait;

    /// <summary>Ticks until its touch hurts again, counted in the same way.</summary>
    public float TouchWait;

    /// <summary>Ticks until its charge is over.</summary>
    public int ChargeLeft;

    /// <summary>The nearest keeper; null when all have fallen.</summary>
    public Keeper? Prey;

    /// <summary>
    /// How far it turns aside while its prey is far away. Each has a turn of its own, so that a crowd comes from all sides.
    /// </summary>
    public Vector2 Detour;

    public CreatureRule Rule { get; private set; } = null!;

    public SpawnOrigin Origin { get; private set; }

    public override int TableId => Rule.Id;

    public bool IsRising => Age < RisingTicks;

    /// <summary>Frozen or stunned: it neither walks nor begins an attack.</summary>
    public bool IsHeld => Values[UnitAttribute.MoveSpeedRate] <= -100;

    public bool IsCharging => ChargeLeft > 0;

    public float ChargeLength => Stride * ChargeRules.Haste * Math.Min(ChargeLeft, RunTicks);

    public void MoveBy(Vector2 step, Ground ground) =>
        Position = Rule.PassesThrough ? ground.Inside(Position + step) : ground.Slide(Position, step);

    public void Spawn(ulong uid, CreatureRule rule, SpawnOrigin origin, Vector2 position, Vector2 heading)
    {
        Rule = rule;
        Origin = origin;
        Age = 0;
        TouchWait = 0;
        ChargeLeft = 0;
        Prey = null;

        rule.WriteValues(BaseValues, origin.Level);
        BaseValues[UnitAttribute.HPMax] *= origin.Group?.HealthFactor ?? 1;
        BeginLife(uid, origin.Level, position, heading);
    }
}
