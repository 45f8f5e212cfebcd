namespace GameCenterPlugin;

/// <summary>
/// One fight, from its first wave to its end. It knows no client: orders come in through its parts, and what there is to show
/// or tell waits in <see cref="News"/>. The same plan, seed and orders give the same battle.
/// </summary>
internal sealed class Battle
{
    /// <summary>A frame that takes longer slows the battle down, so that a stall never decides it.</summary>
    public const int MostTicksAnUpdate = 3;

    /// <summary>Time that has passed and is not simulated yet, in ticks.</summary>
    private double _owed;

    private ulong _lastUid;

    public Battle(BattlePlan plan, Rulebook rules, Ground ground, int seed)
    {
        Plan = plan;
        Rules = rules;
        Ground = ground;
        Dice = new Dice(seed);
        Paths = new Paths(ground);
        Crowd = new Crowd(ground, plan.MostCreatures);
        Experience = new Experience(rules.BattleLevels, plan.ExpFactor);
        Referee = new Referee(this);
        Triggers = new Triggers(this);
        Waves = new Waves(this);
        Creatures = new Creatures(this);
        Squad = new Squad(this);
        March = new March(this);
        Arms = new Arms(this);
        Pilot = new Pilot(this, PilotHabits.Careful);
        Targets = new Targets(this);
        Volleys = new Volleys(this);
        Shots = new Shots(this);
        Hits = new Hits(this);
        Buffs = new Buffs(this);
        Pickups = new Pickups(this);
    }

    public BattlePlan Plan { get; }
    public Rulebook Rules { get; }
    public Ground Ground { get; }
    public Dice Dice { get; }
    public Paths Paths { get; }
    public Crowd Crowd { get; }
    public Experience Experience { get; }
    public Referee Referee { get; }
    public Triggers Triggers { get; }
    public Waves Waves { get; }
    public Creatures Creatures { get; }
    public Squad Squad { get; }
    public March March { get; }
    public Arms Arms { get; }
    public Pilot Pilot { get; set; }
    public Targets Targets { get; }
    public Volleys Volleys { get; }
    public Shots Shots { get; }
    public Hits Hits { get; }
    public Buffs Buffs { get; }
    public Pickups Pickups { get; }
    public News News { get; } = new();

    /// <summary>Ticks since the start.</summary>
    public int Now { get; private set; }

    /// <summary>How far the present lies between the last two ticks, from 0 to 1.</summary>
    public float Blend => (float)Math.Min(_owed, 1);

    public void Tick()
    {
        Now++;
        Paths.LeadTo(Squad.Leader.Position, Now);

        if (Referee.IsFighting)
        {
            Triggers.Check();
            Waves.Advance();
            Pilot.Decide();
        }

        March.Move();
        Creatures.Move();
        Crowd.Sort(Creatures.All);  // into the grid that all searches of this tick ask
        Crowd.PushApart();
        Buffs.Work();

        if (Referee.IsFighting)
        {
            Creatures.Attack();
            Arms.Fire();
            Volleys.Continue();
        }

        Shots.FlyAndHit();
        Pickups.Gather();
        Hits.Report();
        Creatures.BuryTheDead();
        Squad.ReplaceFallenLeader();
        Referee.Judge();
    }

    /// <summary>Lets the time of one frame pass. The first call only assembles the squad and starts the fight.</summary>
    public void Advance(float seconds)
    {
        if (Referee.Phase == Phase.Waiting)
        {
            if (Squad.TryAssemble()) Referee.Start();
            return;
        }

        Squad.ArmTheUnarmed();
        if (seconds > 0) _owed = Math.Min(_owed + (double)seconds * Ticks.PerSecond, MostTicksAnUpdate);

        // An event may stop the fight for a choice, so none is left waiting while more ticks run.
        while (_owed >= 1)
        {
            _owed--;
            Tick();
            if (News.HasEvents) break;
        }
    }

    public ulong NewUid() => ++_lastUid;

    /// <summary>Lets go of all views, and leaves the ground as it was found.</summary>
    public void Close()
    {
        foreach (var keeper in Squad.Members)
            keeper.DismissView();

        foreach (var creature in Creatures.All)
            creature.DismissView();

        foreach (var shot in Shots.All)
            shot.DismissView();

        foreach (var pickup in Pickups.All)
            pickup.DismissView();

        Triggers.RemoveProps();
    }
}
