using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>A filled disc on the ground.</summary>
public sealed class CircleDraw : Component
{
    [Bound] public float _Radius = 3;

    /// <summary>The number of its corners.</summary>
    [Bound] private int _size = 3;

    [Bound] private Color _material = Color.White;

    private MeshView? _meshRenderer;

    /// <summary>The point of a level circle around the origin that lies so many of its corners from +x.</summary>
    public static Vector3 Corner(int index, int corners, float radius)
    {
        var (sin, cos) = MathF.SinCos(index * MathF.Tau / corners);
        return new Vector3(cos, 0, sin) * radius;
    }

    public void Build()
    {
        if (_meshRenderer?.Mesh is not { } mesh) return;

        var points = new Vector3[_size + 1];
        var indices = new List<int>();
        for (var i = 1; i <= _size; i++)
        {
            points[i] = Corner(i, _size, _Radius);
            indices.AddRange(0, i % _size + 1, i);
        }

        mesh.Set(points, [.. indices]);
    }

    protected override void OnCreate()
    {
        _meshRenderer = SceneObject.GetOrAdd<MeshView>();
        _meshRenderer.Mesh = new Mesh();
        _meshRenderer.Lit = false;
        _meshRenderer.Color = _material;
        Build();
    }
}
