namespace GameCenterPlugin;

/// <summary>
/// A spatial grid of the creatures, sorted anew in every tick, so that a search looks only at those nearby. The squares of a row
/// lie side by side in one array, and a search reads one stretch of it for each row.
/// </summary>
internal sealed class Crowd
{
    private const float SmallestSquare = 1;
    private const int MostSquaresAcross = 128;

    /// <summary>In a throng, giving way to so many is enough.</summary>
    private const int MostNeighbours = 6;

    /// <summary>The share of an overlap that is undone in one tick.</summary>
    private const float Firmness = 0.5f;

    /// <summary>The farthest that its neighbours move a creature in one tick.</summary>
    private const float LongestShove = 0.15f;

    private readonly Ground _ground;
    private readonly float _squaresAUnit;
    private readonly int _columns;
    private readonly int _rows;

    /// <summary>For each square, where its entries begin; they end where those of the next begin.</summary>
    private readonly int[] _starts;

    private readonly Entry[] _entries;
    private readonly Creature[] _creatures;
    private readonly int[] _squares;
    private int _count;
    private float _largestRadius;

    public Crowd(Ground ground, int capacity)
    {
        var size = ground.HalfSize * 2;
        _ground = ground;
        _squaresAUnit = 1 / Math.Max(SmallestSquare, Math.Max(size.X, size.Y) / MostSquaresAcross);
        _columns = (int)(size.X * _squaresAUnit) + 1;
        _rows = (int)(size.Y * _squaresAUnit) + 1;
        _starts = new int[_columns * _rows + 1];
        _entries = new Entry[capacity];
        _creatures = new Creature[capacity];
        _squares = new int[capacity];
    }

    /// <summary>Leaves out those that can't be hit.</summary>
    public void Sort(ReadOnlySpan<Creature> creatures)
    {
        const int LeftOut = -1;
        Array.Clear(_starts);
        _largestRadius = 0;
        for (var i = 0; i < creatures.Length; i++)
        {
            var creature = creatures[i];
            _squares[i] = LeftOut;
            if (creature.IsRising || !creature.Rule.IsFoe) continue;

            _squares[i] = Row(creature.Position.Y) * _columns + Column(creature.Position.X);
            _starts[_squares[i]]++;
            _largestRadius = float.MaxNative(_largestRadius, creature.Radius);
        }

        // Summed up, each square knows its end. Filling it from there leaves it knowing its start.
        for (var square = 1; square < _starts.Length; square++)
            _starts[square] += _starts[square - 1];

        _count = _starts[^1];

        for (var i = 0; i < creatures.Length; i++)
        {
            if (_squares[i] == LeftOut) continue;

            var creature = creatures[i];
            var at = --_starts[_squares[i]];
            _entries[at] = new Entry(creature.Position, creature.Radius, IsSolid: !creature.Rule.PassesThrough);
            _creatures[at] = creature;
        }
    }

    /// <summary>Searches still find the creatures where they were sorted in: a shove is too short to matter.</summary>
    public void PushApart()
    {
        for (var i = 0; i < _count; i++)
        {
            var creature = _creatures[i];
            if (creature.IsCharging) continue;

            var shove = Overlap(i) * Firmness;
            if (shove != Vector2.Zero) creature.MoveBy(Geometry.AtMost(shove, LongestShove), _ground);
        }
    }

    /// <summary>Adds the living whose edge is within reach.</summary>
    public void Collect(Vector2 point, float reach, List<Unit> found)
    {
        var area = Around(point, reach);
        for (var row = area.FirstRow; row <= area.LastRow; row++)
        {
            var (first, end) = Stretch(area, row);
            for (var i = first; i < end; i++)
            {
                ref var entry = ref _entries[i];
                if (Geometry.CirclesTouch(point, reach, entry.Position, entry.Radius) && CanBeHit(i)) found.Add(_creatures[i]);
            }
        }
    }

    /// <summary>The living one whose edge is nearest, if that is within reach.</summary>
    public Creature? Nearest(Vector2 point, float reach)
    {
        Creature? nearest = null;
        var area = Around(point, reach);
        for (var row = area.FirstRow; row <= area.LastRow; row++)
        {
            var (first, end) = Stretch(area, row);
            for (var i = first; i < end; i++)
            {
                var gap = Vector2.Distance(point, _entries[i].Position) - _entries[i].Radius;
                if (gap > reach || !CanBeHit(i)) continue;

                nearest = _creatures[i];
                reach = gap;
            }
        }

        return nearest;
    }

    /// <summary>Since it was sorted in it may have died, and its object may even be a newborn.</summary>
    private bool CanBeHit(int index) => _creatures[index] is { IsGone: false, IsRising: false };

    /// <summary>
    /// The way out of its neighbours. Of two the smaller gives way more. Those that pass through the others still keep apart
    /// among themselves, or a swarm would shrink to a point.
    /// </summary>
    private Vector2 Overlap(int index)
    {
        var own = _entries[index];
        var way = Vector2.Zero;
        var neighbours = 0;
        var area = Around(own.Position, own.Radius);
        for (var row = area.FirstRow; row <= area.LastRow; row++)
        {
            var (first, end) = Stretch(area, row);
            for (var i = first; i < end; i++)
            {
                ref var other = ref _entries[i];
                var offset = own.Position - other.Position;
                var room = own.Radius + other.Radius;
                var squared = offset.LengthSquared();
                if (squared >= room * room || i == index || other.IsSolid != own.IsSolid) continue;

                var distance = MathF.Sqrt(squared);
                var away = distance > 0 ? offset / distance : new Vector2(Math.Sign(index - i), 0);
                way += away * ((room - distance) * other.Radius / room);
                if (++neighbours == MostNeighbours) return way;
            }
        }

        return way;
    }

    private Area Around(Vector2 point, float reach)
    {
        reach += _largestRadius;
        return new Area(Column(point.X - reach), Column(point.X + reach), Row(point.Y - reach), Row(point.Y + reach));
    }

    private (int First, int End) Stretch(in Area area, int row) =>
        (_starts[row * _columns + area.FirstColumn], _starts[row * _columns + area.LastColumn + 1]);

    private int Column(float x) => Math.Clamp((int)((x + _ground.HalfSize.X) * _squaresAUnit), 0, _columns - 1);

    private int Row(float y) => Math.Clamp((int)((y + _ground.HalfSize.Y) * _squaresAUnit), 0, _rows - 1);

    private readonly record struct Entry(Vector2 Position, float Radius, bool IsSolid);

    private readonly record struct Area(int FirstColumn, int LastColumn, int FirstRow, int LastRow);
}
