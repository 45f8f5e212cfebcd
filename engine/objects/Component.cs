using System.Collections;

namespace LanternDrift.Engine;

/// <summary>
/// A piece of behaviour on a scene object. Its life: create, enable, start, the steps of each frame, disable, destroy.
/// An exception in a step is logged and the frame goes on.
/// </summary>
/// <remarks>
/// On an object that never was active no step runs, not even <see cref="OnDestroy"/>. A component that holds something
/// from before its creation implements <see cref="IDisposable"/>, which is called in every case.
/// </remarks>
public abstract class Component : EngineObject
{
    private bool _enabled = true;
    private bool _created;
    private bool _started;
    private bool _leaving;

    public SceneObject SceneObject { get; internal set; } = null!;

    /// <summary>The component's own switch. While it is off there are no frame steps, but routines go on.</summary>
    [Bound]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            Refresh();
        }
    }

    /// <summary>True between the enable step and the disable step.</summary>
    public bool IsRunning { get; private set; }

    internal bool IsStepping => IsRunning && _started;

    internal bool IsCreated => _created;

    /// <summary>The routines that haven't ended, once there was one.</summary>
    internal List<Routine>? Routines { get; set; }

    /// <summary>Runs the routine up to its first wait, and the rest in later frames. See <see cref="Wait"/>.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps);

    public void StopAllRoutines()
    {
        while (Routines is [.., var last])
            last.Stop();
    }

    /// <summary>Destroys this component at the end of the frame. Its scene object stays.</summary>
    public void Destroy() => GameLoop.RemoveAtEndOfFrame(this);

    public override string ToString() => $"{GetType().Name} on {SceneObject}";

    /// <summary>Runs once, as soon as the object is active: inside the call that adds or activates it.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    /// <summary>Runs once, at the beginning of the first frame in which the component is enabled.</summary>
    protected virtual void OnStart() { }

    /// <summary>Runs once for every <see cref="Time.FixedDelta"/> of scaled time.</summary>
    protected internal virtual void OnFixedUpdate() { }

    protected internal virtual void OnUpdate() { }

    protected internal virtual void OnLateUpdate() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>The window was minimised or restored. A pause also comes once before the game quits.</summary>
    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnFocus(bool focused) { }

    /// <summary>The game is about to quit; nothing has been destroyed yet.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>Runs the steps that a change of the switch or of the object's activity calls for.</summary>
    internal void Refresh()
    {
        if (!_created && IsInPlay)
        {
            _created = true;
            GameLoop.Register(this);
            Guarded(static component => component.OnCreate());
        }

        // The creation step may have hidden the object, so this is asked afterwards.
        var running = _enabled && IsInPlay;
        if (running != IsRunning)
        {
            IsRunning = running;
            if (running && !_started) GameLoop.StartNextFrame(this);
            Guarded(running ? static component => component.OnEnable() : static component => component.OnDisable());
        }

        if (!IsInPlay) StopAllRoutines();
    }

    internal bool IsInPlay => SceneObject.IsActiveInHierarchy && !_leaving;

    internal void Start()
    {
        if (_started || !IsRunning) return;
        _started = true;
        Guarded(static component => component.OnStart());
    }

    internal void Remove()
    {
        if (_leaving) return;
        _leaving = true;
        Refresh();
        if (_created) Guarded(static component => component.OnDestroy());
        Guarded(static component => (component as IDisposable)?.Dispose());
        IsDestroyed = true;
        SceneObject.Forget(this);
        if (_created) GameLoop.NoteRemoval();
    }

    internal void Guarded(Action<Component> step)
    {
        try
        {
            step(this);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}
