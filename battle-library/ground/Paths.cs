namespace GameCenterPlugin;

/// <summary>
/// Pathfinding: the ways to the leader, for everybody at once. Each tile knows how many steps it is away. Units walk straight,
/// and ask these only where something is in the way.
/// </summary>
internal sealed class Paths(Ground ground)
{
    private const int Unreached = int.MaxValue;
    private const int TicksBetweenFills = 8;

    /// <summary>A goal so near is walked to whatever the tiles say: they lead to where the leader was a moment ago.</summary>
    private const float Nearby = 1.5f;

    private static readonly Cell[] _sides = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];
    private static readonly Cell[] _allRound = [.. _sides, new(1, 1), new(-1, 1), new(1, -1), new(-1, -1)];

    private readonly int[] _steps = new int[ground.TileCount];
    private readonly Cell[] _frontier = new Cell[ground.TileCount];
    private Cell _goal = Cell.Outside;
    private int _groundVersion;
    private int _nextFillAt;

    /// <summary>The place with the longest way to the leader.</summary>
    public Vector2 Farthest { get; private set; }

    public void LeadTo(Vector2 leader, int now)
    {
        var goal = ground.TileUnder(leader);
        if (now < _nextFillAt || goal == Cell.Outside) return;
        if (goal == _goal && _groundVersion == ground.Version) return;

        _goal = goal;
        _groundVersion = ground.Version;
        _nextFillAt = now + TicksBetweenFills;
        Fill();
    }

    public bool IsReachable(Vector2 point) => ground.IsFree(point) && StepsFrom(ground.TileUnder(point)) != Unreached;

    /// <summary>The direction in which to walk to a goal that is at or near the leader.</summary>
    /// <param name="straight">The direction of the goal.</param>
    public Vector2 Way(Vector2 from, Vector2 straight, float distance)
    {
        var ahead = ground.Inside(from + straight * ground.TileSize);
        if (distance < Nearby && ground.IsFree(ahead)) return straight;

        // Two obstacles that touch at their corners let nobody through, though the way is clear on both sides.
        var here = ground.TileUnder(from);
        var there = ground.TileUnder(ahead);
        if (HasClearWay(here) && HasClearWay(there) && !CutsACorner(here, there)) return straight;

        var next = NextAfter(here);
        return next == here ? straight : Geometry.Towards(from, ground.MiddleOf(next), straight);
    }

    private bool HasClearWay(Cell tile) => StepsFrom(tile) == Math.Abs(tile.X - _goal.X) + Math.Abs(tile.Y - _goal.Y);

    private int StepsFrom(Cell tile) => ground.NumberOf(tile) is var number and not Ground.NoTile ? _steps[number] : Unreached;

    private Cell NextAfter(Cell tile)
    {
        var best = tile;
        var fewest = StepsFrom(tile);
        foreach (var offset in _allRound)
        {
            var next = new Cell(tile.X + offset.X, tile.Y + offset.Y);
            var steps = StepsFrom(next);
            if (steps >= fewest || CutsACorner(tile, next)) continue;

            best = next;
            fewest = steps;
        }

        return best;
    }

    private bool CutsACorner(Cell tile, Cell next) =>
        StepsFrom(tile with { X = next.X }) == Unreached || StepsFrom(tile with { Y = next.Y }) == Unreached;

    private void Fill()
    {
        Array.Fill(_steps, Unreached);
        _steps[ground.NumberOf(_goal)] = 0;
        _frontier[0] = _goal;

        var reached = 1;
        for (var done = 0; done < reached; done++)
        {
            var tile = _frontier[done];
            var steps = _steps[ground.NumberOf(tile)] + 1;
            foreach (var side in _sides)
            {
                var next = new Cell(tile.X + side.X, tile.Y + side.Y);
                var number = ground.NumberOf(next);
                if (!ground.IsFree(number) || _steps[number] != Unreached) continue;

                _steps[number] = steps;
                _frontier[reached++] = next;
            }
        }

        Farthest = ground.MiddleOf(_frontier[reached - 1]);
    }
}
