namespace GameCenterPlugin;

/// <summary>A cell or a tile of the grid.</summary>
internal readonly record struct Cell(int X, int Y)
{
    public static readonly Cell Outside = new(-1, -1);
}

/// <summary>The cells that something stands on, from its corner with the lowest numbers.</summary>
internal readonly record struct Footprint(Cell Corner, int Width, int Depth);
