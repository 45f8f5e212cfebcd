namespace LanternDrift.Client;

/// <summary>The little geometry that the views share.</summary>
internal static class Ways
{
    /// <summary>Shorter than this a way has no direction, and two points count as one.</summary>
    private const float Shortest = 1e-5f;

    extension(Vector3 way)
    {
        public bool IsNothing() => way.LengthSquared() < Shortest * Shortest;

        /// <summary>Without its height.</summary>
        public Vector3 Level() => way with { Y = 0 };

        /// <summary>Of length 1, or zero for a way that has no direction.</summary>
        public Vector3 Direction() => way.IsNothing() ? Vector3.Zero : Vector3.Normalize(way);

        public Vector3 TurnedBy(float yaw) => Vector3.Transform(way, Angles.Yaw(yaw));
    }
}
