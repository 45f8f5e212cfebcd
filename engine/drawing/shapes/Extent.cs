namespace LanternDrift.Engine.Drawing;

/// <summary>A box whose sides lie along the axes.</summary>
internal readonly record struct Extent(Vector3 Low, Vector3 High)
{
    public static Extent Around(Mesh mesh)
    {
        Vector3 low = new(float.PositiveInfinity);
        Vector3 high = new(float.NegativeInfinity);
        foreach (var corner in mesh.Corners)
        {
            low = Vector3.Min(low, corner.Position);
            high = Vector3.Max(high, corner.Position);
        }

        return new(low, high);
    }

    /// <summary>Whether the straight way between two points leads through it, or one of them lies in it.</summary>
    public bool IsCrossed(Vector3 from, Vector3 to)
    {
        // As shares of the way: where it comes between the two sides of each axis, and where it leaves them.
        var way = to - from;
        var toLow = (Low - from) / way;
        var toHigh = (High - from) / way;
        var comes = Vector3.Min(toLow, toHigh);
        var leaves = Vector3.Max(toLow, toHigh);

        var enters = MathF.Max(comes.X, MathF.Max(comes.Y, comes.Z));
        var exits = MathF.Min(leaves.X, MathF.Min(leaves.Y, leaves.Z));
        return enters <= exits && enters <= 1 && exits >= 0;
    }
}
