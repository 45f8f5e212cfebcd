using static GameCenterPlugin.World;

namespace LanternDrift.Tests;

/// <summary>Plays a stage from its first leg to its last, and carries over what client and server would.</summary>
internal sealed class Voyage
{
    /// <summary>A leg that lasts longer counts as stuck.</summary>
    private const int MostTicks = 15 * 60 * Ticks.PerSecond;

    /// <summary>Round the middle of the island, at a keeper's pace.</summary>
    private const float CircleRadius = 3.5f;

    private const float DegreesATick = 60f / Ticks.PerSecond;

    private static readonly PilotHabits _clumsy = new(TicksBetweenDecisions: 15, Noise: 1, Dodges: false, CastsForAll: false);

    private readonly Trial _trial;
    private readonly Rulebook _rules;
    private readonly Islands _islands;
    private readonly Random _random;
    private readonly Deck _deck;
    private readonly VoyageLog _log;

    /// <summary>The leg before; null in the first.</summary>
    private Battle? _last;

    public Voyage(Trial trial, Rulebook rules, Islands islands, int seed)
    {
        _trial = trial;
        _rules = rules;
        _islands = islands;
        _random = new Random(seed);
        _deck = new Deck(trial, rules.Tables, _random);
        _log = new VoyageLog(trial);
    }

    private Tables Tables => _rules.Tables;

    public VoyageLog Sail()
    {
        var route = Route().ToArray();
        foreach (var section in route.Where(section => section.Type == (int)GlobalEnum.eSectionType.Battle))
        {
            var leg = new LegLog(section.ID);
            _log.Legs.Add(leg);
            _last = SetUp(section);
            Fight(_last, leg, isFinal: section.ID == route[^1].ID);
            NoteDamage(_last);
            if (leg.End != Phase.Won) break;
        }

        _log.HasMerged = _deck.Held.Any(card => card.MergedWith != 0);
        return _log;
    }

    /// <summary>At a fork, chance decides.</summary>
    private IEnumerable<CDatasetStage_sectionData> Route()
    {
        var stage = Tables.Get<CDatasetStageData>(_trial.Stage);
        var place = Tables.All<CDatasetStage_mapData>().Where(row => row.Group == stage.Map).MinBy(row => row.Order);
        while (true)
        {
            var node = Tables.All<CDatasetStage_nodeData>().Single(row => row.Group == stage.Node && row.Order == place.Order);
            yield return Tables.Get<CDatasetStage_sectionData>(AnyOf(node.Section));

            if (place.NextNode.IsEmpty) yield break;
            place = Tables.Get<CDatasetStage_mapData>(AnyOf(place.NextNode));
        }
    }

    private int AnyOf(SVecI ids) => ids[_random.Next(ids.Count)];

    private Battle SetUp(CDatasetStage_sectionData section)
    {
        var scene = AnyOf(section.Scene);

        // Where auto-play is forbidden, the pilot stands in for the player's hand.
        var plan = new Planner(_rules).Stage(_trial.Stage, section.ID, scene, reply: null)! with
        {
            Roster = [.. _trial.Team.Keepers.Select(keeper => SheetOf(keeper, section))],
            ExpFactor = section.ExpTune * 0.01f,
            AllowsAutoPlay = true,
        };
        var battle = new Battle(plan, _rules, _islands.GroundOf(scene), _random.Next());
        foreach (var card in _deck.Held)
            HandOver(card, battle);

        if (_last is not null)
        {
            battle.Experience.Restore(_last.Experience.Level, (int)_last.Experience.Points);
            battle.Squad.MakeLeader(battle.Squad.Find(_last.Squad.Leader.TableId)!);
        }

        if (_trial.Player is Player.Clumsy or Player.Novice) battle.Pilot = new Pilot(battle, _clumsy);
        battle.Pilot.IsWanted = _trial.Player is not (Player.Person or Player.Still or Player.Cornered);
        if (_trial.Player == Player.Cornered) battle.Squad.Stick = Geometry.Direction(45 + 90 * _random.Next(4));
        return battle;
    }

    private KeeperSheet SheetOf(int keeper, CDatasetStage_sectionData section) => new(keeper)
    {
        Level = _trial.Player == Player.Person ? (uint)section.FavorableLV : _trial.KeeperLevel,
        Rank = _trial.Rank,
        WeaponId = Tables.Get<CDatasetActorData>(keeper).DefaultWeapon,
        WeaponLevel = _trial.Player == Player.Person ? Math.Min(_trial.WeaponLevel, (uint)section.FavorableLV) : _trial.WeaponLevel,
        Energy = (int)(_last?.Squad.Find(keeper)?.Energy ?? 0),
    };

