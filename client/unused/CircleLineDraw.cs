/*
 * Draws a ring from points in world space, which is why OnUpdate must build it again whenever the
 * object has moved. A changed radius alone does not trigger that; call Build after setting it.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>A ring on the ground, drawn as a line.</summary>
public sealed class CircleLineDraw : Component
{
    [Bound] public float _Radius = 3;

    /// <summary>The number of its corners.</summary>
    [Bound] private int _size = 10;

    [Bound] private float _width = 0.1f;
    [Bound] private Color _material = Color.White;

    private Ribbon? _lineRenderer;
    private Vector3 _builtAt;

    public void Build()
    {
        if (_lineRenderer is not { Points: var points }) return;

        _builtAt = SceneObject.Position;
        points.Clear();
        // One point more than there are corners closes the ring: with 10, the eleventh falls on
        // the first.
        for (var i = 0; i <= _size; i++)
            points.Add(_builtAt + CircleDraw.Corner(i + 1, _size, _Radius));
    }

    protected override void OnCreate()
    {
        _lineRenderer = SceneObject.Add<Ribbon>();
        _lineRenderer.Color = _material;
        _lineRenderer.Width = new Curve(_width);
        Build();
    }

    protected override void OnUpdate()
    {
        if (SceneObject.Position != _builtAt) Build();
    }
}
