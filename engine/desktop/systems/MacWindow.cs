/*
 * Puts its own functions in place of two mouse methods of GLFW's view class, through the
 * Objective-C runtime, so that each left press and release enters a queue as it arrives.
 * ListenToButtons installs them and keeps the implementations they replace. Press and Release
 * queue the change with its place from PlaceOf, then call the kept implementation, so that Raylib
 * still learns of the click. KeepScreenAwake is independent of this and needs no earlier call.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>The window's own side under macOS: presses and releases are seen before Raylib gets them.</summary>
internal static unsafe partial class MacWindow
{
    private const string Runtime = "/usr/lib/libobjc.dylib";
    private const string Power = "/System/Library/Frameworks/IOKit.framework/IOKit";
    private const string Foundation = "/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation";
    private const uint Utf8 = 0x08000100;

    private static Queue<ButtonChange> _changes = [];
    private static delegate* unmanaged<nint, nint, nint, void> _move;
    private static delegate* unmanaged<nint, nint, nint, void> _press;
    private static delegate* unmanaged<nint, nint, nint, void> _release;
    /// <summary>
    /// Filled in by the first successful declaration and handed back with each later one, which
    /// then renews that activity instead of adding another.
    /// </summary>
    private static uint _activity;

    public static bool ListenToButtons(Queue<ButtonChange> changes)
    {
        _changes = changes;
        // The methods are replaced only once. A second time, SetImplementation would return Press
        // itself as the former one, and Press would call itself without end. A later call just
        // changes the queue.
        if (_press is not null) return true;

        var view = FindClass("GLFWContentView");
        if (view == 0) return false;

        var move = FindMethod(view, FindSelector("mouseMoved:"));
        var press = FindMethod(view, FindSelector("mouseDown:"));
        var release = FindMethod(view, FindSelector("mouseUp:"));
        // All three are looked up before any is replaced, so a failure leaves the view class as it
        // was.
        if (move == 0 || press == 0 || release == 0) return false;

        // The move is only read, not replaced: PlaceOf calls it directly.
        _move = GetImplementation(move);
        _press = SetImplementation(press, &Press);
        _release = SetImplementation(release, &Release);
        return true;
    }

    public static void KeepScreenAwake()
    {
        var name = CreateString(0, "Lantern Drift", Utf8);
        // CFRelease must not be given null, so a failed string ends it here.
        if (name == 0) return;

        _ = DeclareUserActivity(name, 0, ref _activity);
        // A string from a Create function belongs to the caller, who has to release it.
        ReleaseObject(name);
    }

    [UnmanagedCallersOnly]
    private static void Press(nint view, nint selector, nint happening)
    {
        // The place is found first, since that also brings Raylib's pointer up to date before it
        // hears of the press.
        _changes.Enqueue(new(IsDown: true, PlaceOf(happening, view, selector)));
        _press(view, selector, happening);
    }

    [UnmanagedCallersOnly]
    private static void Release(nint view, nint selector, nint happening)
    {
        _changes.Enqueue(new(IsDown: false, PlaceOf(happening, view, selector)));
        _release(view, selector, happening);
    }

    /// <summary>
    /// The click that brings the window back comes without a move before it. Raylib's place of the pointer would still be
    /// the one where it left, so the click itself is first reported as a move.
    /// </summary>
    private static Vector2 PlaceOf(nint happening, nint view, nint selector)
    {
        // An Objective-C implementation is a plain function that takes the object and the selector
        // first, so the click can be passed to the move's code as it is.
        _move(view, selector, happening);
        return Raylib.GetMousePosition();
    }

    [LibraryImport(Runtime, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindClass(string name);

    [LibraryImport(Runtime, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindSelector(string name);

    [LibraryImport(Runtime, EntryPoint = "class_getInstanceMethod")]
    private static partial nint FindMethod(nint view, nint selector);

    [LibraryImport(Runtime, EntryPoint = "method_getImplementation")]
    private static partial delegate* unmanaged<nint, nint, nint, void> GetImplementation(nint method);

    [LibraryImport(Runtime, EntryPoint = "method_setImplementation")]
    private static partial delegate* unmanaged<nint, nint, nint, void> SetImplementation(
        nint method, delegate* unmanaged<nint, nint, nint, void> implementation);

    [LibraryImport(Power, EntryPoint = "IOPMAssertionDeclareUserActivity")]
    private static partial int DeclareUserActivity(nint name, int kind, ref uint activity);

    [LibraryImport(Foundation, EntryPoint = "CFStringCreateWithCString", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint CreateString(nint allocator, string text, uint encoding);

    [LibraryImport(Foundation, EntryPoint = "CFRelease")]
    private static partial void ReleaseObject(nint instance);
}
