namespace LanternDrift.Client;

/// <summary>
/// A component with a twin of the same class name in the battle library. The twin lives as long as the component and gets
/// its steps: a subclass calls the base step from every step that it overrides.
/// </summary>
public abstract unsafe partial class NativeComponent : Component
{
    private static FastCacheArray<NativeComponent> _cacheArray = new();

    private int _componentIndex = -1;

    /// <summary>The twin's handle; 0 when the library has no such class, and after the destruction.</summary>
    public nint _NativeComponentPtr { get; private set; }

    /// <summary>Whether the twin gets the step of each frame.</summary>
    public bool _NativeUpdate { get; set; } = true;

    internal int ComponentIndex => _componentIndex;

    // While the game quits, the library can end before a component is destroyed.
    internal bool HasTwin => _NativeComponentPtr != 0 && Native.IsLoaded();

    public static NativeComponent? IndexToReference(int index) => _cacheArray.Get(index);

    public virtual string GetNativeComponentName() => GetType().Name;

    public void SetNativeInt(string name, int value)
    {
        fixed (byte* key = Native.Utf8(name)) EntryPoints.ComponentSetInt(_NativeComponentPtr, key, value);
    }

    public int GetNativeInt(string name, int defaultValue = 0)
    {
        fixed (byte* key = Native.Utf8(name)) return EntryPoints.ComponentGetInt(_NativeComponentPtr, key, defaultValue);
    }

    public void SetNativeFloat(string name, float value)
    {
        fixed (byte* key = Native.Utf8(name)) EntryPoints.ComponentSetFloat(_NativeComponentPtr, key, value);
    }

    public float GetNativeFloat(string name, float defaultValue = 0)
    {
        fixed (byte* key = Native.Utf8(name)) return EntryPoints.ComponentGetFloat(_NativeComponentPtr, key, defaultValue);
    }

    public void SetNativeFloat(string name, Vector3 value)
    {
        fixed (byte* key = Native.Utf8(name)) EntryPoints.ComponentSetVector3(_NativeComponentPtr, key, value);
    }

    public Vector3 GetNativeVector3(string name, Vector3 defaultValue = default)
    {
        fixed (byte* key = Native.Utf8(name)) return EntryPoints.ComponentGetVector3(_NativeComponentPtr, key, defaultValue);
    }

    protected override void OnCreate()
    {
        InitialCallback();
        _cacheArray.Add(this, out _componentIndex);
        EntryPoints.SetComponentIndex(_NativeComponentPtr, _componentIndex);
        EntryPoints.ComponentAwake(_NativeComponentPtr);
    }

    protected override void OnStart() => EntryPoints.ComponentStart(_NativeComponentPtr);

    protected override void OnUpdate()
    {
        if (_NativeUpdate) EntryPoints.ComponentUpdate(_NativeComponentPtr, Time.Delta);
    }

    protected override void OnDestroy()
    {
        DeleteNative();
        _cacheArray.Remove(this, _componentIndex);
    }

    private void InitialCallback()
    {
        fixed (byte* name = Native.Utf8(GetNativeComponentName())) _NativeComponentPtr = EntryPoints.NewComponent(name);
        if (_NativeComponentPtr == 0) Log.Error($"No Native Class : {GetNativeComponentName()}");
    }

    private void DeleteNative()
    {
        EntryPoints.ComponentOnDestroy(_NativeComponentPtr);
        _NativeComponentPtr = 0;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetRun() => _cacheArray = new();
}
