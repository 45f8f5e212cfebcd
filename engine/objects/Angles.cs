namespace LanternDrift.Engine;

/// <summary>Rotations as three angles in degrees: roll about z first, then pitch about x, then yaw about y.</summary>
public static class Angles
{
    /// <summary>The sine of a pitch beyond which one looks straight up or down.</summary>
    private const float SteepestSine = 0.999999f;

    public static Quaternion ToRotation(Vector3 degrees)
    {
        var radians = Vector3.DegreesToRadians(degrees);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    public static Vector3 Of(Quaternion rotation)
    {
        var x = rotation.X;
        var y = rotation.Y;
        var z = rotation.Z;
        var w = rotation.W;
        var sinPitch = 2 * (w * x - y * z);

        // Looking straight up or down, yaw and roll turn about the same axis: the yaw takes all of it.
        var radians = MathF.Abs(sinPitch) > SteepestSine
            ? new Vector3(MathF.CopySign(MathF.PI / 2, sinPitch), 2 * MathF.Atan2(y, w), 0)
            : new Vector3(
                MathF.Asin(sinPitch),
                MathF.Atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)),
                MathF.Atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)));

        var degrees = Vector3.RadiansToDegrees(radians);
        return new Vector3(Wrap(degrees.X), Wrap(degrees.Y), Wrap(degrees.Z));
    }

    /// <summary>A turn about the vertical axis. It takes +x, a figure's front, towards -z.</summary>
    public static Quaternion Yaw(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(degrees));

    /// <summary>The yaw that turns +x onto a direction, as seen from above.</summary>
    public static float YawOfRight(Vector3 direction) => float.RadiansToDegrees(MathF.Atan2(-direction.Z, direction.X));

    /// <summary>Turns +z onto the direction, without roll. A direction of no length turns nothing.</summary>
    public static Quaternion LookAlong(Vector3 direction)
    {
        var level = MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z);
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(direction.X, direction.Z), MathF.Atan2(-direction.Y, level), 0);
    }

    /// <summary>The short way from one angle to another: above -180 and at most 180.</summary>
    public static float Between(float from, float to) => 180 - Wrap(180 - (to - from));

    /// <summary>The same direction as an angle from 0 up to 360.</summary>
    public static float Wrap(float degrees) => (degrees % 360 + 360) % 360;
}
