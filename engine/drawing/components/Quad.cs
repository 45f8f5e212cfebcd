namespace LanternDrift.Engine.Drawing;

/// <summary>
/// A disc, ring, rectangle or other mark of size 1 in its object's x-y plane, sharp at any scale. Pitch it by 90 degrees
/// to lay it on the ground.
/// </summary>
[Tag("quad")]
public sealed class Quad : Drawable
{
    [Bound] public QuadKind Kind { get; set; } = QuadKind.Fill;

    /// <summary>The kind's two numbers: a disc's tightness, a ring's radius and half width. See quad.frag for all.</summary>
    [Bound] public Vector2 Form { get; set; } = new(0.9f, 0.05f);

    /// <summary>At 0 it covers what lies behind it, at 1 it only adds light.</summary>
    [Bound] public float Adds { get; set; }

    internal override void Draw(DrawList list) =>
        list.Marks.Add(Kind, Matrix4x4.CreateScale(0.5f) * SceneObject.WorldMatrix, Tint, Form.X, Form.Y, Adds);
}
