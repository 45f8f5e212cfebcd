namespace LanternDrift.Engine.Drawing;

/// <summary>A rounded bar over all else. It is as full as its object's local scale in x says, from 0 to 1.</summary>
[Tag("gauge")]
public sealed class Gauge : Drawable
{
    [Bound] public float Length { get; set; } = 1;

    [Bound] public float Thickness { get; set; } = 0.15f;

    internal override void Draw(DrawList list)
    {
        var place = list.View.Facing(SceneObject.Position, Length / 2, Thickness / 2);
        list.Over.Add(QuadKind.Bar, place, Tint, Thickness / Length, SceneObject.LocalScale.X);
    }
}
