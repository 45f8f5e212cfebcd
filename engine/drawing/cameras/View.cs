namespace LanternDrift.Engine.Drawing;

/// <summary>What a camera sees in one moment.</summary>
internal readonly struct View
{
    public readonly Vector3 Eye;
    public readonly Vector3 Right;
    public readonly Vector3 Up;
    public readonly Vector3 Ahead;

    /// <summary>The picture's width by its height.</summary>
    public readonly float Aspect;

    /// <summary>Depth runs from -1 to 1, as OpenGL wants it.</summary>
    public readonly Matrix4x4 ViewProjection;

    // Half the picture's size at a depth is _half + _widening * depth; one of the two is always zero.
    private readonly Vector2 _half;
    private readonly Vector2 _widening;
    private readonly float _far;

    /// <param name="parallelSize">Above 0 there is no perspective, and this is half the height of what shows.</param>
    public View(Vector3 eye, Quaternion rotation, float aspect, float angle, float parallelSize, float near, float far)
    {
        Eye = eye;
        Aspect = aspect;
        _far = far;
        Right = Vector3.Transform(Vector3.UnitX, rotation);
        Up = Vector3.Transform(Vector3.UnitY, rotation);
        Ahead = Vector3.Transform(Vector3.UnitZ, rotation);
        angle = float.DegreesToRadians(angle);
        if (parallelSize > 0) _half = new Vector2(aspect, 1) * parallelSize;
        else _widening = new Vector2(aspect, 1) * MathF.Tan(angle / 2);

        var projection = parallelSize > 0
            ? Matrix4x4.CreateOrthographicLeftHanded(2 * _half.X, 2 * _half.Y, near, far)
            : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(angle, aspect, near, far);
        var depthFromMinusOne = Matrix4x4.Identity with { M33 = 2, M43 = -1 };
        ViewProjection = Matrix4x4.CreateLookToLeftHanded(eye, Ahead, Up) * projection * depthFromMinusOne;
    }

    public float HalfHeightAt(float depth) => _half.Y + _widening.Y * depth;

    /// <summary>x and y from 0 to 1 across the picture from its lower left; z is the depth, below 0 behind the eye.</summary>
    public Vector3 ToViewport(Vector3 point)
    {
        var local = Local(point - Eye);
        var half = _half + _widening * (local.Z == 0 ? 1e-6f : local.Z);
        return new(local.AsVector2() / half / 2 + new Vector2(0.5f), local.Z);
    }

    public Ray RayThrough(Vector2 viewport)
    {
        var aside = viewport * 2 - Vector2.One;
        var shift = aside * _half;
        var slope = aside * _widening;
        return new(Eye + Right * shift.X + Up * shift.Y, Ahead + Right * slope.X + Up * slope.Y);
    }

    /// <summary>False only for a ball that is surely out of sight.</summary>
    public bool Sees(Vector3 middle, float radius)
    {
        var local = Local(middle - Eye);
        if (local.Z <= -radius || local.Z >= _far + radius) return false;

        // The sides are slanted, so the ball may be further out than its radius and still touch them.
        var outside = Vector2.Abs(local.AsVector2()) - _half - _widening * local.Z;
        var slant = Vector2.SquareRoot(Vector2.One + _widening * _widening);
        return Vector2.LessThanAll(outside, slant * radius);
    }

    /// <summary>The same for a box along the world's axes.</summary>
    public bool Sees(Vector3 middle, Vector3 half)
    {
        middle -= Eye;
        bool Inside(Vector3 outward, float at) => Vector3.Dot(middle, outward) - Vector3.Dot(half, Vector3.Abs(outward)) < at;

        return Inside(Right - Ahead * _widening.X, _half.X)
            && Inside(-Right - Ahead * _widening.X, _half.X)
            && Inside(Up - Ahead * _widening.Y, _half.Y)
            && Inside(-Up - Ahead * _widening.Y, _half.Y)
            && Inside(Ahead, _far);
    }

    /// <summary>A quad that faces the camera, turned by some radians on the screen.</summary>
    public Matrix4x4 Facing(Vector3 at, float width, float height, float roll = 0)
    {
        var (sin, cos) = MathF.SinCos(roll);
        return Axes.Quad(at, (Right * cos + Up * sin) * width, (Up * cos - Right * sin) * height);
    }

    /// <summary>A quad that stands upright on its foot.</summary>
    public Matrix4x4 Standing(Vector3 foot, float width, float height) =>
        Axes.Quad(foot + Vector3.UnitY * height, Axes.Level(Right) * width, Vector3.UnitY * height);

    private Vector3 Local(Vector3 way) => new(Vector3.Dot(way, Right), Vector3.Dot(way, Up), Vector3.Dot(way, Ahead));
}
