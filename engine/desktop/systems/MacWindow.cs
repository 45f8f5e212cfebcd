using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>The window's own side under macOS: two methods of its view are seen before Raylib gets them.</summary>
internal static unsafe partial class MacWindow
{
    private const string Runtime = "/usr/lib/libobjc.dylib";
    private const string Power = "/System/Library/Frameworks/IOKit.framework/IOKit";
    private const string Foundation = "/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation";
    private const uint Utf8 = 0x08000100;

    private static Queue<ButtonChange> _changes = [];
    private static delegate* unmanaged<nint, nint, nint, void> _press;
    private static delegate* unmanaged<nint, nint, nint, void> _release;
    private static uint _activity;

    public static bool ListenToButtons(Queue<ButtonChange> changes)
    {
        _changes = changes;
        var view = FindClass("GLFWContentView");
        if (view == 0 || _press is not null) return view != 0;

        _press = Replace(view, "mouseDown:", &Press);
        _release = Replace(view, "mouseUp:", &Release);
        return true;
    }

    public static void KeepScreenAwake()
    {
        var name = CreateString(0, "Lantern Drift", Utf8);
        _ = DeclareUserActivity(name, 0, ref _activity);
        ReleaseObject(name);
    }

    private static delegate* unmanaged<nint, nint, nint, void> Replace(
        nint view, string method, delegate* unmanaged<nint, nint, nint, void> ours) =>
        SetImplementation(FindMethod(view, FindSelector(method)), ours);

    [UnmanagedCallersOnly]
    private static void Press(nint view, nint selector, nint happening)
    {
        _changes.Enqueue(new(IsDown: true, Raylib.GetMousePosition()));
        _press(view, selector, happening);
    }

    [UnmanagedCallersOnly]
    private static void Release(nint view, nint selector, nint happening)
    {
        _changes.Enqueue(new(IsDown: false, Raylib.GetMousePosition()));
        _release(view, selector, happening);
    }

    [LibraryImport(Runtime, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindClass(string name);

    [LibraryImport(Runtime, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindSelector(string name);

    [LibraryImport(Runtime, EntryPoint = "class_getInstanceMethod")]
    private static partial nint FindMethod(nint view, nint selector);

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
