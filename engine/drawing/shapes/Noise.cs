namespace LanternDrift.Engine.Drawing;

/// <summary>Smooth value noise from 0 to 1.</summary>
internal static class Noise
{
    public static float At(float x, float y)
    {
        var column = (int)MathF.Floor(x);
        var row = (int)MathF.Floor(y);
        var across = Eased(x - column);
        var lower = float.Lerp(Hash(column, row), Hash(column + 1, row), across);
        var upper = float.Lerp(Hash(column, row + 1), Hash(column + 1, row + 1), across);
        return float.Lerp(lower, upper, Eased(y - row));
    }

    /// <summary>From 0 to 1 with a soft start and end.</summary>
    public static float Eased(float share) => share * share * (3 - 2 * share);

    /// <summary>Its numbers only stir the bits.</summary>
    private static float Hash(int x, int y)
    {
        var bits = (uint)(x * 374761393 + y * 668265263);
        bits = (bits ^ (bits >> 13)) * 1274126177u;
        bits ^= bits >> 16;
        return (ushort)bits / (float)ushort.MaxValue;
    }
}
