using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>A battle without waves and without an end, into which a test puts what it needs. Nobody hits critically.</summary>
internal sealed class Arena
{
    /// <summary>A creature that stands, does nothing, has no defence and takes long to kill.</summary>
    public const int Dummy = 900;

    /// <summary>The id of <see cref="PlainBolt"/>.</summary>
    public const int Bolt = 9001;

    /// <summary>Nobody comes, and nobody wins within the hour.</summary>
    public static readonly BattlePlan Endless = new() { Goal = Goal.Survive, GoalAmount = 3600 };

    /// <summary>An area that hits all in it once, with all of the attack, and is gone.</summary>
    public static readonly CDatasetBulletData PlainBolt = new()
    {
        ID = Bolt, MovementScript = new("Hold(0.1)"), Radius = 3, TargetFaction = 1, BulletAttack = 100,
    };

    private static readonly Tables _usualTables = NewTables();

    public Arena(KeeperSheet? keeper = null, Tables? tables = null, BattlePlan? plan = null, Ground? ground = null)
    {
        keeper ??= new KeeperSheet(Emri);
        plan ??= Endless;
        var rules = new Rulebook(tables ?? _usualTables, Warnings.Add);
        Battle = new Battle(plan with { Roster = [keeper] }, rules, ground ?? Ground.Open(), seed: 1);
        Keeper = Join(keeper.ActorId);
        Battle.Referee.Start();
    }

    public Battle Battle { get; }

    public Keeper Keeper { get; }

    public List<string> Warnings { get; } = [];

    public List<BattleEvent> Events { get; } = [];

    /// <summary>What the units' views would show.</summary>
    public List<(Unit Target, HitReport Hit)> Hits { get; } = [];

    /// <summary>Unless it is set, the keepers' battle skills are kept from ever being ready.</summary>
    public bool AllowsSkills { get; init; }

    public static Arena With(params CDatasetBulletData[] bullets) => new(tables: NewTables().With(bullets));

    /// <summary>20 × 20 cells of length 1, with the keeper in the middle.</summary>
    public static Ground Walled(sbyte level, Func<int, int, bool> isWall) =>
        new(Frame.Identity, 1, 20, 20, [.. Enumerable.Range(0, 400).Select(i => isWall(i % 20, i / 20) ? level : default)]);

    public static Tables NewTables() => Shipped.Tables
        .With(new CDatasetAttributesData { ID = Dummy, Radius = 0.4f, HPMaxBase = 100_000 })
        .With(new CDatasetMobData { ID = Dummy, Attributes = Dummy, AI = (int)Tactic.Stand });

    public Keeper Join(int actorId)
    {
        var keeper = Battle.Squad.Join(actorId)!;
        keeper.BaseValues[UnitAttribute.Critical] = -100;
        keeper.Recalculate();
        keeper.View = new Watcher(keeper);
        return keeper;
    }

    /// <summary>It has risen already.</summary>
    public Creature Add(float x, float y = 0, int mob = Dummy, int level = 1)
    {
        var creature = Battle.Creatures.Spawn(Battle.Rules.Creature(mob)!, new SpawnOrigin(level, Group: null), new Vector2(x, y))!;
        creature.Age = Creature.RisingTicks;
        creature.View = new Watcher(creature);
        return creature;
    }

    public Weapon Give(int weapon, uint level = 1)
    {
        Battle.Arms.Give(Keeper, new WeaponSheet(weapon, level));
        return Keeper.Weapons.Single(held => held.Sheet.Id == weapon);
    }

    /// <summary>A bullet of the keeper's, heading along x.</summary>
    public void Launch(int bullet, Vector2 at = default) =>
        Battle.Shots.Launch(Battle.Rules.Bullet(bullet)!, new Attacker(Keeper), at, Vector2.UnitX);

    public void Play(float seconds, Action? afterEachTick = null)
    {
        for (var tick = 0; tick < Ticks.Of(seconds); tick++)
        {
            foreach (var keeper in Battle.Squad.Members)
            {
                if (!AllowsSkills) keeper.BattleSkill.NoteUse(Battle.Now);
            }

            Battle.Tick();
            while (Battle.News.Events.TryDequeue(out var news))
                Events.Add(news);

            while (Battle.News.Cues.TryDequeue(out var cue))
            {
                if (cue.Kind == CueKind.Hit) Hits.Add((((Watcher)cue.View).Unit, cue.Hit));
            }

            afterEachTick?.Invoke();
        }
    }

    public static float Lost(Unit unit) => unit.FullHealth - unit.Health;

    private sealed record Watcher(Unit Unit) : IView
    {
        public void Dismiss()
        {
        }
    }
}
