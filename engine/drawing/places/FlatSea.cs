namespace LanternDrift.Engine.Drawing;

/// <summary>
/// A place's sea of mist as one picture on a level plane, in place of some 24,000 triangles. Each puff is drawn where a
/// battle's camera would see it through the plane, so it only serves cameras that look much the same way.
/// </summary>
internal readonly record struct FlatSea(Place Place, Vector4 Tint)
{
    /// <summary>Degrees by which the camera looks down. It looks along -z.</summary>
    private const float Tilt = 44;

    /// <summary>Degrees by which a camera may look elsewhere.</summary>
    private const float Leeway = 16;

    /// <summary>Where the puffs are as often above the plane as below it.</summary>
    private const float Level = -10.4f;

    /// <summary>No puff is further above or below the plane.</summary>
    private const float HalfDepth = 10;

    // All that a camera over the island sees before the far fog closes, in a window of 32 to 9.
    private const float HalfWidth = 72;
    private const float HalfLength = 48;
    private const float MiddleAhead = 28;

    private static readonly Vector3 _sight =
        Axes.Seen(0, MathF.Cos(float.DegreesToRadians(Tilt)), -MathF.Sin(float.DegreesToRadians(Tilt)));

    /// <summary>Lays the square from -1 to 1 into the world.</summary>
    public static Matrix4x4 Plane { get; } =
        Axes.Quad(Axes.Seen(0, MiddleAhead, Level), Axes.Seen(HalfWidth, 0), Axes.Seen(0, HalfLength));

    /// <summary>From the world into the picture: the plane fills it, and depth runs along the camera's sight.</summary>
    public static Matrix4x4 Projection { get; } = MakeProjection();

    /// <param name="world">Where the place stands.</param>
    public static bool Serves(in View view, in Matrix4x4 world) =>
        world.IsIdentity && Vector3.Dot(view.Ahead, _sight) > MathF.Cos(float.DegreesToRadians(Leeway));

    private static Matrix4x4 MakeProjection()
    {
        var depth = _sight * (HalfDepth / -_sight.Y);
        var pictureToWorld = Plane with { M31 = depth.X, M32 = depth.Y, M33 = depth.Z };
        Matrix4x4.Invert(pictureToWorld, out var projection);
        return projection;
    }
}
