namespace LanternDrift.Engine.Drawing;

/// <summary>A mesh that code has made, or one of the library's solids. All views of one mesh are drawn in one call.</summary>
[Tag("mesh")]
public sealed class MeshView : Drawable
{
    [Bound("solid")] public Mesh? Mesh { get; set; }

    /// <summary>Lit and outlined like a figure. Otherwise it has its colour as it is, and may be see-through.</summary>
    [Bound] public bool Lit { get; set; } = true;

    internal override void Draw(DrawList list)
    {
        if (Mesh is null) return;
        if (Lit) list.Solids.Add(Mesh, new(SceneObject.WorldMatrix, Tint with { W = DrawList.RimLight }, new(Glow, 0)));
        else list.Shapes.Add(Mesh, MeshInstance.SeeThrough(SceneObject.WorldMatrix, Tint));
    }
}
