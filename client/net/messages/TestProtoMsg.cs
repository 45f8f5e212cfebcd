namespace LanternDrift.Client;

/// <summary>Keeps the battle library's twin of this name alive, and does nothing in the client.</summary>
[MonoSingleton(1004)]
public sealed class TestProtoMsg : NativeComponent
{
    public static TestProtoMsg? Instance { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        _NativeUpdate = false;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this) Instance = null;
    }
}
