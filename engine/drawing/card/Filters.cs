using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>What is done to a whole picture: bloom, smooth edges, tint and dark corners.</summary>
internal sealed class Filters
{
    // Bloom has a size of its own, so that it spreads equally far in any picture.
    private const int BloomLines = 135;

    private readonly uint _noCorners = Rlgl.LoadVertexArray();
    private readonly ShaderProgram _shrink = new("screen.vert", "shrink.frag");
    private readonly ShaderProgram _blur = new("screen.vert", "blur.frag");
    private readonly Dictionary<(Edges Edges, bool Blooms), ShaderProgram> _finishes = [];

    /// <summary>As finish.frag names them. A scene that is larger than its picture is smoothed as it shrinks.</summary>
    private enum Edges { Hard, Smooth, Shrunk }

    /// <summary>Makes a target's picture from its scene.</summary>
    public void Finish(TargetBuffers buffers, bool smooth, Light light)
    {
        var scene = buffers.Scene!;
        var look = PostProcessing.Combined();
        var blooms = look.Bloom > 0;
        if (blooms) MakeBloom(buffers, look.Threshold).ReadAt(Gl.BloomUnit);

        var edges = smooth ? Edges.Smooth : Edges.Hard;
        if (scene.Height != buffers.Picture.Height) edges = Edges.Shrunk;

        var program = FinishFor(edges, blooms).Use()
            .Set("bloom", Gl.BloomUnit)
            .Set("bloomStrength", look.Bloom)
            .Set("pixel", buffers.Picture.Pixel)
            .Set("tint", look.Tint)
            .Set("corners", new Vector4(light.Ink, light.Corners));
        Run(program, scene, buffers.Picture);
    }

    private ShaderProgram FinishFor(Edges edges, bool blooms)
    {
        if (_finishes.TryGetValue((edges, blooms), out var known)) return known;

        string[] switches = [edges.ToString().ToUpperInvariant(), blooms ? "BLOOM" : "PLAIN"];
        ShaderProgram program = new("screen.vert", "finish.frag", switches);
        _finishes[(edges, blooms)] = program;
        return program;
    }

    /// <summary>Shrinks and blurs what is brighter than the threshold.</summary>
    private Framebuffer MakeBloom(TargetBuffers buffers, float threshold)
    {
        var scene = buffers.Scene!;
        var bloom = Framebuffer.Fit(ref buffers.Bloom, scene.Width * BloomLines / scene.Height, BloomLines);
        var spare = Framebuffer.Fit(ref buffers.Spare, bloom.Width, bloom.Height);

        Run(_shrink.Use().Set("pixel", bloom.Pixel).Set("threshold", threshold), scene, bloom);
        Run(_blur.Use().Set("way", bloom.Pixel with { Y = 0 }), bloom, spare);
        Run(_blur.Set("way", bloom.Pixel with { X = 0 }), spare, bloom);
        return bloom;
    }

    /// <summary>screen.vert makes one triangle that covers the picture.</summary>
    private void Run(ShaderProgram program, Framebuffer from, Framebuffer to)
    {
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
        to.DrawInto();
        from.ReadAt(Gl.PictureUnit);
        program.Set("picture", Gl.PictureUnit);
        Rlgl.EnableVertexArray(_noCorners);
        Rlgl.DrawVertexArray(0, 3);
    }
}
