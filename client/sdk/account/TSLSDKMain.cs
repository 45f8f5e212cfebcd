using System.Collections.Concurrent;

namespace LanternDrift.Client.Sdk;

public delegate void OnInitComplete();

/// <summary>Starts the account SDK. The start is complete when its object first runs, not inside <see cref="Init"/>.</summary>
public static class TSLSDKMain
{
    public static bool sHasInit { get; private set; }

    public static TSLSDKSceneObject? sceneObject { get; private set; }

    public static OnInitComplete? sInitDelegate { get; private set; }

    public static void Init(OnInitComplete? initDelegate)
    {
        Log.Info("TesselSDKMain init.");
        if (sHasInit)
        {
            Log.Info("TesselSDKMain has inited.");
            initDelegate?.Invoke();
            return;
        }

        sInitDelegate = () =>
        {
            Log.Info("TesselSDKMain InitDelegate");
            sHasInit = true;
            initDelegate?.Invoke();
        };
        sceneObject = new SceneObject("TesselSDK-Global").Add<TSLSDKSceneObject>();
        Log.Info("TesselSDKMain init finished.");
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        sHasInit = false;
        sceneObject = null;
        sInitDelegate = null;
    }
}

/// <summary>The SDK's task pump, and a way onto the main thread for the game's reactions: one a frame.</summary>
public sealed class TSLSDKSceneObject : TSLBehaviour
{
    private readonly ConcurrentQueue<Action> _actions = [];

    public void RunInMainThread(Action action) => _actions.Enqueue(action);

    protected override void OnCreate() => SceneObject.SurvivesScenes = true;

    protected override void OnStart()
    {
        base.OnStart();
        Log.Info("TSLSDKSceneObject Start");
        TSLSDKMain.sInitDelegate?.Invoke();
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

    public override TSLBehaviour? Behaviour() => TSLSDKMain.sceneObject;
}
