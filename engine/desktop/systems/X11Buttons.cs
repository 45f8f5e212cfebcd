/*
 * Hooks into Xlib where it decodes button events from the server, and queues those of the left
 * button. Listen puts Decode in for presses and releases and keeps the decoders it replaces.
 * Decode lets the kept one do the work, then reads the result, so Xlib gets the same event and
 * answer as before.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>The left mouse button under X11, where the events can be seen as they arrive.</summary>
internal static unsafe partial class X11Buttons
{
    private const int ButtonPress = 4;
    private const int ButtonRelease = 5;
    private const int LeftButton = 1;

    /// <summary>Of an event's first byte. The highest bit only tells who sent it.</summary>
    private const int TypeBits = 0x7F;

    private static delegate* unmanaged[Cdecl]<nint, ButtonEvent*, nint, int> _decodePress;
    private static delegate* unmanaged[Cdecl]<nint, ButtonEvent*, nint, int> _decodeRelease;

    private static Queue<ButtonChange> _changes = [];

    /// <summary>False where the window doesn't belong to X11.</summary>
    public static bool Listen(Queue<ButtonChange> changes)
    {
        _changes = changes;
        var display = X11.Display;
        if (display == 0) return false;
        // SetDecoder returns the decoder that stood there before, which Decode still needs.
        _decodePress = SetDecoder(display, ButtonPress, &Decode);
        _decodeRelease = SetDecoder(display, ButtonRelease, &Decode);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Decode(nint display, ButtonEvent* decoded, nint wire)
    {
        // A press sent by another program arrives as 0x84, and 0x84 & 0x7F is 4 again.
        var down = (*(byte*)wire & TypeBits) == ButtonPress;
        var decode = down ? _decodePress : _decodeRelease;
        var accepted = decode(display, decoded, wire);
        // The fields are read only if the decoder accepted the event, as only then are they filled
        // in.
        if (accepted != 0 && decoded->Button == LeftButton) _changes.Enqueue(new(down, new(decoded->X, decoded->Y)));
        return accepted;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static partial delegate* unmanaged[Cdecl]<nint, ButtonEvent*, nint, int> SetDecoder(
        nint display, int type, delegate* unmanaged[Cdecl]<nint, ButtonEvent*, nint, int> decoder);

    /// <summary>
    /// Must match Xlib's XButtonEvent in order and size. On 64 bits, 4 bytes of padding follow
    /// Type, so Serial starts at byte 8 and X at 64.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct ButtonEvent
    {
        public int Type;
        public nuint Serial;
        public int Sent;
        public nuint Display;
        public nuint Window;
        public nuint Root;
        public nuint Child;
        public nuint Time;
        public int X;
        public int Y;
        public int RootX;
        public int RootY;
        public uint State;
        public uint Button;
    }
}
