using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>A texture on the graphics card that can be drawn into.</summary>
internal sealed unsafe class Framebuffer
{
    private readonly uint _id;

    public Framebuffer(int width, int height, bool depth = false, bool highRange = false)
    {
        Width = width;
        Height = height;
        HighRange = highRange;

        var format = highRange ? PixelFormat.UncompressedR16G16B16A16 : PixelFormat.UncompressedR8G8B8A8;
        Texture = Rlgl.LoadTexture(null, width, height, format, mipmapCount: 1);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);

        _id = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(_id, Texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (!depth) return;

        var depths = Rlgl.LoadTextureDepth(width, height, true);
        Rlgl.FramebufferAttach(_id, depths, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
    }

    public int Width { get; }

    public int Height { get; }

    public bool HighRange { get; }

    public uint Texture { get; }

    /// <summary>The size of a pixel as a share of the whole.</summary>
    public Vector2 Pixel => new(1f / Width, 1f / Height);

    /// <summary>Keeps the buffer if it fits, else puts a new one in its place.</summary>
    public static Framebuffer Fit(ref Framebuffer? buffer, int width, int height, bool depth = false, bool highRange = false)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        if (buffer is not null && buffer.Width == width && buffer.Height == height && buffer.HighRange == highRange)
            return buffer;

        buffer?.Release();
        buffer = new(width, height, depth, highRange);
        return buffer;
    }

    public void DrawInto()
    {
        Rlgl.EnableFramebuffer(_id);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    public void ReadAt(int textureUnit)
    {
        Rlgl.ActiveTextureSlot(textureUnit);
        Rlgl.EnableTexture(Texture);
    }

    public void Release()
    {
        Rlgl.UnloadFramebuffer(_id);
        Rlgl.UnloadTexture(Texture);
    }
}
