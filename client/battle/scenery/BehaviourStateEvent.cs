/*
 * Passes an animator's state changes on to subscribers. They sit in two pairs of delegates: one
 * pair belongs to each behaviour instance, the other is static and shared by all instances.
 * OnStateEnter and OnStateExit call the instance's own subscribers first and the shared ones after
 * them. A subscriber stays until it is unregistered, except that the shared pair is also emptied
 * after quitting.
 */
using static LanternDrift.Records.GlobalEnum;
using StateCallback = System.Action<LanternDrift.Engine.Animator, LanternDrift.Engine.AnimatorState, int>;

namespace LanternDrift.Client;

/// <summary>Tells code that an animator has entered or left the state that carries it. Callbacks get the layer last.</summary>
public sealed class BehaviourStateEvent : StateBehaviour
{
    private static StateCallback? _globalOnStateEnter;
    private static StateCallback? _globalOnStateExit;

    private StateCallback? _onStateEnter;
    private StateCallback? _onStateExit;

    /// <summary>For all states of all animators that carry this behaviour.</summary>
    public static void RegisterGlobalStateEvent(eStateEventType type, StateCallback? callback)
    {
        // A type other than Enter or Exit registers nothing, and a null callback changes nothing.
        // A callback added twice is called twice.
        if (type == eStateEventType.Enter) _globalOnStateEnter += callback;
        if (type == eStateEventType.Exit) _globalOnStateExit += callback;
    }

    public static void UnregisterGlobalStateEvent(eStateEventType type, StateCallback? callback)
    {
        // Takes away one matching entry, so a callback added twice must be removed twice. A lambda
        // has to be the same stored delegate, not a second copy of its text.
        if (type == eStateEventType.Enter) _globalOnStateEnter -= callback;
        if (type == eStateEventType.Exit) _globalOnStateExit -= callback;
    }

    public void RegisterStateEvent(eStateEventType type, StateCallback? callback)
    {
        if (type == eStateEventType.Enter) _onStateEnter += callback;
        if (type == eStateEventType.Exit) _onStateExit += callback;
    }

    public void UnregisterStateEvent(eStateEventType type, StateCallback? callback)
    {
        if (type == eStateEventType.Enter) _onStateEnter -= callback;
        if (type == eStateEventType.Exit) _onStateExit -= callback;
    }

    protected override void OnStateEnter(Animator animator, AnimatorState state)
    {
        _onStateEnter?.Invoke(animator, state, state.Layer);
        _globalOnStateEnter?.Invoke(animator, state, state.Layer);
    }

    protected override void OnStateExit(Animator animator, AnimatorState state)
    {
        _onStateExit?.Invoke(animator, state, state.Layer);
        _globalOnStateExit?.Invoke(animator, state, state.Layer);
    }

    /// <summary>
    /// Static fields outlive the instances, so subscribers of one run could otherwise be called in
    /// the next.
    /// </summary>
    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _globalOnStateEnter = _globalOnStateExit = null;
}
