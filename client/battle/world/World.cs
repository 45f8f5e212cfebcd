namespace LanternDrift.Client;

/// <summary>
/// The battle's world. Its step advances the simulation, which calls back to create the units' views and to report events.
/// The other files of this class hold one topic each: events, pause, effects, grid, scenery and the budget of shown mobs.
/// </summary>
public sealed partial class World
{
    /// <summary>Seconds between two clean-ups of assets and memory.</summary>
    private const float _timeGCMax = 180;

    /// <summary>The scenery: terrain and all that stands on it.</summary>
    [Bound] private SceneObject? _blockRoot;

    [Bound] private SceneObject? _triggerObjRoot;

    private SceneObject _fxRoot = null!;
    private float _timeGC;

    public static World? Instance { get; private set; }

    /// <summary>The views of actors and mobs together.</summary>
    public static int ActorCount => Instance?._ActorRoot.Children.Count ?? 0;

    public SceneObject _ActorRoot { get; set; } = null!;

    public SceneObject _BulletRoot { get; set; } = null!;

    public SceneObject _FXRoot => _fxRoot;

    public int _TempSceneID { get; set; }

    /// <summary>While it is off, the whole step is left out, the simulation's too.</summary>
    public bool _EnableUpdate { get; set; } = true;

    /// <summary>The simulation's first step sets the stage. The next one waits until the player can see it.</summary>
    private bool IsBehindLoadingScreen => _IsStart && UILoading._state != UILoading.eState.None;

    public static void ShowActors(bool show) => Instance?._ActorRoot.Active = show;

    public static void ShowBullets(bool show) => Instance?._BulletRoot.Active = show;

    public static void ShowBlock(bool show) => Instance?._blockRoot?.Active = show;

    /// <summary>Puts up the gates and other props that the scene's row lists.</summary>
    public void CreateTriggerObject(int sceneID)
    {
        _triggerObjRoot ??= new SceneObject("TriggerObjectRoot", SceneObject);
        if (GameDataManager.GetData<CDatasetStage_sceneData>(sceneID) is not { TriggerObjs: var props }) return;

        for (var i = 0; i + 1 < props.Count; i += 2)
            TriggerObjectCS.CreateByTextData(i / 2, props[i], props[i + 1], _triggerObjRoot);
    }

    /// <summary>What an actor has dealt with a weapon in this battle.</summary>
    internal float DamageOf(int actorID, LogicWorld.ArsenalWeaponData weapon)
    {
        var question = new GetDamageSumData { actorID = actorID, weaponID = weapon.baseid, weaponGUID = weapon.weaponGUID };
        return GetDamageSumC.DoInOut(this, question).v0.damage;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        SetNativeInt("Seed", Chance.Random.Next());
        ResetPause();
        FindDomains();
        ListenToPointers();
        SetObjLayer(SceneObject, (int)RaycastLayers.Scene);
        CreateRoots();
    }

    protected override void OnStart()
    {
        base.OnStart();
        SetupFirstDomain();
        UpdateTerrainMaterial(_terrainPrePixelNormal);
    }

    protected override void OnUpdate()
    {
        if (!_EnableUpdate) return;

        UIBattle.Instance?._UIBattleJoystick.ReadKeys();
        if (!IsBehindLoadingScreen) base.OnUpdate();
        TriggerObjectCS.UpdateState();
        UpdateComplete();
        UpdateMobShowLimit();
        CleanUpNowAndThen();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance != this) return;

        UIBox.ClearQueue();
        Missing.Forget();
        ResetPause();
        GodViewCameraEvent.Enable = true;
        Instance = null;
    }

    /// <summary>The block of a new unit is packed: its uid, then its id in the table.</summary>
    private static T CreateView<T>(nint ptr, SceneObject root, out ulong uid, out int id) where T : Component
    {
        var block = TNativeStruct<ulong, int>.Data;
        block.UnPack(ptr);
        uid = block.v0;
        id = block.v1;
        return new SceneObject($"{typeof(T).Name}_{id} {uid}", root).Add<T>();
    }

    private void CreateActorCS(nint ptr) => CreateView<Actor>(ptr, _ActorRoot, out var uid, out var id).Setup(uid, id);

    private void CreateMobCS(nint ptr) => CreateView<Mob>(ptr, _ActorRoot, out var uid, out var id).Setup(uid, id);

    private void CreateBulletCS(nint ptr) => CreateView<Bullet>(ptr, _BulletRoot, out var uid, out var id).Setup(uid, id);

    private void SetCameraAnimationCS(nint ptr)
    {
        var move = ptr.ToStruct<SetCameraData>();
        CameraController.SetAnimation(move.uid, move.time, move.tilt, move.zoom, final: false);
    }

    private void CreateRoots()
    {
        _ActorRoot = new SceneObject("ActorRoot", SceneObject);
        _BulletRoot = new SceneObject("BulletRoot", SceneObject);
        _fxRoot = new SceneObject("FXRoot", SceneObject);
        _triggerObjRoot?.DestroyAllChildren();
        _triggerObjRoot ??= new SceneObject("TriggerObjectRoot", SceneObject);
    }

    private void CleanUpNowAndThen()
    {
        _timeGC += Time.UnscaledDelta;
        if (_timeGC < _timeGCMax) return;

        _timeGC = 0;
        Assets.UnloadUnused();

        // In the background, or the fight would stutter.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }
}
