/*
 * Lays out up to three drawables as a path between two points. UpdateTransform places and turns
 * the object itself, then sizes its parts in local space, while SetPassOK only tints them. A part
 * that is not bound is skipped.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>A straight path on the ground with round ends: green where it can be walked, else red.</summary>
public sealed class MovePathFX : Component
{
    private const int SortingOrder = 2;
    private const float Lift = 0.01f;

    [Bound] private Drawable? _circle1;
    [Bound] private Drawable? _circle2;
    [Bound] private Drawable? _rectangle;
    [Bound] private Color _colorGreen = new(0, 1, 0);
    [Bound] private Color _colorRed = new(1, 0, 0);

    private IEnumerable<Drawable> Parts => new[] { _circle1, _circle2, _rectangle }.OfType<Drawable>();

    public void UpdateTransform(Vector3 start, Vector3 end, float width)
    {
        var way = (end - start).Level();
        var length = way.Length();
        // From here on local x runs along the way: with length 4 and width 1, the second circle
        // goes to x = 4 and the rectangle, scaled 4 by 1, to x = 2.
        SceneObject.Rotation = Angles.Yaw(Angles.YawOfRight(way));
        SceneObject.Position = start + Vector3.UnitY * Lift;

        _circle1?.SceneObject.LocalScale = new Vector3(width, width, 1);
        _circle2?.SceneObject.LocalScale = new Vector3(width, width, 1);
        _circle2?.SceneObject.LocalPosition = Vector3.UnitX * length;
        _rectangle?.SceneObject.LocalScale = new Vector3(length, width, 1);
        _rectangle?.SceneObject.LocalPosition = Vector3.UnitX * length / 2;
    }

    public void SetPassOK(bool pass)
    {
        foreach (var part in Parts)
            part.Color = pass ? _colorGreen : _colorRed;
    }

    protected override void OnCreate()
    {
        SetPassOK(true);
        foreach (var part in Parts)
            part.SortingOrder = SortingOrder;
    }
}
