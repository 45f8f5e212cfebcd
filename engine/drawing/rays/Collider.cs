namespace LanternDrift.Engine.Drawing;

public readonly record struct RayHit(Collider Collider, Vector3 Point, float Distance);

/// <summary>A box that rays can hit. It moves, turns and scales with its object; a wide flat one makes the ground.</summary>
public sealed class Collider : Component
{
    private static readonly List<Collider> _running = [];

    [Bound] public Vector3 Size { get; set; } = Vector3.One;

    [Bound] public Vector3 Middle { get; set; }

    /// <summary>The nearest hit on a layer whose bit is set. A box in which the ray begins is not hit.</summary>
    public static bool Cast(in Ray ray, out RayHit hit, int layers = ~0, float reach = float.PositiveInfinity)
    {
        hit = default;
        foreach (var collider in _running)
        {
            if (!collider.SceneObject.IsOnAny(layers)) continue;
            if (!collider.Meets(ray, out var distance) || distance > reach) continue;

            hit = new(collider, ray.At(distance), distance);
            reach = distance;
        }

        return hit.Collider is not null;
    }

    protected override void OnEnable() => _running.Add(this);

    protected override void OnDisable() => _running.Remove(this);

    private bool Meets(in Ray ray, out float entry)
    {
        entry = float.NegativeInfinity;
        if (!Matrix4x4.Invert(SceneObject.WorldMatrix, out var toLocal)) return false;

        // The direction is not made of length 1 again, so that distances stay those of the world.
        var along = Vector3.TransformNormal(ray.Direction, toLocal);
        var from = Vector3.Transform(ray.Origin, toLocal) - Middle;
        var exit = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            var half = MathF.Abs(Size[axis]) / 2;
            if (along[axis] == 0)
            {
                if (MathF.Abs(from[axis]) > half) return false;
                continue;
            }

            var middle = -from[axis] / along[axis];
            var across = half / MathF.Abs(along[axis]);
            entry = MathF.Max(entry, middle - across);
            exit = MathF.Min(exit, middle + across);
        }

        return entry >= 0 && entry <= exit;
    }
}
