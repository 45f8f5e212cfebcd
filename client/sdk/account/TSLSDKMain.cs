using System.Collections.Concurrent;

namespace LanternDrift.Client.Sdk;

public delegate void OnInitComplete();

/// <summary>Starts the account SDK. The start is complete when its object first runs, not inside <see cref="Init"/>.</summary>
public static class TSLSDKMain
{
    public static bool HasInit { get; private set; }

    public static TSLSDKSceneObject? SceneObject { get; private set; }

    public static void Init(OnInitComplete? initDelegate)
    {
        Log.Info("TesselSDKMain init.");
        if (HasInit)
        {
            Log.Info("TesselSDKMain has inited.");
            initDelegate?.Invoke();
            return;
        }

        SceneObject = new SceneObject("TesselSDK-Global").Add<TSLSDKSceneObject>();
        SceneObject.Started = () =>
        {
            Log.Info("TesselSDKMain InitDelegate");
            HasInit = true;
            initDelegate?.Invoke();
        };
        Log.Info("TesselSDKMain init finished.");
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        HasInit = false;
        SceneObject = null;
    }
}

/// <summary>The SDK's task pump, and a way onto the main thread for the game's reactions: one a frame.</summary>
public sealed class TSLSDKSceneObject : TSLBehaviour
{
    private readonly ConcurrentQueue<Action> _actions = [];

    internal Action? Started { get; set; }

    public void RunInMainThread(Action action) => _actions.Enqueue(action);

    protected override void OnCreate() => SceneObject.SurvivesScenes = true;

    protected override void OnStart()
    {
        base.OnStart();
        Log.Info("TSLSDKSceneObject Start");
        Started?.Invoke();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_actions.TryDequeue(out var action)) action();
    }
}

public sealed class TSLSDKConfigProvider : TSLConfigurationProvider
{
    public override bool UseUUIDForcefully() => false;

    public override string SecretKey() => SDKConfig.TSLSDKSecretKey;

    public override string GetPackageName() => SDKConfig.GetPackageName();

    public override TSLBehaviour? Behaviour() => TSLSDKMain.SceneObject;
}
