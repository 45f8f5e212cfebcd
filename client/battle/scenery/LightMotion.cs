using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Lets its object wander over the ground, along one curve for x and one for z.</summary>
public sealed class LightMotion : Component
{
    /// <summary>In seconds.</summary>
    [Bound] private Vector2 m_cycleDurationXZ = new(20);

    [Bound] private Curve m_movementPathX = new(0);
    [Bound] private Curve m_movementPathZ = new(0);
    [Bound] private Vector2 m_movementMagnitudeXZ = Vector2.One;

    /// <summary>In shares of a cycle.</summary>
    [Bound] private Vector2 m_movementTimeOffsetXZ;

    private Vector3 m_initialPosition;

    /// <summary>Where two curves stand now, each of which is run through once in its cycle of seconds.</summary>
    internal static Vector2 Wander(Curve first, Curve second, Vector2 cycles, Vector2 offsets) =>
        new(first.At(Phase(cycles.X) + offsets.X), second.At(Phase(cycles.Y) + offsets.Y));

    protected override void OnCreate() => m_initialPosition = SceneObject.Position;

    protected override void OnUpdate()
    {
        var shift = Wander(m_movementPathX, m_movementPathZ, m_cycleDurationXZ, m_movementTimeOffsetXZ) * m_movementMagnitudeXZ;
        SceneObject.Position = m_initialPosition + new Vector3(shift.X, 0, shift.Y);
    }

    private static float Phase(float cycle) => cycle > 0 ? (float)(Time.WorldNow % cycle / cycle) : 0;
}
