namespace LanternDrift.Client;

/// <summary>A stick on the screen. It turns a drag in its area, or the keys, into a direction of length 0 to 1.</summary>
public sealed class UIDirectInput : Component
{
    /// <summary>A drag of no more than so many units has no direction.</summary>
    private const float ShortestDrag = 1e-5f;

    /// <summary>Shows while the stick is held, with its upper side turned towards the drag.</summary>
    [Bound] private Image _outCircle = null!;

    /// <summary>Marks the stick's middle. It doesn't follow the drag.</summary>
    [Bound] private Image _inCircle = null!;

    [Bound] private PointerRelay _touchEvent = null!;

    /// <summary>The drag that gives the full length, in units of the canvas.</summary>
    [Bound] private float _maxSize = 100;

    [Bound] private bool _enableKeyboard;

    private Vector2 _outSourcePos;
    private Vector2 _inSourcePos;
    private Vector2 _screenPos;
    private Vector2 _worldPos;
    private bool _touching;
    private bool _keyMove;
    private int _keysReadIn;

    /// <summary>Whether the stick jumps to where it is pressed.</summary>
    private bool _dynamic;

    /// <summary>Gets the direction, and whether the stick is held.</summary>
    public Action<Vector2, bool>? _Callback { get; set; }

    /// <summary>The interface has no camera: its world is the window's pixels.</summary>
    public static Vector3 ScreenToWorldPos(Vector2 screenPoint) => new(screenPoint, 0);

    protected override void OnStart()
    {
        _dynamic = ClientOptions.Instance._Joystick == ClientOptions.eJoystick.Dynamic;
        _outSourcePos = _outCircle.Box.AnchoredPosition;
        _inSourcePos = _inCircle.Box.AnchoredPosition;
        _outCircle.SetActive(false);

        _touchEvent.AddEvent(PointerEvent.Press, OnPointerDown);
        _touchEvent.AddEvent(PointerEvent.Release, OnPointerUp);
        _touchEvent.AddEvent(PointerEvent.Drag, OnDrag);
    }

    protected override void OnUpdate() => ReadKeys();

    /// <summary>Once a frame, for whoever asks first.</summary>
    internal void ReadKeys()
    {
        if (!IsRunning || !_enableKeyboard || _Callback is null || _keysReadIn == Time.Frame) return;

        _keysReadIn = Time.Frame;
        var right = Axis(Key.D, Key.Right) - Axis(Key.A, Key.Left);
        var up = Axis(Key.W, Key.Up) - Axis(Key.S, Key.Down);
        var wasMoving = _keyMove;
        _keyMove = right != 0 || up != 0;

        if (_keyMove) _Callback(Vector2.Normalize(new Vector2(right, up)), true);
        else if (wasMoving) _Callback(Vector2.Zero, false);
    }

    // A hidden stick hears no release, and the leader would run on.
    protected override void OnDisable()
    {
        if (!_touching && !_keyMove) return;

        _touching = false;
        _keyMove = false;
        UpdateStatue();
    }

    private static int Axis(Key letter, Key arrow)
    {
        if (TextField.Focused is not null) return 0;
        return Input.IsHeld(letter) || Input.IsHeld(arrow) ? 1 : 0;
    }

    private void OnPointerDown(Pointer pointer)
    {
        Follow(pointer);
        pointer.DragsAtOnce = true;
        _touching = true;

        if (_dynamic) JumpToPointer();
        else UpdateStatue();
    }

    private void OnDrag(Pointer pointer)
    {
        Follow(pointer);
        UpdateStatue();
    }

    private void OnPointerUp(Pointer pointer)
    {
        Follow(pointer);
        _touching = false;
        UpdateStatue();
    }

    private void Follow(Pointer pointer)
    {
        _screenPos = pointer.Position;
        _worldPos = pointer.WorldPoint.AsVector2();
    }

    private void JumpToPointer()
    {
        _outCircle.SceneObject.Position = ScreenToWorldPos(_worldPos);
        _inCircle.SceneObject.Position = ScreenToWorldPos(_worldPos);
    }

    private void UpdateStatue()
    {
        if (_touching) Deflect();
        else Rest();
    }

    private void Deflect()
    {
        var ring = _outCircle.SceneObject;
        if (ring.Parent?.Get<Box>() is not { } area || !area.TryToLocal(_screenPos, out var point)) return;

        ring.Active = true;
        _outCircle.Box.LayOutNow();
        var drag = point - ring.LocalPosition.AsVector2();
        ring.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(-drag.X, drag.Y));

        var length = drag.Length();
        var direction = length > ShortestDrag ? drag / length : Vector2.Zero;
        _Callback?.Invoke(direction * Math.Min(length, _maxSize) / _maxSize, true);
    }

    private void Rest()
    {
        if (_dynamic)
        {
            _outCircle.Box.AnchoredPosition = _outSourcePos;
            _inCircle.Box.AnchoredPosition = _inSourcePos;
        }

        _outCircle.SetActive(false);
        _Callback?.Invoke(Vector2.Zero, false);
    }
}
