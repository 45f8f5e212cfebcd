namespace LanternDrift.Client;

/// <summary>The root of every battle scene: sets up the battle that it was loaded for. It opens no HUD yet.</summary>
public sealed class ShootGameMain : Component
{
    /// <summary>What the next battle scene is to run. It takes this once.</summary>
    public static StageData? _NextStageData;

    /// <summary>There while a battle scene is loaded.</summary>
    public static ShootGameMain? Instance { get; private set; }

    protected override void OnCreate() => Instance = this;

    protected override void OnStart()
    {
        LoadFileManager._IsDownloadFinish = true;
        GameDataManager.AddLoadFinishEvent(Open);
        if (MainSystem.IsInit) MainSystem.Instance?.UpdateBloom();
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    private static void Open()
    {
        var data = Interlocked.Exchange(ref _NextStageData, null);
        if (data?.OnLoadFinish is { } setUp) setUp();
        else if (data is not null && World.Instance is { } world) SetupStage(world, data);
    }

    private static void SetupStage(World world, StageData data)
    {
        World.SetupGameModeStageC.Do(world, data.StageID, data.SectionID, data.SceneID);
        world.CreateTriggerObject(data.SceneID);
        LogicWorld.Instance.SetupAllActorArsenals();
        LogicWorld.Instance.SetupBattleLevel();
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _NextStageData = null;

    public sealed class StageData
    {
        public int StageID, NodeID, SectionID, TeamID, SceneID;

        /// <summary>A developer's launch, which the server knows nothing of.</summary>
        public bool Test;

        /// <summary>Takes the place of the whole set-up.</summary>
        public Action? OnLoadFinish;
    }
}
