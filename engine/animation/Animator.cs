namespace LanternDrift.Engine;

/// <summary>A state of an animator as its listeners see it.</summary>
public readonly record struct AnimatorState(string Name, int Id, float Length, int Layer);

/// <summary>
/// A small state machine whose states move bound members along key frames. Code only sets parameters; what they lead to
/// is written in the template (see this folder's README). Setting a parameter that it doesn't have is harmless.
/// </summary>
public sealed class Animator : Component, IReadsElements
{
    [Bound] private AnimationGraph _graph = AnimationGraph.Empty;

    /// <summary>The objects and components that tracks and events name by their number.</summary>
    [Bound] private EngineObject[] _targets = [];

    [Bound] private StateBehaviour[] _behaviours = [];

    private float[]? _values;
    private AnimatorLayer[]? _layers;

    public event Action<Animator, AnimatorState>? StateEntered;

    public event Action<Animator, AnimatorState>? StateLeft;

    /// <summary>Nothing runs backwards: below 0 it stands still.</summary>
    [Bound] public float Speed { get; set; } = 1;

    /// <summary>It follows the world's clock, and stands still while that is stopped.</summary>
    [Bound] public bool InWorld { get; set; }

    /// <summary>
    /// Otherwise a hidden object forgets its parameters and starts from its first states when it is shown again.
    /// </summary>
    [Bound] public bool KeepStateWhileHidden { get; set; }

    /// <summary>Every state with its length, in the order they are written.</summary>
    public IEnumerable<AnimatorState> States => _graph.Layers.SelectMany(layer => layer.States).Select(state => state.Info);

    public IReadOnlyList<StateBehaviour> Behaviours => _behaviours;

    internal EngineObject[] Targets => _targets;

    internal float[] Values => _values ??= new float[_graph.ParameterIds.Length];

    private AnimatorLayer[] Layers => _layers ??= [.. _graph.Layers.Select(layer => new AnimatorLayer(this, layer))];

    /// <summary>The number for the name of a parameter or a state: the same in every run, and never 0.</summary>
    public static int Id(string name)
    {
        var hash = 2166136261;
        foreach (var letter in name)
            hash = (hash ^ letter) * 16777619;

        return hash == 0 ? 1 : (int)hash;
    }

    public float GetFloat(int parameter) =>
        Array.IndexOf(_graph.ParameterIds, parameter) is >= 0 and var index ? Values[index] : 0;

    public int GetInt(int parameter) => (int)GetFloat(parameter);

    /// <summary>For a trigger: whether it is still waiting to be used.</summary>
    public bool GetBool(int parameter) => GetFloat(parameter) != 0;

    public void SetFloat(int parameter, float value)
    {
        if (Array.IndexOf(_graph.ParameterIds, parameter) is >= 0 and var index) Values[index] = value;
    }

    public void SetInt(int parameter, int value) => SetFloat(parameter, value);

    public void SetBool(int parameter, bool value) => SetFloat(parameter, value ? 1 : 0);

    /// <summary>The trigger waits until a change of state uses it up.</summary>
    public void SetTrigger(int parameter) => SetFloat(parameter, 1);

    public void SetBool(string parameter, bool value) => SetBool(Id(parameter), value);

    public void SetInt(string parameter, int value) => SetInt(Id(parameter), value);

    public void SetTrigger(string parameter) => SetTrigger(Id(parameter));

    public AnimatorState CurrentState(int layer = 0) => layer < Layers.Length ? Layers[layer].Current.Info : default;

    /// <summary>Whether any layer is in this state.</summary>
    public bool IsIn(int state)
    {
        foreach (var layer in Layers)
        {
            if (layer.Current.Info.Id == state) return true;
        }

        return false;
    }

    /// <summary>Goes to the state's start at once. Its name may have its layer's in front: "Base Layer.Open".</summary>
    public void Play(string state) => Play(Id(state[(state.LastIndexOf('.') + 1)..]));

    public void Play(int state)
    {
        foreach (var layer in Layers)
            layer.Play(state);
    }

    void IReadsElements.Read(TemplateElement element) =>
        (_graph, _targets, _behaviours) = AnimatorReader.Read(element, SceneObject);

    internal void Report(AnimationState state, bool entered)
    {
        foreach (var index in state.Behaviours)
        {
            if (entered) _behaviours[index].OnStateEnter(this, state.Info);
            else _behaviours[index].OnStateExit(this, state.Info);
        }

        (entered ? StateEntered : StateLeft)?.Invoke(this, state.Info);
    }

    // The first key frame shows at once, or a popup would stand there whole for one frame before it fades in.
    protected override void OnEnable()
    {
        foreach (var layer in Layers)
            layer.Begin();
    }

    // Late, so that a parameter set during this frame shows in this frame.
    protected internal override void OnLateUpdate()
    {
        var seconds = (InWorld ? Time.WorldDelta : Time.Delta) * Math.Max(0, Speed);
        foreach (var layer in Layers)
        {
            if (IsRunning) layer.Advance(seconds);
        }
    }

    protected override void OnDisable()
    {
        // Switching only the component off is a pause.
        if (KeepStateWhileHidden || SceneObject.IsActiveInHierarchy) return;
        Array.Clear(Values);
        foreach (var layer in Layers)
            layer.Reset();
    }
}

/// <summary>Code that hangs on a state. Each animator has its own copy, with the bound members that the template set.</summary>
public abstract class StateBehaviour
{
    [Bound] public string StateName { get; internal set; } = "";

    protected internal virtual void OnStateEnter(Animator animator, AnimatorState state) { }

    protected internal virtual void OnStateExit(Animator animator, AnimatorState state) { }
}
