namespace GameCenterPlugin;

/// <summary>Where a creature comes from. Those that it summons inherit this.</summary>
internal readonly record struct Brood(int Level, WaveGroupRule? Group);

internal sealed class Creature() : Unit(Side.Creatures)
{
    /// <summary>A newborn rises from the ground, harmless and out of reach.</summary>
    public const int RisingTicks = 15;

    /// <summary>A charger stands and aims, then runs straight, so many times as fast as it walks.</summary>
    public const int WindUpTicks = 21, RunTicks = 30;

    public const float RunHaste = 3.5f;

    /// <summary>In ticks.</summary>
    public int Age;

    /// <summary>Ticks until it may use its behavior, and until its touch hurts again. Buffs make them pass slower.</summary>
    public float AttackWait, TouchWait;

    /// <summary>Ticks until its charge is over.</summary>
    public int ChargeLeft;

    /// <summary>The nearest keeper; null when all have fallen.</summary>
    public Keeper? Prey;

    public CreatureRule Rule { get; private set; } = null!;

    public Brood Brood { get; private set; }

    public override int TableId => Rule.Id;

    public bool IsRising => Age < RisingTicks;

    public bool IsCharging => ChargeLeft > 0;

    public float ChargeLength => Stride * RunHaste * Math.Min(ChargeLeft, RunTicks);

    public void MoveBy(Vector2 step, Ground ground) =>
        Position = Rule.PassesThrough ? ground.Inside(Position + step) : ground.Slide(Position, step);

    public void BeBorn(ulong uid, CreatureRule rule, Brood brood, Vector2 position, Vector2 heading)
    {
        Rule = rule;
        Brood = brood;
        Age = 0;
        TouchWait = 0;
        ChargeLeft = 0;
        Prey = null;

        rule.WriteValues(BaseValues, brood.Level);
        BaseValues[UnitAttribute.HPMax] *= brood.Group?.HealthFactor ?? 1;
        BeginLife(uid, brood.Level, position, heading);
    }
}
