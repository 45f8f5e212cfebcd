/*
 * Turns what Raylib gathered in one poll into ordered calls on Input: first the keys and typed
 * text, then the mouse. Releases of keys have no queue, so _held remembers what went down and
 * ReleaseRisen asks Raylib which of it is up again. Left clicks come from the queue that
 * WindowSystem hands out, or from Raylib's own button state where that is null. The window must be
 * open before an instance is made, as the fields already ask for it.
 */
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>Reports the window's mouse, keys and typed text to <see cref="Input"/>, and lends it the clipboard.</summary>
internal sealed class WindowInput : IClipboard
{
    private readonly Queue<ButtonChange>? _buttonChanges = WindowSystem.ListenToButtons();
    private readonly List<KeyboardKey> _held = [];
    private Vector2 _mouse = Raylib.GetMousePosition();
    private bool _mouseIsInside;

    string IClipboard.Text
    {
        // Null when the clipboard is empty or holds no text.
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }

    /// <summary>Call it once after each poll.</summary>
    public void Report()
    {
        ReportKeys();
        ReportMouse();
    }

    /// <summary>
    /// Letters, digits and function keys are mapped by their distance from the first, so both enums
    /// must keep the same order: F5 is 4 after F1 and gives Key.F1 + 4.
    /// </summary>
    private static Key KeyOf(KeyboardKey key) => key switch
    {
        >= KeyboardKey.A and <= KeyboardKey.Z => Key.A + (key - KeyboardKey.A),
        >= KeyboardKey.Zero and <= KeyboardKey.Nine => Key.Digit0 + (key - KeyboardKey.Zero),
        >= KeyboardKey.F1 and <= KeyboardKey.F12 => Key.F1 + (key - KeyboardKey.F1),
        KeyboardKey.Left => Key.Left,
        KeyboardKey.Right => Key.Right,
        KeyboardKey.Up => Key.Up,
        KeyboardKey.Down => Key.Down,
        KeyboardKey.Home => Key.Home,
        KeyboardKey.End => Key.End,
        KeyboardKey.PageUp => Key.PageUp,
        KeyboardKey.PageDown => Key.PageDown,
        KeyboardKey.Escape => Key.Escape,
        KeyboardKey.Enter or KeyboardKey.KpEnter => Key.Enter,
        KeyboardKey.Tab => Key.Tab,
        KeyboardKey.Space => Key.Space,
        KeyboardKey.Backspace => Key.Backspace,
        KeyboardKey.Delete => Key.Delete,
        KeyboardKey.Grave => Key.Backquote,
        KeyboardKey.LeftShift or KeyboardKey.RightShift => Key.Shift,
        KeyboardKey.LeftControl or KeyboardKey.RightControl => Key.Control,
        KeyboardKey.LeftSuper or KeyboardKey.RightSuper when OperatingSystem.IsMacOS() => Key.Control,
        KeyboardKey.LeftAlt or KeyboardKey.RightAlt => Key.Alt,
        _ => Key.None,
    };

    private static KeyboardKey NextPressed() => (KeyboardKey)Raylib.GetKeyPressed();

    private static bool TypeNext()
    {
        // 0 means that the queue is empty. A character beyond U+FFFF takes two chars, hence the
        // string.
        var character = Raylib.GetCharPressed();
        if (character != 0) Input.Type(char.ConvertFromUtf32(character));
        return character != 0;
    }

    private void ReportKeys()
    {
        // Raylib queues presses and characters apart, and releases not at all. This puts a slow frame's keys in order again.
        for (var key = NextPressed(); key != KeyboardKey.Null; key = NextPressed())
        {
            if (!_held.Contains(key)) _held.Add(key);
            if (KeyOf(key) != Key.None) Input.PressKey(KeyOf(key));
            // Takes one character along with each key that may print, so that text and key presses
            // alternate as they were typed.
            if (key <= KeyboardKey.Grave && !Holds(Key.Control)) TypeNext();
            // Keys that are up again are released before the next press. Modifiers wait: if Shift
            // and A both went down and up within one frame, Shift must still be held when A is
            // reported.
            if (KeyOf(key) is not (Key.Shift or Key.Control or Key.Alt)) ReleaseRisen();
        }

        while (TypeNext()) { }
        ReleaseRisen();
        foreach (var key in _held)
        {
            if (KeyOf(key) != Key.None && Raylib.IsKeyPressedRepeat(key)) Input.PressKey(KeyOf(key));
        }
    }

    private void ReleaseRisen()
    {
        for (var i = _held.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyDown(_held[i])) continue;
            var key = KeyOf(_held[i]);
            // Removed before Holds is asked, or the key would find itself. While the other Shift
            // is down, Key.Shift stays pressed.
            _held.RemoveAt(i);
            if (!Holds(key)) Input.ReleaseKey(key);
        }
    }

    private bool Holds(Key key)
    {
        foreach (var held in _held)
        {
            if (KeyOf(held) == key) return true;
        }

        return false;
    }

    private void ReportMouse()
    {
        while (_buttonChanges?.TryDequeue(out var change) is true)
        {
            // The pointer has to be where the click happened before the button changes, even if
            // the mouse has moved on since.
            MoveTo(change.At);
            if (change.IsDown) Input.PressPointer();
            else Input.ReleasePointer();
        }

        if (Raylib.GetMouseDelta() != default) MoveTo(Raylib.GetMousePosition());
        if (_buttonChanges is null && Raylib.IsMouseButtonPressed(MouseButton.Left)) Input.PressPointer();
        if (_buttonChanges is null && Raylib.IsMouseButtonReleased(MouseButton.Left)) Input.ReleasePointer();

        var notches = Raylib.GetMouseWheelMoveV();
        if (notches != default) Input.TurnWheel(notches);

        // A drag beyond the window's edge keeps its pointer until the button is up.
        var hasLeft = _mouseIsInside && !Raylib.IsCursorOnScreen() && !Raylib.IsMouseButtonDown(MouseButton.Left);
        if (!hasLeft) return;

        _mouseIsInside = false;
        Input.RemovePointer();
    }

    private void MoveTo(Vector2 point)
    {
        if (point == _mouse && _mouseIsInside) return;

        _mouse = point;
        _mouseIsInside = true;

        // On a dense screen the window's points may be several pixels each.
        var pixel = (point + new Vector2(0.5f)) * Screen.Width / Math.Max(Raylib.GetScreenWidth(), 1);
        // Input counts y from the lower edge. With 800 points across 1600 by 1200 pixels, point
        // (10, 20) becomes (10.5, 20.5) * 2 = (21, 41), then (21, 1159).
        Input.MovePointer(new(pixel.X, Screen.Height - pixel.Y));
    }
}
