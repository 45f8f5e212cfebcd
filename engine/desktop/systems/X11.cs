using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>The window's connection to an X server, for what Raylib doesn't offer.</summary>
internal static unsafe partial class X11
{
    /// <summary>0 while no window is open, and where the window doesn't belong to X11.</summary>
    public static nint Display => OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libGL.so.1", out _) ? CurrentDisplay() : 0;

    public static void KeepScreenAwake()
    {
        if (Display is not 0 and var display) _ = ResetScreenSaver(display);
    }

    /// <summary>The player logs off, or the server crashes. Its library ends the process as soon as this is heard.</summary>
    public static void EndInOrderWithServer() => _ = SetEndHandler(&End);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int End(nint display)
    {
        WindowSystem.EndAtOnce();
        return 0;
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetEndHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XResetScreenSaver")]
    private static partial int ResetScreenSaver(nint display);
}
