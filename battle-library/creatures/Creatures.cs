namespace GameCenterPlugin;

/// <summary>The life of the creatures, which are the enemies: spawning, walking, attacks and death.</summary>
internal sealed class Creatures(Battle battle)
{
    private const int TicksBetweenAttacks = 3 * Ticks.PerSecond;

    /// <summary>However many press around a keeper, only one touch in so many ticks hurts.</summary>
    private const int TicksBetweenTouches = 9;

    /// <summary>One that keeps its distance stops at this share of its range.</summary>
    private const float ShareOfRange = 0.8f;

    /// <summary>At this age it closes in all the same, or a squad that can't reach it would never get rid of it.</summary>
    private const int Patience = 20 * Ticks.PerSecond;

    /// <summary>In degrees, to either side. On straight ways a crowd would end up in one heap behind a leader who runs.</summary>
    private const float LargestDetour = 60;

    /// <summary>With no more than this left to walk, it goes straight for its prey.</summary>
    private const float EndOfDetour = 0.5f;

    /// <summary>Buffs can't make waits pass faster than this.</summary>
    private const float SmallestWaitFactor = 0.1f;

    /// <summary>In one tick. The views don't smooth the turns of common creatures.</summary>
    private static readonly Vector2 _fastestTurn = Geometry.Direction(20);

    private readonly Pool<Creature> _pool = new(battle.Plan.MostCreatures);
    private readonly Dictionary<int, int> _killsByKind = new(capacity: 64);
    private int _kills;

    public ReadOnlySpan<Creature> All => _pool.All;

    public bool HasRoom => !_pool.IsFull;

    /// <summary>How many must die for the field to be clear.</summary>
    public int Foes { get; private set; }

    /// <param name="mobId">0 for all kinds.</param>
    public int Kills(int mobId) => mobId == 0 ? _kills : _killsByKind.GetValueOrDefault(mobId);

    /// <summary>Null when the field is full.</summary>
    public Creature? Spawn(CreatureRule rule, SpawnOrigin origin, Vector2 place)
    {
        if (_pool.Take() is not { } creature) return null;

        var heading = Geometry.Towards(place, battle.Squad.Leader.Position, Vector2.UnitX);
        creature.Spawn(battle.NewUid(), rule, origin, place, heading);

        // A boss comes behind a banner, which must be gone before its first blow is announced.
        creature.AttackWait = rule.IsBoss ? TicksBetweenAttacks : battle.Dice.Below(TicksBetweenAttacks);
        creature.Detour = Geometry.Direction(rule.IsBoss ? 0 : battle.Dice.Below(2 * LargestDetour) - LargestDetour);
        foreach (var buff in rule.BornBuffs)
            battle.Buffs.Give(creature, buff, new Attacker(creature));

        if (rule.IsFoe) Foes++;
        return creature;
    }

    public void Move()
    {
        foreach (var creature in All)
        {
            creature.Before = creature.Position;
            creature.Age++;
            if (creature.IsRising) continue;

            creature.Prey = battle.Squad.Nearest(creature.Position);
            var step = creature.IsCharging ? Charge(creature) : Approach(creature);
            creature.IsWalking = step != Vector2.Zero;

            step += creature.TakePush();
            if (step != Vector2.Zero) creature.MoveBy(step, battle.Ground);
        }
    }

    public void Attack()
    {
        foreach (var creature in All)
        {
            if (creature.IsHeld || creature.Prey is not { IsGone: false } prey) continue;

            var passed = 1 / Math.Max(SmallestWaitFactor, creature.WaitFactor);
            creature.TouchWait -= passed;
            creature.AttackWait -= passed;

            var gap = prey.GapTo(creature.Position);
            if (creature.TouchWait <= 0) Touch(creature, prey, gap);
            if (creature.AttackWait <= 0) UseBehavior(creature, gap);
        }
    }

    public void BuryTheDead()
    {
        foreach (var creature in All)
        {
            if (creature.IsGone) Bury(creature);
        }

        _pool.Sweep();
    }

