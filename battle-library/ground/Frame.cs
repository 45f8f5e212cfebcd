namespace GameCenterPlugin;

/// <summary>Where the ground lies in the client's world. The battle is flat, and counts from the ground's middle.</summary>
/// <param name="Axis">The ground's x axis, as a direction of the world's x and z.</param>
internal readonly record struct Frame(Vector3 Centre, Vector2 Axis)
{
    public static readonly Frame Identity = new(Vector3.Zero, Vector2.UnitX);

    /// <param name="yaw">In degrees. The client's yaw turns from x towards −z.</param>
    public static Frame At(Vector3 centre, float yaw) => new(centre, Geometry.Direction(-yaw % 360));

    public Vector3 PointToWorld(Vector2 point)
    {
        var turned = Geometry.Turn(point, Axis);
        return Centre + new Vector3(turned.X, 0, turned.Y);
    }

    public float YawOf(Vector2 heading)
    {
        var turned = Geometry.Turn(heading, Axis);
        return float.RadiansToDegrees(MathF.Atan2(-turned.Y, turned.X));
    }

    public Vector2 PointFromWorld(Vector3 point) => DirectionFromWorld(point - Centre);

    public Vector2 DirectionFromWorld(Vector3 direction) => Geometry.TurnBack(Geometry.Ground(direction), Axis);
}
