using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>Draws a list pass by pass into the bound framebuffer. It knows meshes, but not what they stand for.</summary>
internal sealed class ScenePainter
{
    // Of the picture's half height: outlines are as wide on the screen near by as far away.
    private const float OutlineWidth = 0.0056f;

    // Marks lie this much nearer to the eye, so that uneven ground cuts nothing.
    private const float MarkLift = 0.35f;

    private const int FrontFaces = 0;
    private const int BackFaces = 1;

    // Without a graphics card every line of a shader runs for every pixel, so each pass gets only the lines it needs.
    private readonly ShaderProgram _land = new("solid.vert", "solid.frag", "LAND");
    private readonly ShaderProgram _simpleLand = new("solid.vert", "solid.frag", "LAND", "AT_CORNERS");
    private readonly ShaderProgram _figures = new("solid.vert", "solid.frag", "FIGURE");
    private readonly ShaderProgram _simpleFigures = new("solid.vert", "solid.frag", "FIGURE", "AT_CORNERS");
    private readonly ShaderProgram _givingWay = new("solid.vert", "solid.frag", "FIGURE", "GIVES_WAY");
    private readonly ShaderProgram _simpleGivingWay = new("solid.vert", "solid.frag", "FIGURE", "AT_CORNERS", "GIVES_WAY");
    private readonly ShaderProgram _dissolving = new("solid.vert", "solid.frag", "FIGURE", "DISSOLVES");
    private readonly ShaderProgram _outlines = new("outline.vert", "outline.frag");
    private readonly ShaderProgram _outlinesGivingWay = new("outline.vert", "outline.frag", "GIVES_WAY");

    private readonly ShaderProgram[] _quadsByKind =
        [.. Enum.GetNames<QuadKind>().Select(kind => new ShaderProgram("quad.vert", "quad.frag", kind.ToUpperInvariant()))];

    public SeaPainter Sea { get; } = new();

    public void Draw(DrawList list, RenderQuality quality)
    {
        DrawGround(list);
        DrawRest(list, quality);
    }

    public void DrawGround(DrawList list)
    {
        Gl.TakeBack();
        Gl.Clear(list.Light.Far);
        DrawSolids(_land, list.Land, list);
        DrawSolids(_simpleLand, list.SimpleLand, list);
    }

    public void DrawRest(DrawList list, RenderQuality quality)
    {
        Gl.TakeBack();
        Sea.Draw(list);
        DrawQuads(list.Haze, list.View);
        DrawCover(list.Cover);
        DrawQuads(list.Shadows, list.View, MarkLift);
        DrawQuads(list.Marks, list.View, MarkLift);
        Gl.HandOver();

        DrawSolids(quality.FineLamps ? _figures : _simpleFigures, list.Solids, list);
        DrawSolids(_simpleFigures, list.Crowds, list);
        DrawSolids(quality.FineLamps ? _givingWay : _simpleGivingWay, list.GivingWay, list);
        DrawSolids(_dissolving, list.Dissolving, list);
        DrawOutlines(_outlines, list.Solids, list);
        DrawOutlines(_outlines, list.Crowds, list);
        DrawOutlines(_outlinesGivingWay, list.GivingWay, list);
        Gl.HandOver();

        DrawQuads(list.Shapes, list.View, MarkLift);
        DrawQuads(list.Glows, list.View);
        DrawQuads(list.Over, list.View, overAll: true);
        Rlgl.DisableDepthTest();
    }

    private static void DrawSolids(ShaderProgram program, Pass pass, DrawList list)
    {
        if (pass.IsEmpty) return;

        Gl.DrawOpaque();
        program.Use().SetView(list.View).SetLight(list.Light, list.Light.Land).SetLamps(list.Lamps).SetClouds(list.Clouds)
            .SetInSight(list.InSight);
        foreach (var batch in pass.Batches)
            BatchBuffers.UploadAndDraw(batch);

        Gl.HandOver();
    }

    /// <summary>The same solids once more: blown up, dark and inside out.</summary>
    private static void DrawOutlines(ShaderProgram program, Pass pass, DrawList list)
    {
        if (pass.IsEmpty) return;

        program.Use().SetView(list.View).SetInSight(list.InSight).Set("width", OutlineWidth * list.View.HalfHeightAt(1));
        Rlgl.SetCullFace(FrontFaces);
        foreach (var batch in pass.Batches)
        {
            if (batch.Mesh.HasOutline) BatchBuffers.DrawAgain(batch);
        }

        Rlgl.SetCullFace(BackFaces);
    }

    private void DrawQuads(Pass pass, in View view, float lift = 0, bool overAll = false)
    {
        Gl.DrawSeeThrough(overAll);
        foreach (var batch in pass.Batches)
        {
            _quadsByKind[(int)batch.Kind].Use().SetView(view).Set("lift", lift);
            BatchBuffers.UploadAndDraw(batch);
        }
    }

    /// <summary>Its quads lie on the picture itself, not in the world.</summary>
    private void DrawCover(Pass pass)
    {
        Gl.DrawSeeThrough(overAll: true);
        foreach (var batch in pass.Batches)
        {
            _quadsByKind[(int)batch.Kind].Use().SetView(Matrix4x4.Identity, eye: Vector3.UnitZ).Set("lift", 0f);
            BatchBuffers.UploadAndDraw(batch);
        }
    }
}
