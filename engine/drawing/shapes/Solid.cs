namespace LanternDrift.Engine.Drawing;

/// <summary>Reads a line of the solids file. A solid NAME.low is the twin that simple figures are made of.</summary>
internal static class Solid
{
    public static Mesh Read(DataRow row)
    {
        var mesh = Make(row);
        mesh.CloseOutline();
        return mesh;
    }

    private static Mesh Make(DataRow row)
    {
        var sides = row.Count("sides", 8, 3);
        return row.Kind switch
        {
            "ball" => Shapes.Ball(sides, row.Count("rings", 6, 2)),
            "lathe" => Shapes.Lathe(sides, row.Has("flat"), row.Points("profile", 2)),
            "sweep" when row.Points("line", 2) is var line => Shapes.Sweep(sides, line, row.Numbers("radius", line.Length)),
            "block" => Shapes.Block(row.Number("cut", 0, 0, 0.5f)),
            "sail" => Shapes.Sail(),
            "stone" => Shapes.Stone(row.Count("seed", 1)),
            _ => throw row.Error($"no way to make a '{row.Kind}'"),
        };
    }
}
