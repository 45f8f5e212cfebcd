namespace LanternDrift.Engine;

/// <summary>
/// Keys and pointers. The window, or a test in its place, reports what happens; the reports are delivered in order at
/// the beginning of the next frame. Positions are the window's pixels, from the lower left corner.
/// </summary>
public static class Input
{
    public const int Mouse = 0;
    private const int SimulatedFinger = -1;

    private static readonly Queue<Report> _reports = [];
    private static readonly HashSet<Key> _held = [];
    private static readonly HashSet<Key> _pressed = [];
    private static readonly List<Pointer> _pointers = [];
    private static PointerDelivery _delivery = new();

    private enum Happening { Move, Press, Release, Leave, Wheel, KeyDown, KeyUp, Text, ReleaseAll }

    private readonly record struct Report(
        Happening What, int Id = Mouse, Vector2 Vector = default, Key Key = Key.None, string? Text = null);

    /// <summary>Asked in turn where no widget stops a pointer.</summary>
    public static List<IWorldRays> WorldRays { get; } = [];

    /// <summary>The mouse and every finger that has been seen.</summary>
    public static IReadOnlyList<Pointer> Pointers => _pointers;

    public static int PointersDown
    {
        get
        {
            var count = 0;
            foreach (var pointer in _pointers)
            {
                if (pointer.IsDown) count++;
            }

            return count;
        }
    }

    /// <summary>
    /// The earliest moment at which the player can have done what this frame hears of. After a frame that took long, that is long
    /// ago, and the picture of then was another.
    /// </summary>
    internal static double HeardSince => Time.UnscaledNow - Time.UnscaledDelta;

    /// <summary>This frame's keys and typed text, in order, for the field that has the focus.</summary>
    internal static List<Keystroke> Keystrokes { get; } = [];

    /// <summary>The topmost object at which a pointer went down in this frame, if one did.</summary>
    internal static (bool Happened, SceneObject? Over) PressInThisFrame { get; private set; }

    public static bool IsHeld(Key key) => _held.Contains(key);

    /// <summary>Whether the key went down in this frame. A key that repeats doesn't count again.</summary>
    public static bool WasPressed(Key key) => _pressed.Contains(key);

    /// <summary>What a pointer at this pixel would hit: a widget, else something in the world.</summary>
    public static SceneObject? HitAt(Vector2 position) => _delivery.HitAt(position, out _);

    public static void MovePointer(Vector2 position, int id = Mouse) => _reports.Enqueue(new(Happening.Move, id, position));

    public static void PressPointer(int id = Mouse) => _reports.Enqueue(new(Happening.Press, id));

    public static void ReleasePointer(int id = Mouse) => _reports.Enqueue(new(Happening.Release, id));

    /// <summary>The mouse has left the window, or a finger the screen.</summary>
    public static void RemovePointer(int id = Mouse) => _reports.Enqueue(new(Happening.Leave, id));

    /// <param name="notches">y is positive away from the player.</param>
    public static void TurnWheel(Vector2 notches) => _reports.Enqueue(new(Happening.Wheel, Mouse, notches));

    /// <summary>Reported again for each repeat of a key that is held.</summary>
    public static void PressKey(Key key) => _reports.Enqueue(new(Happening.KeyDown, Key: key));

    public static void ReleaseKey(Key key) => _reports.Enqueue(new(Happening.KeyUp, Key: key));

    public static void Type(string text) => _reports.Enqueue(new(Happening.Text, Text: text));

    /// <summary>Lets go of every key and pointer without a click or a drop. Losing the focus does this by itself.</summary>
    public static void ReleaseAll() => _reports.Enqueue(new(Happening.ReleaseAll));

    /// <summary>Press and release at a pixel within one frame, by a finger of its own: the mouse goes on undisturbed.</summary>
    public static void Tap(Vector2 position)
    {
        MovePointer(position, SimulatedFinger);
        PressPointer(SimulatedFinger);
        ReleasePointer(SimulatedFinger);
        RemovePointer(SimulatedFinger);
    }

    [RunHook(RunMoment.FrameStart)]
    private static void Deliver()
    {
        _pressed.Clear();
        Keystrokes.Clear();
        PressInThisFrame = default;

        // What handlers report in turn waits for the next frame.
        for (var waiting = _reports.Count; waiting > 0; waiting--)
            Deliver(_reports.Dequeue());

        // Things move under a pointer that rests.
        for (var i = 0; i < _pointers.Count; i++)
            _delivery.FindUnder(_pointers[i]);
    }

    private static void Deliver(Report report)
    {
        var pointer = PointerOf(report.Id);
        switch (report.What)
        {
            case Happening.Move:
                _delivery.Move(pointer, report.Vector);
                break;
            case Happening.Press:
                _delivery.Press(pointer);
                PressInThisFrame = (true, pointer.Over);
                break;
            case Happening.Release:
                _delivery.Release(pointer, cancelled: false);
                break;
            case Happening.Leave:
                pointer.IsInWindow = false;
                break;
            case Happening.Wheel:
                _delivery.TurnWheel(pointer, report.Vector);
                break;
            case Happening.KeyDown:
                if (_held.Add(report.Key)) _pressed.Add(report.Key);
                Keystrokes.Add(new Keystroke(report.Key, IsHeld(Key.Shift), IsHeld(Key.Control)));
                break;
            case Happening.KeyUp:
                _held.Remove(report.Key);
                break;
            case Happening.Text:
                Keystrokes.Add(new Keystroke(Key.None, false, false, report.Text));
                break;
            case Happening.ReleaseAll:
                _held.Clear();
                for (var i = 0; i < _pointers.Count; i++)
                    _delivery.Release(_pointers[i], cancelled: true);
                break;
        }
    }

    private static Pointer PointerOf(int id)
    {
        foreach (var pointer in _pointers)
        {
            if (pointer.Id == id) return pointer;
        }

        _pointers.Add(new Pointer(id));
        return _pointers[^1];
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _reports.Clear();
        _held.Clear();
        _pressed.Clear();
        _pointers.Clear();
        WorldRays.Clear();
        _delivery = new PointerDelivery();
    }
}
