namespace LanternDrift.Engine.Drawing;

/// <summary>A rounded bar that faces the camera. It is as full as its object's local scale in x says, from 0 to 1.</summary>
[Tag("gauge")]
public sealed class Gauge : Drawable
{
    [Bound] public float Length { get; set; } = 1;

    [Bound] public float Thickness { get; set; } = 0.15f;

    /// <summary>It is drawn this much nearer to the eye, at the same place and size, so that no body cuts it.</summary>
    [Bound] public float Near { get; set; } = 2;

    internal override void Draw(DrawList list)
    {
        var way = SceneObject.Position - list.View.Eye;
        var share = MathF.Max(0.5f, 1 - Near / way.Length());
        var place = list.View.Facing(list.View.Eye + way * share, Length / 2 * share, Thickness / 2 * share);
        list.Glows.AddQuad(place, Tint, QuadKind.Bar, Thickness / Length, SceneObject.LocalScale.X);
    }
}
