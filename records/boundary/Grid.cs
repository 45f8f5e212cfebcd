namespace LanternDrift.Records;

/// <summary>A cell or a tile of a domain's grid.</summary>
public record struct GridPosition(int x, int y)
{
    public static GridPosition Zero => default;

    public readonly bool IsOut => x < 0 || y < 0;
}

public record struct GridSize(int width, int height)
{
    public static GridSize one => new(1, 1);
}

/// <summary>A building's cell and its rotation in quarter turns.</summary>
public record struct GridTransform(int x, int y, int rotType)
{
    public static GridTransform New(GridPosition position, int rotType) => new(position.x, position.y, rotType);

    public void SetGridPosition(GridPosition position) => (x, y) = position;
}
