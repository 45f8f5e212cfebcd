/*
 * Times single ticks of a crowded battle at two sizes and requires that they allocate nothing.
 * Throng builds the battle from real tables plus one added bullet, lets it settle and checks that
 * the crowd is still complete. The larger size is also compared with BarePoints, a minimal loop
 * over as many points, which gets the same settling time.
 */
using System.Numerics;
using GameCenterPlugin;

namespace LanternDrift.Tests;

/// <summary>
/// Wisps that never die throng round a full squad on auto-play, light lies along the rim, and shots bounce between walls and
/// hit whatever they pass. The ground grows with the numbers, so that it is as crowded as a full island.
/// </summary>
public static class SimulationBenchmarks
{
    private const int Wisp = 501;
    private const int Light = 1;
    private const int Ball = 9001;
    /// <summary>
    /// Taken out of the number of bullets: of 400, 150 are pickups and 250 are shots.
    /// </summary>
    private const int Lights = 150;
    private const float WispRadius = 0.4f;
    private const float WispSpeed = 2.6f;
    private const float BallSpeed = 12;

    /// <summary>Until the wisps have closed in.</summary>
    private const int SettlingTicks = 600;

    private const int TicksMeasured = 30;

    [Benchmark]
    public static void FullIsland()
    {
        var battle = Throng(creatures: 250, bullets: 400, cells: 20);

        Figure.AtMost("a tick with 250 creatures and 400 shots and pickups", Milliseconds(battle), 0.25, "ms");
        RequireNoAllocation(battle);
    }

    [Benchmark]
    public static void Thousands()
    {
        const int Count = 3000;
        const int Cells = 70;
        var battle = Throng(Count, Count, Cells);
        var bare = new BarePoints(Count, Cells);
        // The bare points must close in as well, since a crowded centre costs more than a
        // scattered start.
        for (var i = 0; i < SettlingTicks; i++)
            bare.Tick();

        Figure.AtMost("a tick with 3,000 creatures and 3,000 shots and pickups", Milliseconds(battle), 4, "ms");
        Figure.AtMost("beside a bare loop", Figure.Ratio(battle.Tick, bare.Tick, calls: 5), 3, "times");
        RequireNoAllocation(battle);
    }

    private static void RequireNoAllocation(Battle battle) => Figure.AtMost(
        $"allocated by {TicksMeasured} ticks", Figure.AllocatedBytes(() => Tick(battle, TicksMeasured)), 0, "bytes");

    private static double Milliseconds(Battle battle) => Figure.Seconds(battle.Tick, TicksMeasured) * 1e3;

    private static void Tick(Battle battle, int ticks)
    {
        for (var i = 0; i < ticks; i++)
            battle.Tick();
    }

    private static Battle Throng(int creatures, int bullets, int cells)
    {
        var rules = new Rulebook(BenchTables(), Console.WriteLine);
        var plan = new BattlePlan { Goal = Goal.AllWaves, MostCreatures = creatures, MostShots = 2 * bullets };
        var battle = new Battle(plan, rules, Walled(cells), seed: 1);
        foreach (var (actor, weapon) in new[] { (101, 3001), (102, 3004), (103, 3007) })
        {
            var keeper = battle.Squad.Join(actor)!;
            // The squad must outlive the whole measurement, or the battle would end and its ticks
            // become cheap.
            keeper.IsInvulnerable = true;
            battle.Arms.Give(keeper, new WeaponSheet(weapon, ArsenalLevel: 5));
        }

        battle.Pilot.IsWanted = true;
        battle.Referee.Start();

        // Half the width less the rim cell and another half cell, so that nothing starts in a
        // wall: 8.5 for 20 cells.
        var field = cells / 2f - 1.5f;
        // The huge health factor keeps the wisps alive under fire for the whole run.
        var origin = new SpawnOrigin(Level: 1, new WaveGroupRule { HealthFactor = 1e9f });
        var shooter = new Attacker(battle.Squad.Leader);
        for (var i = 0; i < creatures; i++)
            battle.Creatures.Spawn(rules.Creature(Wisp)!, origin, battle.Dice.Within(field));

        for (var i = 0; i < Lights; i++)
            battle.Pickups.Drop(rules.Bullet(Light)!, Geometry.Direction(i) * field);

        // Starts at Lights, so pickups and shots together make up the number asked for.
        for (var i = Lights; i < bullets; i++)
            battle.Shots.Launch(rules.Bullet(Ball)!, shooter, battle.Dice.Within(field), Geometry.Direction(i));

        // The light must stay where it lies.
        foreach (var pickup in battle.Pickups.All)
            pickup.Age = int.MinValue;

        Tick(battle, SettlingTicks);

        // A crowd that had shrunk would give a flattering time, so a battle of 250 and 400 is
        // refused below 650 bodies.
        var bodies = battle.Creatures.All.Length + battle.Shots.All.Length + battle.Pickups.All.Length;
        return bodies >= creatures + bullets ? battle : throw new InvalidOperationException($"Only {bodies} bodies are left.");
    }

