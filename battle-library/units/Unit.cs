namespace GameCenterPlugin;

internal enum Side { Squad, Creatures }

/// <summary>What keepers and creatures share: health, values, buffs and being hit.</summary>
internal abstract class Unit(Side side) : Body
{
    /// <summary>The share of a push that is travelled in each tick, so that it starts hard and eases out.</summary>
    private const float PushEasing = 0.3f;

    private const float SmallestPush = 0.02f;

    /// <summary>Above 0 while it lives, and exactly 0 from then on.</summary>
    public float Health;

    /// <summary>Where it would shoot now, of length 1.</summary>
    public Vector2 Aim;

    /// <summary>Its knockback: how far it has yet to be thrown.</summary>
    public Vector2 Push;

    /// <summary>It went somewhere in the last tick of its own accord.</summary>
    public bool IsWalking;

    public HitSum UnreportedHits;

    public Side Side { get; } = side;

    public Side EnemySide => Side == Side.Squad ? Side.Creatures : Side.Squad;

    public int Level { get; private set; }

    /// <summary>Without buffs.</summary>
    public Attributes BaseValues { get; } = new();

    public Attributes Values { get; } = new();

    public BuffList Buffs { get; } = new();

    public HitMemory HitBy { get; } = new();

    // Copies of the values that every tick needs of every unit.
    public float Radius { get; private set; }

    public float FullHealth { get; private set; }

    /// <summary>Units a tick.</summary>
    public float Stride { get; private set; }

    /// <summary>What becomes of every wait between two attacks.</summary>
    public float WaitFactor { get; private set; }

    public float HealthShare => Health / FullHealth;

    /// <summary>Works out the values anew after a change of buffs. The share of health stays.</summary>
    public void Recalculate()
    {
        var share = HealthShare;
        Values.CopyFrom(BaseValues);
        Buffs.AddTo(Values);
        Values.ApplyRates();

        Radius = Math.Max(0, Values[UnitAttribute.Radius]);
        Stride = Math.Max(0, Values[UnitAttribute.MoveSpeed]) * Ticks.SecondsEach;
        WaitFactor = Percent.More(-Values[UnitAttribute.BehaviorCDRate]);

        var fullHealth = Math.Max(1, Values[UnitAttribute.HPMax]);
        if (fullHealth != FullHealth) Health = share * fullHealth;
        FullHealth = fullHealth;
    }

    /// <summary>From a point to this unit's edge.</summary>
    public float GapTo(Vector2 point) => Vector2.Distance(Position, point) - Radius;

    /// <summary>The part of its push that falls into this tick.</summary>
    public Vector2 TakePush()
    {
        if (Push == Vector2.Zero) return Vector2.Zero;

        var step = Push.LengthSquared() < SmallestPush * SmallestPush ? Push : Push * PushEasing;
        Push -= step;
        return step;
    }

    /// <summary>Null for a key that means nothing for this unit.</summary>
    public virtual float? Value(UnitAttribute key, bool withBuffs) => key switch
    {
        UnitAttribute.ID => TableId,
        UnitAttribute.UID => Uid,
        UnitAttribute.HP => Health,
        UnitAttribute.HPMax when withBuffs => FullHealth,
        UnitAttribute.MoveSpeedBase => BaseValues[UnitAttribute.MoveSpeed],
        UnitAttribute.AttackBase => BaseValues[UnitAttribute.Attack],
        UnitAttribute.DefendBase => BaseValues[UnitAttribute.Defend],
        UnitAttribute.HPMaxBase => BaseValues[UnitAttribute.HPMax],
        _ when BuffKeys.Contains(key) => (withBuffs ? Values : BaseValues)[key],
        _ => null,
    };

    /// <summary>Starts a life at full health, with <see cref="BaseValues"/> already filled in.</summary>
    protected void BeginLife(ulong uid, int level, Vector2 position, Vector2 heading)
    {
        Appear(uid, position, heading);
        Level = level;
        Aim = heading;
        Push = Vector2.Zero;
        IsWalking = false;
        UnreportedHits = default;
        Buffs.Clear();
        HitBy.Clear();

        Health = 1;
        FullHealth = 1;
        Recalculate();
    }
}
