namespace LanternDrift.Engine.Drawing;

/// <summary>The world is left-handed with y up. A figure's front is its +x axis.</summary>
internal static class Axes
{
    /// <summary>How far what lies on the ground is above it.</summary>
    private const float Clearance = 0.03f;

    /// <summary>A point as the data files give it, seen by a camera that looks along -z: to the right, ahead, up.</summary>
    public static Vector3 Seen(float right, float ahead, float up = 0) => new(-right, up, -ahead);

    /// <summary>Size first, then the turns about z, x and y in degrees, then the place.</summary>
    public static Matrix4x4 Matrix(Vector3 at, Vector3 size, Vector3 turn)
    {
        turn = Vector3.DegreesToRadians(turn);
        var place = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z);
        place.Translation = at;
        return place;
    }

    /// <summary>Stretches the square from -1 to 1 between two half axes.</summary>
    public static Matrix4x4 Quad(Vector3 at, Vector3 x, Vector3 y) => new(
        x.X, x.Y, x.Z, 0,
        y.X, y.Y, y.Z, 0,
        0, 0, 0, 0,
        at.X, at.Y, at.Z, 1);

    /// <summary>A quad on the ground whose right side looks along the direction.</summary>
    public static Matrix4x4 Lying(Vector3 at, float length, float width, Vector3 along)
    {
        var x = Level(along);
        return Quad(at with { Y = at.Y + Clearance }, x * length, new Vector3(-x.Z, 0, x.X) * width);
    }

    /// <summary>The direction on the ground, of length 1; +x for one that points straight up or nowhere.</summary>
    public static Vector3 Level(Vector3 direction)
    {
        direction.Y = 0;
        return direction.LengthSquared() > 1e-10f ? Vector3.Normalize(direction) : Vector3.UnitX;
    }

    public static Vector3 Front(in Matrix4x4 place) => new(place.M11, place.M12, place.M13);

    /// <summary>The largest of the three scales.</summary>
    public static float Size(in Matrix4x4 place)
    {
        var front = Front(place).LengthSquared();
        var up = new Vector3(place.M21, place.M22, place.M23).LengthSquared();
        var side = new Vector3(place.M31, place.M32, place.M33).LengthSquared();
        return MathF.Sqrt(MathF.Max(front, MathF.Max(up, side)));
    }
}