    /// <summary>After a win they leave, uncounted and with all they carry.</summary>
    public void SendAway()
    {
        foreach (var creature in All)
            creature.IsGone = true;

        _pool.Sweep();
        Foes = 0;
    }

    private static Vector2 Charge(Creature creature)
    {
        var isRunning = creature.ChargeLeft-- <= Creature.RunTicks;
        return isRunning ? creature.Aim * (creature.Stride * ChargeRules.Haste) : Vector2.Zero;
    }

    private Vector2 Approach(Creature creature)
    {
        if (creature.Prey is not { } prey || creature.Stride == 0) return Vector2.Zero;

        var offset = prey.Position - creature.Position;
        var distance = offset.Length();
        if (distance > 0) creature.Aim = offset / distance;

        var left = distance - prey.Radius - WantedGap(creature);
        var stride = Math.Min(creature.Stride, left);
        var walks = stride > 0 && creature.Rule.Tactic != Tactic.Stand;
        var way = walks ? ChooseWay(creature, distance, left) : creature.Aim;

        // Halfway in each tick, or a way that wavers beside an obstacle would shake it.
        var halfway = Geometry.Towards(Vector2.Zero, creature.Heading + way, way);
        creature.Heading = Geometry.TurnTowards(creature.Heading, halfway, _fastestTurn);
        return walks ? way * stride : Vector2.Zero;
    }

    /// <param name="distance">To its prey.</param>
    /// <param name="left">To where it will stop.</param>
    private Vector2 ChooseWay(Creature creature, float distance, float left)
    {
        var takesDetour = left > EndOfDetour && creature.Age < Patience;
        var way = takesDetour ? Geometry.Turn(creature.Aim, creature.Detour) : creature.Aim;
        if (creature.Rule.PassesThrough) return way;

        // It gives up its detour, or it would turn back towards the obstacle in every other tick, and tremble.
        var open = battle.Paths.Way(creature.Position, way, distance);
        if (open != way) creature.Detour = Vector2.UnitX;
        return open;
    }

    /// <summary>From its centre to the keeper's edge.</summary>
    private static float WantedGap(Creature creature) =>
        creature is { Rule: { Tactic: Tactic.KeepDistance, Behavior: { } behavior }, Age: < Patience }
            ? behavior.Range * ShareOfRange
            : creature.Radius;

    private void Touch(Creature creature, Keeper prey, float gap)
    {
        if (creature.Rule.Touch is not { } touch || gap > creature.Radius + touch.Radius) return;
        if (battle.Now < prey.UntouchableUntil) return;

        creature.TouchWait = touch.Pulse > 0 ? touch.Pulse : Ticks.Forever;
        prey.UntouchableUntil = battle.Now + TicksBetweenTouches;
        battle.Hits.Land(new Attacker(creature), touch, prey, creature.Position, creature.Aim);
    }

    private void UseBehavior(Creature creature, float gap)
    {
        if (creature.Rule.Behavior is not { } behavior || gap > behavior.Range || creature.IsCharging) return;

        creature.AttackWait = TicksBetweenAttacks;
        creature.Heading = creature.Aim;
        if (creature.Rule.Tactic == Tactic.Charge) creature.ChargeLeft = Creature.WindUpTicks + Creature.RunTicks;
        battle.Volleys.Perform(creature, behavior);
    }

    private void Bury(Creature creature)
    {
        var group = creature.Origin.Group;
        if (creature.Rule.IsFoe) Foes--;
        if (group?.CountsKills ?? true)
        {
            _kills++;
            _killsByKind[creature.TableId] = Kills(creature.TableId) + 1;
        }

        var rate = group?.LightRate ?? 1;
        var light = battle.Experience.LightOf(creature.Rule.MobType);
        if (light is not null && rate > 0) battle.Pickups.Drop(light, creature.Position, rate);

        battle.Volleys.Fire(creature.Rule.AtDeath, new Muzzle(new Attacker(creature), creature.Position, creature.Heading));
    }
}
