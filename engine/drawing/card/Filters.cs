using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>What is done to a whole picture: bloom, smooth edges, tint and dark corners.</summary>
internal sealed class Filters
{
    // The interface's painter leaves its samplers on the low texture units, where they would override ours.
    private const int PictureUnit = 8, BloomUnit = 9;

    // Bloom has a size of its own, so that it spreads equally far in any picture.
    private const int BloomLines = 135;

    private readonly uint _noCorners = Rlgl.LoadVertexArray();
    private readonly ShaderProgram _shrink = new("screen.vert", "shrink.frag"), _blur = new("screen.vert", "blur.frag");

    private readonly ShaderProgram[] _finish =
    [
        new("screen.vert", "finish.frag"), new("screen.vert", "finish.frag", "SMOOTH"),
        new("screen.vert", "finish.frag", "BLOOM"), new("screen.vert", "finish.frag", "SMOOTH", "BLOOM"),
    ];

    /// <summary>Makes a target's picture from its scene.</summary>
    public void Finish(TargetBuffers buffers, bool smooth, Light light)
    {
        var (scene, (tint, strength, threshold)) = (buffers.Scene!, Look.Combined());
        var bloom = strength > 0 ? Framebuffer.Fit(ref buffers.Bloom, scene.Width * BloomLines / scene.Height, BloomLines) : null;
        if (bloom is not null) Blur(scene, bloom, Framebuffer.Fit(ref buffers.Spare, bloom.Width, bloom.Height), threshold);

        var program = _finish[(smooth ? 1 : 0) + (bloom is null ? 0 : 2)].Use();
        if (bloom is not null)
        {
            Rlgl.ActiveTextureSlot(BloomUnit);
            Rlgl.EnableTexture(bloom.Texture);
            program.Set("bloom", BloomUnit).Set("bloomStrength", strength);
        }

        program.Set("pixel", buffers.Picture.Pixel).Set("tint", tint).Set("corners", new Vector4(light.Ink, light.Corners));
        Run(program, scene, buffers.Picture);
    }

    /// <summary>Shrinks and blurs what is brighter than the threshold. The spare buffer has the size of the result.</summary>
    private void Blur(Framebuffer from, Framebuffer to, Framebuffer spare, float threshold)
    {
        Run(_shrink.Use().Set("pixel", to.Pixel).Set("threshold", threshold), from, to);
        Run(_blur.Use().Set("way", to.Pixel with { Y = 0 }), to, spare);
        Run(_blur.Set("way", to.Pixel with { X = 0 }), spare, to);
    }

    private void Run(ShaderProgram program, Framebuffer from, Framebuffer to)
    {
        Rlgl.DisableScissorTest();
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
        to.DrawInto();
        Rlgl.ActiveTextureSlot(PictureUnit);
        Rlgl.EnableTexture(from.Texture);
        program.Set("picture", PictureUnit);
        Rlgl.EnableVertexArray(_noCorners);
        Rlgl.DrawVertexArray(0, 3);
    }
}
