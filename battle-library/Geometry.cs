namespace GameCenterPlugin;

/// <summary>Directions, turns and overlaps. A turn is the direction that it makes of the x axis. To touch is enough.</summary>
internal static class Geometry
{
    public static Vector2 Ground(Vector3 point) => new(point.X, point.Z);

    public static Vector2 Direction(float degrees)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new Vector2(cos, sin);
    }

    public static Vector2 Turn(Vector2 vector, Vector2 turn) =>
        new(vector.X * turn.X - vector.Y * turn.Y, vector.X * turn.Y + vector.Y * turn.X);

    public static Vector2 TurnBack(Vector2 vector, Vector2 turn) => Turn(vector, new Vector2(turn.X, -turn.Y));

    /// <summary>Turns a heading towards another, but no farther than the given turn.</summary>
    public static Vector2 TurnTowards(Vector2 heading, Vector2 wanted, Vector2 most)
    {
        if (Vector2.Dot(heading, wanted) >= most.X) return wanted;
        return Vector2.Cross(heading, wanted) >= 0 ? Turn(heading, most) : TurnBack(heading, most);
    }

    /// <summary>The direction from one point to another; the fallback where they are the same.</summary>
    public static Vector2 Towards(Vector2 from, Vector2 to, Vector2 fallback)
    {
        const float Tiny = 1e-4f;
        var distance = Vector2.Distance(from, to);
        return distance > Tiny ? (to - from) / distance : fallback;
    }

    public static Vector2 AtMost(Vector2 vector, float length) =>
        vector.LengthSquared() > length * length ? vector * (length / vector.Length()) : vector;

    /// <summary>Whether a circle reaches into the wedge that opens from the origin around a heading.</summary>
    public static bool IsInFan(Vector2 centre, float radius, Vector2 heading, Vector2 halfFan) =>
        Vector2.Dot(heading, centre) >= halfFan.X * centre.Length() - halfFan.Y * radius;

    public static float DistanceToSegment(Vector2 point, Vector2 start, Vector2 direction, float length) =>
        Vector2.Distance(point, start + direction * Math.Clamp(Vector2.Dot(point - start, direction), 0, length));

    public static bool CirclesTouch(Vector2 a, float radiusA, Vector2 b, float radiusB) =>
        Vector2.DistanceSquared(a, b) <= (radiusA + radiusB) * (radiusA + radiusB);

    public static bool SegmentsCross(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        // The boxes decide where both segments lie on one line.
        var boxesMeet = Vector2.LessThanOrEqualAll(
            Vector2.Max(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Min(Vector2.Max(a, b), Vector2.Max(c, d)));
        return boxesMeet && Side(a, b, c) * Side(a, b, d) <= 0 && Side(c, d, a) * Side(c, d, b) <= 0;
    }

    /// <summary>A ball on its way from start to end, against an upright cylinder.</summary>
    public static bool MissileTouches(Vector3 start, Vector3 end, float radius, Vector3 feet, float height, float actorRadius)
    {
        // Only the stretch of the way that is level with the actor can touch it.
        var lowest = feet.Y - radius - start.Y;
        var highest = feet.Y + height + radius - start.Y;
        var (first, last) = SharesWithin(lowest, highest, rise: end.Y - start.Y);
        if (first > last) return false;

        var from = Ground(start);
        var way = Ground(end - start);
        var centre = Ground(feet);
        var nearest = way == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(centre - from, way) / way.LengthSquared(), first, last);
        return CirclesTouch(from + way * nearest, radius, centre, actorRadius);
    }

    /// <summary>The shares of a climb from 0 that lie between two heights. With none, the first is beyond the last.</summary>
    private static (float First, float Last) SharesWithin(float lowest, float highest, float rise)
    {
        if (rise == 0) return lowest <= 0 && highest >= 0 ? (0, 1) : (1, 0);

        var enters = (rise > 0 ? lowest : highest) / rise;
        var leaves = (rise > 0 ? highest : lowest) / rise;
        return (Math.Max(0, enters), Math.Min(1, leaves));
    }

    private static float Side(Vector2 from, Vector2 to, Vector2 point) => Vector2.Cross(to - from, point - from);
}
