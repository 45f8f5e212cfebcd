using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>The root of every battle scene: opens the HUD, then sets up the battle that the scene was loaded for.</summary>
public sealed class ShootGameMain : Component
{
    /// <summary>What the next battle scene is to run. It takes this once.</summary>
    public static StageData? _NextStageData;

    /// <summary>The developers' test scene that a battle scene runs when it finds no <see cref="_NextStageData"/>.</summary>
    public static int _NextTempSceneID;

    private int _TotalFrame;
    private float _TotalTime;
    private bool _startFPS;

    /// <summary>There while a battle scene is loaded.</summary>
    public static ShootGameMain? Instance { get; private set; }

    /// <summary>A developer's launch. Nothing that happens in it may reach the saved player.</summary>
    public bool IsTest { get; private set; }

    protected override void OnCreate() => Instance = this;

    protected override void OnStart()
    {
        LoadFileManager._IsDownloadFinish = true;
        GameDataManager.AddLoadFinishEvent(OpenHud);
        if (MainSystem.IsInit) MainSystem.Instance?.UpdateBloom();
    }

    protected override void OnUpdate()
    {
        if (!_startFPS) return;
        _TotalFrame++;
        _TotalTime += Time.UnscaledDelta;
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
        if (!_startFPS || _TotalTime <= 0) return;

        var average = _TotalFrame / _TotalTime;
        Log.Info($"Average FPS:{average}");
        Analytics.AverageFps(average);
    }

    private static void SetupTestScene(World world)
    {
        World.SetupShootGameModeC.Do(world, _NextTempSceneID);
        world._TempSceneID = _NextTempSceneID;
        _NextTempSceneID = 0;
    }

    private static void SetupStage(World world, StageData data)
    {
        World.SetupGameModeStageC.Do(world, data.StageID, data.SectionID, data.SceneID);
        world.CreateTriggerObject(data.SceneID);
        LogicWorld.Instance.SetupAllActorArsenals();
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _NextStageData = null;
        _NextTempSceneID = 0;
    }

    private void OpenHud()
    {
        if (!IsDestroyed) UIManager.OpenUIPanel<UIBattle>(UIBattle.Address, SetupBattle, onDropped: GiveUp);
    }

    /// <summary>Without its HUD a battle can be neither steered nor left. A change of scene drops the HUD too.</summary>
    private void GiveUp()
    {
        if (IsDestroyed || SceneManager.Instance is not { IsLoading: false }) return;

        Log.Error($"The battle can't begin without {UIBattle.Address}");
        _NextStageData = null;
        UIBattle.LeaveBattle(LobbyMain.ReportDamagedBattle, null);
    }

    internal void SetupBattle(UIBattle? hud)
    {
        if (IsDestroyed || World.Instance is not { } world) return;

        // Taken first, so that a set-up that throws leaves nothing for the next battle.
        var data = Interlocked.Exchange(ref _NextStageData, null);
        IsTest = data?.Test ?? _NextTempSceneID != 0;
        if (data is null)
        {
            SetupTestScene(world);
        }
        else if (data.OnLoadFinish is { } setUp)
        {
            setUp();
        }
        else if (data.Test)
        {
            LogicWorld.Instance.SetupBattleSelectList(data.StageID);
            SetupStage(world, data);
        }
        else
        {
            SetupStage(world, data);
            LogicWorld.Instance.SetupBattleLevel();
            hud?.Setup(data.SectionID);
            Analytics.BattleStart(data.SectionID);
            _startFPS = true;
        }
    }

    public sealed class StageData
    {
        public int StageID;
        public int NodeID;
        public int SectionID;
        public int TeamID;
        public int SceneID;

        /// <summary>A developer's launch, which the server knows nothing of.</summary>
        public bool Test;

        /// <summary>Takes the place of the whole set-up.</summary>
        public Action? OnLoadFinish;
    }
}
