/*
 * Turns pointer events into a long press with two flags, one for waiting and one for holding. A
 * press starts the wait, OnUpdate counts it up to HoldTime, and StartHolding swaps it for the
 * hold, during which Hold fires OnHoldingTrigger at intervals. A release and a disabled object end
 * in the same method, which reports an end only if a hold had begun.
 */
namespace LanternDrift.Client;

/// <summary>
/// Notices a press that lasts, and repeats a trigger while it does, faster after a while. Meanwhile the pointer passes
/// through its object, so that the release is no click.
/// </summary>
[Needs(typeof(WidgetGroup))]
public sealed class LongPressEffect : Component, IPointerHandler
{
    [Bound] public float HoldTime = 0.5f;
    [Bound] public float HoldingTriggerTime = 0.3f;
    [Bound] public float HoldingTriggerTimeHigh = 0.1f;
    /// <summary>
    /// The fast interval applies once more triggers than this have fired. With 5, the first trigger
    /// comes at once, the next five at HoldingTriggerTime, and the seventh is the first at
    /// HoldingTriggerTimeHigh.
    /// </summary>
    [Bound] public int HoldingTriggerTimeHighCount = 5;
    [Bound] public bool _IgnoreBlockRaycastWhenHolding = true;

    private bool _waitPressDownEvent;
    private bool _startHolding;
    private float _pressDownTimer;
    private float _holdingTimer;
    private int _holdingTriggerTimes;
    private WidgetGroup _canvasGroup = null!;
    private bool _backupBlocksRaycasts;
    private Vector2 _clickPosition;

    public event Action? OnHoldingTrigger;

    public LongPressEffectEvent OnLongPressStart { get; } = new();

    public LongPressEffectEvent OnLongPressEnd { get; } = new();

    /// <summary>Also before the press has become a long one.</summary>
    public LongPressEffectEvent OnLongPressDrag { get; } = new();

    public PointerEvent Handles => PointerEvent.Pressing | PointerEvent.Drag;

    /// <summary>
    /// The last branch takes every kind that is neither press nor release, so a kind added to
    /// Handles would count as a drag.
    /// </summary>
    void IPointerHandler.OnPointer(PointerEvent kind, Pointer pointer)
    {
        if (kind == PointerEvent.Press) Press(pointer.Position);
        else if (kind == PointerEvent.Release) Release();
        else Drag(pointer.Position);
    }

    protected override void OnCreate() => _canvasGroup = SceneObject.Get<WidgetGroup>()!;

    protected override void OnUpdate()
    {
        if (_waitPressDownEvent)
        {
            _pressDownTimer += Time.Delta;
            if (_pressDownTimer >= HoldTime) StartHolding();
        }

        // Checked after StartHolding, so the first trigger falls in the same frame, unless a start
        // listener has ended the hold by disabling the object.
        if (_startHolding) Hold();
    }

    /// <summary>
    /// Cancels a wait as well as a hold, so neither goes on when the object is enabled again.
    /// </summary>
    protected override void OnDisable() => Release();

    private void Press(Vector2 position)
    {
        _waitPressDownEvent = true;
        _startHolding = false;
        _pressDownTimer = 0;
        _clickPosition = position;
        Log.Info("PressDown");
    }

    private void Drag(Vector2 position)
    {
        // Kept before the hold too, so OnLongPressStart gets the place the pointer has reached,
        // not where it went down.
        _clickPosition = position;
        OnLongPressDrag.Invoke(position);
    }

    private void StartHolding()
    {
        _waitPressDownEvent = false;
        _startHolding = true;
        // Starts full, so that Hold needs no further wait for its first trigger.
        _holdingTimer = HoldingTriggerTime;
        _holdingTriggerTimes = 0;

        // Before the listeners: one that hides the object ends the hold, which puts this back.
        if (_IgnoreBlockRaycastWhenHolding)
        {
            _backupBlocksRaycasts = _canvasGroup.BlocksPointer;
            _canvasGroup.BlocksPointer = false;
        }

        Log.Info("OnLongPressStart");
        OnLongPressStart.Invoke(_clickPosition);
    }

    private void Hold()
    {
        _holdingTimer += Time.Delta;
        var interval = _holdingTriggerTimes > HoldingTriggerTimeHighCount ? HoldingTriggerTimeHigh : HoldingTriggerTime;
        if (_holdingTimer < interval) return;

        // Time beyond the interval is dropped: a long frame gives one trigger, not several to
        // catch up.
        _holdingTimer = 0;
        _holdingTriggerTimes++;
        Log.Info("OnHoldingTrigger");
        OnHoldingTrigger?.Invoke();
    }

    private void Release()
    {
        // Read before the flags are cleared, and they are cleared before the listeners run: an end
        // listener that disables the object comes back here and finds no hold, so the end is not
        // reported twice.
        var wasHolding = _startHolding;
        _waitPressDownEvent = false;
        _startHolding = false;
        if (!wasHolding) return;

        // The backup is taken in StartHolding, so it is put back only after a hold.
        if (_IgnoreBlockRaycastWhenHolding) _canvasGroup.BlocksPointer = _backupBlocksRaycasts;
        Log.Info("onLongPressEnd");
        OnLongPressEnd.Invoke(_clickPosition);
    }
}

/// <summary>Listeners that get a position in the window's pixels.</summary>
public sealed class LongPressEffectEvent
{
    /// <summary>
    /// Starts with an empty delegate, so Invoke needs no null check.
    /// </summary>
    public Action<Vector2> Call { get; private set; } = static _ => { };

    public void AddListener(Action<Vector2> callback) => Call += callback;

    public void Invoke(Vector2 position) => Call(position);
}
