namespace GameCenterPlugin;

/// <summary>
/// The grid that a battle is fought on. Buildings and props take whole cells; walls and walking go by tiles, of which a cell
/// has four. A tile's level is 0 where one can walk, above 0 for a wall and below 0 for a pit.
/// </summary>
internal sealed class Ground
{
    public const int TilesAcrossACell = 2;

    /// <summary>The number of a tile that isn't there.</summary>
    public const int NoTile = -1;

    private const int UsualCells = 20;
    private const float HeightOfALevel = 0.25f;
    private const int LevelThatStopsShots = 4;

    /// <summary>How far units keep from the edge.</summary>
    private const float Margin = 0.3f;

    private readonly sbyte[] _levels;

    /// <summary>For each tile, how many things are in the way: its own level, props and buildings.</summary>
    private readonly int[] _obstacles;

    private readonly float _tilesAUnit;
    private readonly Vector2 _reach;

    /// <param name="levels">Row by row along x, one for each tile or one for each cell. Any other number leaves all free.</param>
    public Ground(Frame frame, float cellSize, int cellsX, int cellsY, ReadOnlySpan<sbyte> levels)
    {
        Frame = frame;
        CellsX = cellsX;
        CellsY = cellsY;
        TilesX = cellsX * TilesAcrossACell;
        TilesY = cellsY * TilesAcrossACell;
        TileSize = cellSize / TilesAcrossACell;
        HalfSize = new Vector2(cellsX, cellsY) * (cellSize / 2);
        _tilesAUnit = 1 / TileSize;
        _reach = Vector2.Max(HalfSize - new Vector2(Margin), Vector2.Zero);

        _levels = new sbyte[TilesX * TilesY];
        if (levels.Length == _levels.Length) levels.CopyTo(_levels);
        else if (levels.Length == cellsX * cellsY) SpreadOverTiles(levels);
        _obstacles = [.. _levels.Select(level => level == 0 ? 0 : 1)];
    }

    public Frame Frame { get; }

    public int CellsX { get; }

    public int CellsY { get; }

    public int TilesX { get; }

    public int TilesY { get; }

    public int TileCount => _levels.Length;

    public float TileSize { get; }

    /// <summary>From the middle to the corner with the highest numbers.</summary>
    public Vector2 HalfSize { get; }

    /// <summary>Rises whenever something is put down or taken away.</summary>
    public int Version { get; private set; }

    /// <summary>A square without obstacles, for a battle whose scene has laid no ground.</summary>
    public static Ground Open(int cells = UsualCells) => new(Frame.Identity, cellSize: 1, cells, cells, []);

    public Cell TileUnder(Vector2 point)
    {
        var tile = (point + HalfSize) * _tilesAUnit;
        var isInside = tile.X >= 0 && tile.X < TilesX && tile.Y >= 0 && tile.Y < TilesY;
        return isInside ? new Cell((int)tile.X, (int)tile.Y) : Cell.Outside;
    }

    public Cell CellUnder(Vector2 point) =>
        TileUnder(point) is { X: >= 0 } tile ? new Cell(tile.X / TilesAcrossACell, tile.Y / TilesAcrossACell) : Cell.Outside;

    public int NumberOf(Cell tile) => (uint)tile.X < TilesX && (uint)tile.Y < TilesY ? tile.Y * TilesX + tile.X : NoTile;

    public int NumberAt(Vector2 point) => NumberOf(TileUnder(point));

    public Cell TileOf(int number) => new(number % TilesX, number / TilesX);

    public Vector2 MiddleOf(Cell tile) => new Vector2(tile.X + 0.5f, tile.Y + 0.5f) * TileSize - HalfSize;

    public float HeightOf(Cell tile) => LevelOf(NumberOf(tile)) * HeightOfALevel;

    public bool IsFree(int number) => number != NoTile && _obstacles[number] == 0;

    public bool IsFree(Vector2 point) => IsFree(NumberAt(point));

    public bool StopsShots(Vector2 point) => LevelOf(NumberAt(point)) >= LevelThatStopsShots;

    public Vector2 Inside(Vector2 point) => Vector2.ClampNative(point, -_reach, _reach);

    /// <summary>Where a step ends that slides along whatever is in its way. Who stands in an obstacle may walk out.</summary>
    public Vector2 Slide(Vector2 from, Vector2 step)
    {
        var to = Inside(from + step);
        var alongX = new Vector2(to.X, from.Y);
        var alongY = new Vector2(from.X, to.Y);

        // Going by one of the two corners keeps a step from slipping between obstacles that touch at theirs.
        if (IsFree(alongX)) return IsFree(to) ? to : alongX;
        if (IsFree(alongY)) return IsFree(to) ? to : alongY;
        return IsFree(from) ? from : to;
    }

    public bool IsFree(Footprint footprint)
    {
        if (!Contains(footprint)) return false;

        var (first, end) = TilesOf(footprint);
        for (var y = first.Y; y < end.Y; y++)
        {
            if (_obstacles.AsSpan(y * TilesX + first.X, end.X - first.X).ContainsAnyExcept(0)) return false;
        }

        return true;
    }

    /// <summary>What reaches over the edge takes no place.</summary>
    public void Occupy(Footprint footprint) => AddObstacles(footprint, 1);

    public void Vacate(Footprint footprint) => AddObstacles(footprint, -1);

    private bool Contains(Footprint footprint) =>
        footprint is { Corner: { X: >= 0, Y: >= 0 }, Width: > 0, Depth: > 0 }
        && footprint.Width <= CellsX - footprint.Corner.X
        && footprint.Depth <= CellsY - footprint.Corner.Y;

    private static (Cell First, Cell End) TilesOf(Footprint footprint)
    {
        var first = new Cell(footprint.Corner.X * TilesAcrossACell, footprint.Corner.Y * TilesAcrossACell);
        return (first, new Cell(first.X + footprint.Width * TilesAcrossACell, first.Y + footprint.Depth * TilesAcrossACell));
    }

    private void AddObstacles(Footprint footprint, int count)
    {
        if (!Contains(footprint)) return;

        var (first, end) = TilesOf(footprint);
        for (var y = first.Y; y < end.Y; y++)
        {
            for (var x = first.X; x < end.X; x++)
                _obstacles[y * TilesX + x] += count;
        }

        Version++;
    }

    private int LevelOf(int number) => number == NoTile ? 0 : _levels[number];

    private void SpreadOverTiles(ReadOnlySpan<sbyte> cells)
    {
        for (var number = 0; number < _levels.Length; number++)
        {
            var tile = TileOf(number);
            _levels[number] = cells[tile.Y / TilesAcrossACell * CellsX + tile.X / TilesAcrossACell];
        }
    }
}
