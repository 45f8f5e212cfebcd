using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>Draws a list pass by pass into the bound framebuffer. It knows meshes, but not what they stand for.</summary>
internal sealed class ScenePainter
{
    // Of the picture's half height: outlines are as wide on the screen near by as far away.
    private const float OutlineWidth = 0.0056f;

    // Marks lie this much nearer to the eye, so that uneven ground cuts nothing.
    private const float MarkLift = 0.35f;

    // Without a graphics card every line of a shader runs for every pixel, so each pass gets only the lines it needs.
    private readonly ShaderProgram
        _land = new("solid.vert", "solid.frag", "SCENERY", "PIXEL_LAMPS"),
        _simpleLand = new("solid.vert", "solid.frag", "SCENERY", "CORNER_LAMPS"),
        _sea = new("solid.vert", "solid.frag", "SCENERY"),
        _figures = new("solid.vert", "solid.frag", "PIXEL_LAMPS"),
        _simpleFigures = new("solid.vert", "solid.frag", "CORNER_LAMPS"),
        _outlines = new("outline.vert", "outline.frag"),
        _softQuads = new("quad.vert", "quad.frag", "SOFT"),
        _quads = new("quad.vert", "quad.frag");

    public void Draw(DrawList list, RenderQuality quality)
    {
        // The interface's painter shares the context and leaves it as it pleases.
        Rlgl.DisableScissorTest();
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.SetBlendMode(BlendMode.Additive);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableDepthMask();
        var far = Vector3.SquareRoot(list.Light.Far) * 255;
        Rlgl.ClearColor((byte)far.X, (byte)far.Y, (byte)far.Z, 255);
        Rlgl.ClearScreenBuffers();
        Rlgl.EnableDepthTest();

        var light = list.Light;
        DrawSolids(_land, list.Land, list, light.Land);
        DrawSolids(_simpleLand, list.SimpleLand, list, light.Land);
        DrawSolids(_sea, list.Sea, list, light.Sea);
        DrawQuads(_softQuads, list.Haze, list.View);
        DrawCover(list.Cover);
        DrawQuads(_softQuads, list.Shadows, list.View, MarkLift);
        DrawQuads(_quads, list.Marks, list.View, MarkLift);
        DrawSolids(quality.FineLamps ? _figures : _simpleFigures, list.Solids, list, light.Land);
        DrawSolids(_simpleFigures, list.Crowds, list, light.Land);
        DrawOutlines(list.Solids, list.View);
        DrawOutlines(list.Crowds, list.View);
        DrawQuads(_quads, list.Shapes, list.View, MarkLift);
        DrawQuads(_quads, list.Glows, list.View);
        Rlgl.DisableDepthTest();
        DrawQuads(_quads, list.Over, list.View);
    }

    private static void DrawSolids(ShaderProgram program, Pass pass, DrawList list, in Light.Tone tone)
    {
        if (pass.Batches.Count == 0) return;
        SetOpaque(true);
        var light = list.Light;
        program.Use().Set("viewProjection", list.View.ViewProjection).Set("eye", list.View.Eye)
            .Set("sunWay", tone.From).Set("sunLight", tone.Sun).Set("skyLight", tone.Sky)
            .Set("lowFog", tone.Fog).Set("fogRange", tone.FogRange).Set("farFog", light.Far)
            .Set("lowLight", light.Below).Set("rimLight", light.Rim)
            .Set("lampLight", light.Lamp).Set("lampCount", list.Lamps.Length).Set("lamps", list.Lamps)
            .Set("cloudStrength", list.Clouds.Strength).Set("clouds", [list.Clouds.First, list.Clouds.Second]);
        UploadAndDraw(pass);
    }

    private static void DrawQuads(ShaderProgram program, Pass pass, in View view, float lift = 0)
    {
        if (pass.Batches.Count == 0) return;
        SetOpaque(false);
        program.Use().Set("viewProjection", view.ViewProjection).Set("eye", view.Eye).Set("lift", lift);
        UploadAndDraw(pass);
    }

    private static void UploadAndDraw(Pass pass)
    {
        foreach (var batch in pass.Batches)
        {
            (batch.Buffers ??= new()).Upload(batch);
            batch.Buffers.Draw(batch);
        }
    }

    private static void SetOpaque(bool opaque)
    {
        if (opaque)
        {
            Rlgl.DisableColorBlend();
            Rlgl.EnableDepthMask();
            Rlgl.EnableBackfaceCulling();
        }
        else
        {
            Rlgl.EnableColorBlend();
            Rlgl.DisableDepthMask();
            Rlgl.DisableBackfaceCulling();
        }
    }

    /// <summary>The same solids once more: blown up, dark and inside out.</summary>
    private void DrawOutlines(Pass pass, in View view)
    {
        if (pass.Batches.Count == 0) return;
        _outlines.Use().Set("viewProjection", view.ViewProjection).Set("eye", view.Eye)
            .Set("width", OutlineWidth * view.HalfHeightAt(1));
        Rlgl.SetCullFace(0);
        foreach (var batch in pass.Batches) batch.Buffers!.Draw(batch);
        Rlgl.SetCullFace(1);
    }

    private void DrawCover(Pass pass)
    {
        if (pass.Batches.Count == 0) return;
        SetOpaque(false);
        Rlgl.DisableDepthTest();
        _softQuads.Use().Set("viewProjection", Matrix4x4.Identity).Set("lift", 0f);
        UploadAndDraw(pass);
        Rlgl.EnableDepthTest();
    }
}
