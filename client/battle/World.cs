namespace LanternDrift.Client;

/// <summary>The battle's world. So far it only keeps the pause, and creates no views.</summary>
public sealed partial class World
{
    private static int _pauseCounter;

    public enum eFailType { ePlayerDead, eTimeout, eOther }

    public static World? Instance { get; private set; }

    /// <summary>0 while the battle runs, 1 when its result waits to be sent, 2 once it is sent or the battle closes.</summary>
    public int _CompleteState { get; set; }

    public static bool IsPause() => _pauseCounter > 0;

    /// <summary>Counts: the battle goes on when the last holder has released it.</summary>
    public static void SetPause(bool pause, bool blur)
    {
        _pauseCounter = Math.Max(0, _pauseCounter + (pause ? 1 : -1));
        if (Instance is not null) PauseC.Do(Instance, IsPause() ? 1 : 0);
    }

    public void CreateTriggerObject(int sceneID) => Log.Info($"The props of scene {sceneID} are asked for.");

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this) (Instance, _pauseCounter) = (null, 0);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetPause() => _pauseCounter = 0;
}
