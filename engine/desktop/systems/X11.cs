using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>The window's connection to an X server, for what Raylib doesn't offer.</summary>
internal static partial class X11
{
    /// <summary>0 while no window is open, and where the window doesn't belong to X11.</summary>
    public static nint Display => OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libGL.so.1", out _) ? CurrentDisplay() : 0;

    public static void KeepScreenAwake()
    {
        if (Display is not 0 and var display) _ = ResetScreenSaver(display);
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XResetScreenSaver")]
    private static partial int ResetScreenSaver(nint display);
}
