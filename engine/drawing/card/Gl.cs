using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>The states in which we draw, and what else Raylib doesn't offer of OpenGL.</summary>
internal static unsafe class Gl
{
    // The interface's painter leaves its samplers on the low texture units, where they would override ours.
    public const int PictureUnit = 8;
    public const int BloomUnit = 9;

    public const uint Rgba8 = 0x8058;

    private static readonly delegate* unmanaged<void> _flush = (delegate* unmanaged<void>)Function("glFlush");

    /// <summary>
    /// A software renderer's threads sit idle until they are handed what the main thread has set up. A graphics card
    /// needs no such help.
    /// </summary>
    public static void HandOver()
    {
        if (Device.DrawsOnProcessor && _flush is not null) _flush();
    }

    /// <summary>The interface's painter shares the context and leaves it as it pleases.</summary>
    public static void TakeBack()
    {
        Rlgl.DisableScissorTest();
        Rlgl.ColorMask(true, true, true, true);

        // Raylib skips a mode that it believes to be set.
        Rlgl.SetBlendMode(BlendMode.Additive);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    /// <param name="light">In linear space.</param>
    public static void Clear(Vector3 light)
    {
        var colour = Vector3.SquareRoot(light) * byte.MaxValue;
        Rlgl.EnableDepthMask();
        Rlgl.ClearColor((byte)colour.X, (byte)colour.Y, (byte)colour.Z, byte.MaxValue);
        Rlgl.ClearScreenBuffers();
    }

    public static void DrawOpaque()
    {
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
    }

    /// <param name="overAll">Nothing that stands in front hides it.</param>
    public static void DrawSeeThrough(bool overAll)
    {
        if (overAll) Rlgl.DisableDepthTest();
        else Rlgl.EnableDepthTest();

        Rlgl.DisableDepthMask();
        Rlgl.EnableColorBlend();
        Rlgl.DisableBackfaceCulling();
    }

    /// <summary>0 where the system's library can't be had.</summary>
    private static nint Function(string name)
    {
        var file = OperatingSystem.IsWindows() ? "opengl32.dll" : "libGL.so.1";
        if (!NativeLibrary.TryLoad(file, out var library)) return 0;

        return NativeLibrary.TryGetExport(library, name, out var function) ? function : 0;
    }
}
