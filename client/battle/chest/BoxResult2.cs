/*
 * Sets off the opening motion each time the window is enabled and the closing one when the player
 * leaves; the animation's callback, set in OnCreate, then runs Exit.
 */
namespace LanternDrift.Client;

/// <summary>The chest's result as a window of icons, which opens and closes with a motion.</summary>
public sealed class BoxResult2 : BoxResultList
{
    private static readonly int _Hash_Open = Animator.Id("Open");
    private static readonly int _Hash_Close = Animator.Id("Close");

    [Bound] private Animator? _animator;
    [Bound] private AnimateEventCallback? _animateEventCallback;
    [Bound] private int _useScrollViewThreshold = 8;

    public override void OnExit()
    {
        // Without an animator or a callback nothing would call Exit after the motion, so the
        // window leaves at once.
        if (_animator is not null && _animateEventCallback?.TriggerCallback1 is not null) _animator.SetTrigger(_Hash_Close);
        else Exit();
    }

    /// <summary>
    /// Counts visible rows, not rewards: at a threshold of 8, eight rows stay in the plain holder
    /// and nine scroll.
    /// </summary>
    protected override bool NeedsScrolling(int rewards, int rowsShown) => rowsShown > _useScrollViewThreshold;

    protected override void OnCreate() => _animateEventCallback?.TriggerCallback1 = Exit;

    protected override void OnEnable() => _animator?.SetTrigger(_Hash_Open);
}
