namespace GameCenterPlugin;

/// <summary>
/// The library's side of a client component. A class "NameTwin" is the twin of the components called "Name", and each of
/// its public methods that takes one <see cref="Block"/> is a function that the client can call by that method's name.
/// </summary>
internal abstract class Twin
{
    private Dictionary<string, object>? _values;

    /// <summary>Set before <see cref="Awake"/>.</summary>
    public Library Library { get; set; } = null!;

    public TwinClass Class { get; set; } = null!;

    /// <summary>The component's number on the client's side: the first argument of every callback about it.</summary>
    public int ComponentIndex { get; set; } = -1;

    public bool IsDestroyed { get; set; }

    /// <summary>Calls a method of its component, if that is still there.</summary>
    public void Call<T>(string method, T block) where T : unmanaged
    {
        if (!IsDestroyed) Library.Client.Call(this, method, block);
    }

    public void SetValue<T>(string name, T value) where T : struct => (_values ??= [])[name] = value;

    public T? GetValue<T>(string name) where T : struct => _values?.GetValueOrDefault(name) as T?;

    public virtual void Awake()
    {
    }

    public virtual void Start()
    {
    }

    public virtual void Update(float seconds)
    {
    }

    public virtual void OnDestroy()
    {
    }
}
