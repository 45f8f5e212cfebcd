namespace LanternDrift.Engine.Drawing;

/// <summary>Draws the sea of mist: puff by puff, or as a <see cref="FlatSea"/>. It keeps the last one's picture.</summary>
internal sealed class SeaPainter
{
    private const int PictureWidth = 2048;
    private const int PictureHeight = 1024;

    /// <summary>A range for the far fog at which none of it shows.</summary>
    private const float BeyondSight = 1e5f;

    private readonly ShaderProgram _puffs = new("solid.vert", "solid.frag");
    private readonly ShaderProgram _flat = new("sea.vert", "sea.frag");
    private readonly Batch _plane = new(Mesh.Square);
    private Framebuffer? _picture;
    private (Place Place, Light Light, Vector4 Tint)? _pictured;

    /// <summary>Makes the picture that the list needs, unless it is at hand. That binds another framebuffer.</summary>
    public void Prepare(DrawList list)
    {
        if (list.FlatSea is not { } sea) return;
        if (_pictured == (sea.Place, list.Light, sea.Tint)) return;

        _pictured = (sea.Place, list.Light, sea.Tint);
        Framebuffer.Fit(ref _picture, PictureWidth, PictureHeight, depth: true).DrawInto();
        DrawPicture(sea, list.Light);
    }

    public void Draw(DrawList list)
    {
        if (!list.Sea.IsEmpty) DrawPuffs(list);
        if (list.FlatSea is not null) DrawFlat(list);
    }

    public void Release()
    {
        _picture?.Release();
        _picture = null;
        _pictured = null;
    }

    private void DrawPuffs(DrawList list)
    {
        Gl.DrawOpaque();
        _puffs.Use().SetView(list.View).SetLight(list.Light, list.Light.Sea);
        foreach (var batch in list.Sea.Batches)
            BatchBuffers.UploadAndDraw(batch);
    }

    private void DrawFlat(DrawList list)
    {
        _plane.Instances.Clear();
        _plane.Instances.Add(new(FlatSea.Plane, Vector4.One, default));

        Gl.DrawOpaque();
        _picture!.ReadAt(Gl.PictureUnit);
        _flat.Use().SetView(list.View).SetLight(list.Light, list.Light.Sea).Set("picture", Gl.PictureUnit);
        BatchBuffers.UploadAndDraw(_plane);
    }

    private void DrawPicture(FlatSea sea, Light light)
    {
        var clearAir = light.Sea with { FogRange = light.Sea.FogRange with { Z = BeyondSight, W = 2 * BeyondSight } };

        Gl.TakeBack();
        Gl.Clear(light.Far);
        Gl.DrawOpaque();
        _puffs.Use().SetView(FlatSea.Projection, eye: default).SetLight(light, clearAir);
        foreach (var tile in sea.Place.Sea)
            BatchBuffers.DrawOnce(tile.Mesh, new(Matrix4x4.Identity, sea.Tint, default));
    }
}
