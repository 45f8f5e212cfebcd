namespace LanternDrift.Engine.Drawing;

/// <summary>Fine ground is lit pixel by pixel. Simple ground is lit at its corners, and its sea may be a flat picture.</summary>
public enum GroundShading { Fine, Simple }

/// <summary>One of the library's places: an island with all that stands on it, the mist around it, and its light.</summary>
[Tag("place")]
public sealed class PlaceView : Drawable
{
    [Bound("model")] private Place _place = null!;

    [Bound] public GroundShading Shading { get; set; }

    /// <summary>Whether a unit can stand on the cell in which a point of the world lies.</summary>
    public bool IsFree(Vector3 point) => _place.IsFree(SceneObject.ToLocal(point));

    internal override void Draw(DrawList list)
    {
        var world = SceneObject.WorldMatrix;
        list.Place = (_place, world);
        AddTiles(list, Shading == GroundShading.Fine ? list.Land : list.SimpleLand, _place.Land, world);
        if (Shading == GroundShading.Simple && FlatSea.Serves(list.View, world)) list.FlatSea = new(_place, Tint);
        else AddTiles(list, list.Sea, _place.Sea, world);

        foreach (var (at, reach) in _place.Lamps)
            list.AddLamp(Vector3.Transform(at, world), reach, carried: false);

        foreach (var (at, width, height) in _place.Shadows)
            list.AddShadow(Vector3.Transform(at, world), width, height, CastsShadow);
    }

    private void AddTiles(DrawList list, MeshPass pass, Tile[] tiles, in Matrix4x4 world)
    {
        MeshInstance instance = new(world, Tint with { W = 0 }, default);
        static float Reach(Vector4 row, Vector3 half) => Vector3.Dot(Vector3.Abs(row.AsVector3()), half);
        foreach (var (mesh, middle, half) in tiles)
        {
            Vector3 turned = new(Reach(instance.Row0, half), Reach(instance.Row1, half), Reach(instance.Row2, half));
            if (list.View.Sees(Vector3.Transform(middle, world), turned)) pass.Add(mesh, instance);
        }
    }
}