    private void Fight(Battle battle, LegLog leg, bool isFinal)
    {
        var level = battle.Experience.Level;
        var person = new Person(battle);
        battle.Referee.Start();
        while (battle.Referee.Phase is not (Phase.Won or Phase.Lost) && battle.Now < MostTicks)
        {
            if (_trial.Player == Player.Person) person.Play();
            if (_trial.Player == Player.Circler && leg.BossArrival is not null) WalkInCircles(battle);
            if (_trial.Player is not (Player.Still or Player.Cornered)) HeadForAnOpenGate(battle);
            battle.Tick();
            if (battle.Referee.IsFighting) Watch(battle, leg);

            // What flies in after a voyage's last fight opens no card and no chest.
            if (isFinal && !battle.Referee.IsFighting) continue;

            while (battle.News.Events.TryDequeue(out var news))
                Answer(news, battle, leg);

            while (level < battle.Experience.Level)
            {
                HandOver(_deck.ChooseAtLevelUp(++level, battle), battle);
                leg.FirstLevelUp ??= battle.Referee.Seconds;
                leg.LevelUps++;
            }
        }

        leg.End = battle.Referee.Phase;
        leg.Seconds = battle.Referee.Seconds;
    }

    private static void WalkInCircles(Battle battle)
    {
        var place = Geometry.Direction(DegreesATick * battle.Now) * CircleRadius;
        battle.Squad.Stick = Geometry.Towards(battle.Squad.Leader.Position, place, Vector2.Zero);
    }

    private static void HeadForAnOpenGate(Battle battle)
    {
        if (battle.Plan.Goal != Goal.Trigger || !battle.Waves.AreOver || battle.Creatures.Foes > 0) return;

        var gate = battle.Plan.Triggers.First(trigger => trigger.Rule.Deeds.Any(deed => deed.Kind == DeedKind.Win)).Position;
        var leader = battle.Squad.Leader.Position;

        // By the middle of the island, which is free.
        var goal = Math.Abs(leader.X - gate.X) > 1 ? gate with { Y = 0 } : gate;
        battle.Squad.Stick = Geometry.Towards(leader, goal, Vector2.Zero);
    }

    private static void Watch(Battle battle, LegLog leg)
    {
        var creatures = battle.Creatures.All.Length;
        leg.CreatureTicks += creatures;
        leg.MostCreatures = Math.Max(leg.MostCreatures, creatures);
        if (battle.Creatures.Kills(0) > 0) leg.FirstKill ??= battle.Referee.Seconds;
        if (battle.Squad.Leader.Ultimate.Waited(battle.Now) < Ticks.SecondsEach) leg.Ultimates++;

        var health = 0f;
        var fullHealth = 0f;
        foreach (var keeper in battle.Squad.Members)
        {
            health += keeper.Health;
            fullHealth += keeper.FullHealth;
        }

        leg.LowestHealth = Math.Min(leg.LowestHealth, health / fullHealth);
    }

    private void Answer(BattleEvent news, Battle battle, LegLog leg)
    {
        const int BossHint = 1;
        switch (news.Type)
        {
            case EventType.eOpenBox:
                leg.Chests++;
                foreach (var card in _deck.OpenChest(news.Number))
                    HandOver(card, battle);

                break;
            case EventType.eSelectSupport:
                leg.Supports++;
                HandOver(_deck.ChooseSupport(battle), battle);
                break;
            case EventType.eBattleHint when news.Number == BossHint:
                leg.BossArrival = battle.Referee.Seconds;
                break;
        }
    }

    private static void HandOver(Card? card, Battle battle)
    {
        if (card is null) return;

        var keeper = battle.Squad.Join(card.Keeper) ?? battle.Squad.Find(card.Keeper)!;
        battle.Arms.Give(keeper, new WeaponSheet(card.Id, card.Level));
        if (card.MergedWith != 0) battle.Arms.Merge(keeper, card.Id, card.MergedWith);
    }

    private void NoteDamage(Battle battle)
    {
        static void Add(Dictionary<int, float> sums, int id, float damage) => sums[id] = sums.GetValueOrDefault(id) + damage;

        foreach (var keeper in battle.Squad.Members)
        {
            Add(_log.DamageByKeeper, keeper.TableId, keeper.DamageDealt);
            foreach (var weapon in keeper.Weapons.Where(weapon => !weapon.IsSupport))
                Add(_log.DamageByWeapon, weapon.Sheet.Id, weapon.DamageDealt);
        }
    }
}
