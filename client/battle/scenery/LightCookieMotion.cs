/*
 * Moves the two texture layers of a Daylight on each update. For each layer, OnUpdate samples a
 * pair of curves through LightMotion.Wander, scales the result, adds a fixed offset and packs it
 * with the tiling. Nothing adds up between updates: the result follows from the world clock and
 * the bound fields.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Lets the two layers of cloud shadows drift, each as <see cref="LightMotion"/> moves an object.</summary>
public sealed class LightCookieMotion : Component
{
    [Bound] private Daylight m_lightCookieMaterial = null!;

    /// <summary>
    /// X times the U curve and Y the V curve. A cycle of 0 or less holds the phase at 0.
    /// </summary>
    [Bound] private Vector2 m_cycleDuration1UV = new(20);
    [Bound] private Curve m_movementPath1U = new(0);
    [Bound] private Curve m_movementPath1V = new(0);
    [Bound] private Vector2 m_movementMagnitude1UV = new(0.1f);
    /// <summary>
    /// Added after the phase has wrapped, so a phase of 0.75 with an offset of 0.5 reads the curve
    /// at 1.25.
    /// </summary>
    [Bound] private Vector2 m_movementTimeOffset1UV;
    [Bound] private Vector2 m_tex1TilingUV = Vector2.One;
    [Bound] private Vector2 m_tex1OffsetUV;

    [Bound] private Vector2 m_cycleDuration2UV = new(20);
    [Bound] private Curve m_movementPath2U = new(0);
    [Bound] private Curve m_movementPath2V = new(0);
    [Bound] private Vector2 m_movementMagnitude2UV = new(0.1f);
    [Bound] private Vector2 m_movementTimeOffset2UV;
    [Bound] private Vector2 m_tex2TilingUV = new(2);
    [Bound] private Vector2 m_tex2OffsetUV;

    protected override void OnUpdate()
    {
        var first = LightMotion.Wander(m_movementPath1U, m_movementPath1V, m_cycleDuration1UV, m_movementTimeOffset1UV);
        // A curve value of 0.5 with magnitude 0.1 and offset 0.2 gives 0.25.
        m_lightCookieMaterial.FirstLayer = Layer(m_tex1TilingUV, first * m_movementMagnitude1UV + m_tex1OffsetUV);

        var second = LightMotion.Wander(m_movementPath2U, m_movementPath2V, m_cycleDuration2UV, m_movementTimeOffset2UV);
        m_lightCookieMaterial.SecondLayer = Layer(m_tex2TilingUV, second * m_movementMagnitude2UV + m_tex2OffsetUV);
    }

    private static Vector4 Layer(Vector2 tiling, Vector2 offset) => new(tiling, offset.X, offset.Y);
}
