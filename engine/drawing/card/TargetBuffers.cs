using SkiaSharp;

namespace LanternDrift.Engine.Drawing;

/// <summary>What a render target has on the graphics card.</summary>
internal sealed class TargetBuffers
{
    private const uint GlTexture2D = 0x0DE1;

    /// <summary>What the passes draw into. The filters make the picture of it.</summary>
    public Framebuffer? Scene;

    public Framebuffer? Bloom;

    /// <summary>Holds the bloom between its two blurs.</summary>
    public Framebuffer? Spare;

    public TargetBuffers(GRContext context, int width, int height)
    {
        Picture = new(width, height);
        using GRBackendTexture shared = new(width, height, false, new GRGlTextureInfo(GlTexture2D, Picture.Texture, Gl.Rgba8));
        Image = SKImage.FromTexture(context, shared, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, SKAlphaType.Opaque);
    }

    public Framebuffer Picture { get; }

    /// <summary>The very pixels of the picture, as the interface's painter takes them.</summary>
    public SKImage Image { get; }

    public void Release()
    {
        Image.Dispose();
        Picture.Release();
        Scene?.Release();
        Bloom?.Release();
        Spare?.Release();
    }
}