    private static Tables BenchTables()
    {
        var tables = Tables.Load(Path.Combine(Folders.FindContent(), "AddressableBundle/GameData"));
        // The bounces are practically endless, so the walls do not use the ball up during the run.
        var ball = new CDatasetBulletData
        {
            ID = Ball,
            MovementScript = new($"Line({BallSpeed}, 1000000)"),
            BounceCollision = int.MaxValue,
            Radius = 0.35f,
            Pulse = 600,
            TargetFaction = 1,
            BulletAttack = 100,
            DMType = 5,
            DMClass = 2,
        };
        // The loaded rows are listed again beside the ball, because the other weapons and the
        // pickups still need theirs.
        return tables.Set<CDatasetBulletData>([.. tables.All<CDatasetBulletData>(), ball]);
    }

    private static Ground Walled(int cells)
    {
        const sbyte HighWall = 4;
        bool IsRim(int index) => index == 0 || index == cells - 1;

        // The remainder is the column and the quotient the row. With 20 cells, index 39 is column
        // 19 and so wall, while 21 is column 1 of row 1 and open.
        var levels = Enumerable.Range(0, cells * cells).Select(i => IsRim(i % cells) || IsRim(i / cells) ? HighWall : default);
        return new Ground(GameCenterPlugin.Frame.Identity, cellSize: 1, cells, cells, [.. levels]);
    }

    /// <summary>Moves as many points as there are bodies, and pushes those of the creatures apart on a grid.</summary>
    private sealed class BarePoints
    {
        private const int MostNeighbours = 6;

        private readonly int _cells;
        private readonly Vector2[] _walkers;
        private readonly Vector2[] _sorted;
        private readonly Vector2[] _fliers;
        private readonly Vector2[] _steps;
        /// <summary>
        /// Where each square's points begin in _sorted. The one extra entry gives the last square
        /// an end.
        /// </summary>
        private readonly int[] _starts;

        public BarePoints(int count, int cells)
        {
            var dice = new Dice(seed: 1);
            _cells = cells;
            _walkers = [.. Enumerable.Range(0, count).Select(_ => dice.Within(cells / 2f - 2))];
            _sorted = new Vector2[count];
            _fliers = [.. _walkers];
            _steps = [.. Enumerable.Range(0, count).Select(i => Geometry.Direction(i) * BallSpeed * Ticks.SecondsEach)];
            _starts = new int[cells * cells + 1];
        }

        public void Tick()
        {
            for (var i = 0; i < _walkers.Length; i++)
            {
                _walkers[i] += Geometry.Towards(_walkers[i], Vector2.Zero, Vector2.Zero) * (WispSpeed * Ticks.SecondsEach);
                _fliers[i] += _steps[i];
                // Turns a flier back once it is further out than half the width: for 70 cells the
                // limit is 4900 / 4 = 1225, or 35 squared.
                if (_fliers[i].LengthSquared() > _cells * _cells / 4) _steps[i] = -_steps[i];
            }

            Array.Clear(_starts);
            foreach (var point in _walkers)
                _starts[SquareOf(point)]++;

            // Turns counts into ends: 2, 0, 3, 0 becomes 2, 2, 5, 5.
            for (var square = 1; square < _starts.Length; square++)
                _starts[square] += _starts[square - 1];

            // Filling each square from its end leaves its start behind: 2, 2, 5, 5 becomes 0, 2,
            // 2, 5. The next square's entry is then this one's end.
            foreach (var point in _walkers)
                _sorted[--_starts[SquareOf(point)]] = point;

            // Reads only _sorted and writes only _walkers, so each push is worked out from places
            // that no other push has changed.
            for (var i = 0; i < _sorted.Length; i++)
                _walkers[i] = _sorted[i] + Geometry.AtMost(Overlap(_sorted[i]) / 4, 0.15f);
        }

        /// <summary>
        /// The grid is centred on the origin, so with 70 cells the point (0, 0) lies in square 35 *
        /// 70 + 35 = 2485. Points must stay inside the grid.
        /// </summary>
        private int SquareOf(Vector2 point) => (int)(point.Y + _cells / 2f) * _cells + (int)(point.X + _cells / 2f);

        private Vector2 Overlap(Vector2 point)
        {
            const float Room = 2 * WispRadius;
            var way = Vector2.Zero;
            var neighbours = 0;
            var own = SquareOf(point);
            // Squares side by side in a row are also side by side in _sorted, so three of them
            // make one range. Squares are 1 wide and the reach is 0.8, so three rows are enough.
            for (var middle = own - _cells; middle <= own + _cells; middle += _cells)
            {
                for (var i = _starts[middle - 1]; i < _starts[middle + 2]; i++)
                {
                    var offset = point - _sorted[i];
                    var squared = offset.LengthSquared();
                    // A distance of 0 is the point itself, or another on the same spot, and would
                    // divide by zero below.
                    if (squared is 0 or >= Room * Room) continue;

                    var distance = MathF.Sqrt(squared);
                    // The push is as long as the overlap is deep: 0.6 apart with room for 0.8
                    // gives a push of 0.2.
                    way += offset * ((Room - distance) / distance);
                    // Stopping at six limits the cost of a point in a dense crowd.
                    if (++neighbours == MostNeighbours) return way;
                }
            }

            return way;
        }
    }
}
