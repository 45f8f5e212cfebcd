using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>The window's own side under Windows: its messages are seen before Raylib gets them.</summary>
internal static unsafe partial class WindowsWindow
{
    // Numbers of the Windows API.
    private const int WindowProcedure = -4;
    private const uint SessionEnds = 0x0016;
    private const uint LeftButtonDown = 0x0201;
    private const uint LeftButtonUp = 0x0202;
    private const uint DisplayRequired = 0x0002;
    private const uint ErrorIcon = 0x0010;

    private static Queue<ButtonChange> _changes = [];
    private static nint _raylibs;

    public static bool ListenToButtons(Queue<ButtonChange> changes)
    {
        _changes = changes;
        delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint> ours = &Receive;
        _raylibs = SetWindowLong((nint)Raylib.GetWindowHandle(), WindowProcedure, (nint)ours);
        return _raylibs != 0;
    }

    public static void KeepScreenAwake() => _ = SetThreadExecutionState(DisplayRequired);

    /// <summary>Returns once the player has closed it. A program with a console has told its reason there.</summary>
    public static void ShowMessage(string title, string text)
    {
        if (GetConsoleWindow() == 0) _ = MessageBox(0, text, title, ErrorIcon);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Receive(nint window, uint message, nint keys, nint place)
    {
        // The place is two signed halves, in pixels from the window's upper left corner.
        if (message is LeftButtonDown or LeftButtonUp)
            _changes.Enqueue(new(message == LeftButtonDown, new((short)place, (short)(place >> 16))));

        // The player logs off or shuts down. Windows ends the process as soon as this is answered.
        if (message == SessionEnds && keys != 0) WindowSystem.EndAtOnce();

        return CallWindowProcedure(_raylibs, window, message, keys, place);
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLong(nint window, int index, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProcedure(nint procedure, nint window, uint message, nint keys, nint place);

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);

    [LibraryImport("kernel32.dll")]
    private static partial nint GetConsoleWindow();
}
