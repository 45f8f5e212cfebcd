namespace LanternDrift.Engine.Drawing;

/// <summary>An island and all that stands on and around it, as still meshes. A <see cref="PlaceBuilder"/> makes it.</summary>
internal sealed class Place(Light? light)
{
    /// <summary>Along each side of the walkable ground, around the middle.</summary>
    public const int Cells = 20;

    private readonly bool[,] _blocked = new bool[Cells, Cells];

    public Light? Light => light;

    public Tile[] Land { get; set; } = [];

    public Tile[] Sea { get; set; } = [];

    public List<(Vector3 At, float Width, float Height)> Shadows { get; } = [];

    public List<(Vector3 At, float Reach)> Lamps { get; } = [];

    public Haze Haze { get; } = new();

    public static Place Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Places, "place", name).Value;

    /// <summary>Whether a unit can stand there: inside the walkable cells, and neither coast nor thing takes the cell.</summary>
    public bool IsFree(Vector3 at)
    {
        var x = (int)MathF.Floor(-at.X) + Cells / 2;
        var y = (int)MathF.Floor(-at.Z) + Cells / 2;
        return x is >= 0 and < Cells && y is >= 0 and < Cells && !_blocked[x, y];
    }

    /// <param name="isTaken">Asked for the middle of each cell, as right and ahead.</param>
    public void Block(Func<Vector2, bool> isTaken)
    {
        for (var x = 0; x < Cells; x++)
        {
            for (var y = 0; y < Cells; y++)
                _blocked[x, y] |= isTaken(new(x - Cells / 2 + 0.5f, y - Cells / 2 + 0.5f));
        }
    }
}
