namespace LanternDrift.Engine;

public enum ControlPreview { None, Hover, Pressed, On }

/// <summary>
/// Something the player can operate. Its whole box stops pointers, also while it is not interactable. The graphics at
/// and below it follow its state with their state colours, and boxes with <see cref="Box.When"/>.
/// </summary>
public abstract class Control : Widget, IPointerHandler
{
    /// <summary>Of the way that a press takes. A disabled face is flat, so what stands on it moves to its new middle.</summary>
    private const float SinkWhenDisabled = 0.75f;

    private int _enabledInFrame;
    private ControlState _state;

    [Bound] public bool Interactable { get; set; } = true;

    /// <summary>The address of the sound with which it answers a tap.</summary>
    [Bound] public string? Sound { get; set; }

    /// <summary>The sound of a tap while it is not interactable.</summary>
    [Bound] public string? RefusedSound { get; set; }

    /// <summary>How far its children move down when it is pressed.</summary>
    [Bound] public float Sink { get; set; }

    /// <summary>The graphic that stands for the control; without one, that of its own object.</summary>
    [Bound]
    public Graphic? TargetGraphic
    {
        get => field ?? (IsCreated ? SceneObject.Get<Graphic>() : null);
        set;
    }

    /// <summary>Whether the target graphic is lightened and darkened with the state. For controls that are a picture.</summary>
    [Bound] public bool Tints { get; set; }

    /// <summary>Holds the look of a state, for the gallery and for pictures.</summary>
    [Bound] public ControlPreview Preview { get; set; }

    public virtual PointerEvent Handles => PointerEvent.Pressing | PointerEvent.Click | PointerEvent.Hovering;

    /// <summary>A control that has just appeared is in its state at once: a screen opens without a flicker.</summary>
    internal ControlState State => IsFresh ? Target : _state;

    /// <summary>How far its children stand lower in this frame.</summary>
    internal float Sunk => Sink == 0 ? 0 : Sink * Math.Max(State.Pressed, SinkWhenDisabled * State.Disabled);

    /// <summary>It has come up with this frame or the last.</summary>
    private protected bool IsFresh => Time.Frame <= _enabledInFrame + 1;

    private protected virtual bool IsChosen => false;

    /// <summary>Where the state is going.</summary>
    private ControlState Target
    {
        get
        {
            var on = IsChosen || Preview == ControlPreview.On ? 1 : 0;
            if (!Interactable) return new ControlState(Hover: 0, Pressed: 0, on, Disabled: 1);

            var hover = Preview == ControlPreview.Hover ? 1 : 0;
            var pressed = Preview == ControlPreview.Pressed ? 1 : 0;
            for (var i = 0; i < Input.Pointers.Count; i++)
            {
                var pointer = Input.Pointers[i];
                if (pointer.Hovered != SceneObject) continue;

                hover = 1;
                if (pointer.Pressed == SceneObject) pressed = 1;
            }

            return new ControlState(hover, pressed, on, Disabled: 0);
        }
    }

    void IPointerHandler.OnPointer(PointerEvent kind, Pointer pointer)
    {
        // A tap that is over within one frame must be seen all the same.
        if (kind == PointerEvent.Click && Interactable) _state = _state with { Pressed = 1 };
        if (Interactable) Operate(kind, pointer);
        else if (kind == PointerEvent.Click) Play(RefusedSound);
    }

    protected override void OnEnable()
    {
        _enabledInFrame = Time.Frame;
        _state = default;
    }

    protected internal override void OnLateUpdate() => _state = IsFresh ? Target : _state.Towards(Target, Time.UnscaledDelta);

    /// <summary>Hears the pointer while the control is interactable.</summary>
    private protected abstract void Operate(PointerEvent kind, Pointer pointer);

    // Sounds are read when first needed, so that a control works, silently, before they have been downloaded.
    private protected void Play(string? sound)
    {
        if (string.IsNullOrEmpty(sound)) return;

        try
        {
            Mixer.PlayOnce(Assets.Get<SoundClip>(sound));
        }
        catch (ContentException missing)
        {
            Log.Warn(missing.Message, this);
        }
    }
}
