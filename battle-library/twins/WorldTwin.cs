/*
 * Holds the ground, its buildings and the running battle, and passes the client's calls on to
 * them. Awake registers the world in Library, where DomainTwin finds it to lay the ground. A
 * set-up call then plans a battle on that ground, Update advances it and has the Courier deliver,
 * and OnDestroy closes it. The ground should be laid before the set-up, because a battle keeps the
 * one it was created with.
 */
namespace GameCenterPlugin;

/// <summary>The client's world: a ground with its buildings, and the battle on it once one is set up.</summary>
internal sealed class WorldTwin : Twin
{
    private bool _isPaused;
    /// <summary>
    /// True while Update runs. A call that comes back into Update meanwhile returns at once, so the
    /// battle can't advance inside its own step.
    /// </summary>
    private bool _isUpdating;

    public WorldTwin() => Courier = new Courier(this);

    public Courier Courier { get; }

    public Battle? Battle { get; private set; }

    /// <summary>Null until the first domain is set up.</summary>
    public Ground? Ground { get; private set; }

    public Buildings? Buildings { get; private set; }

    /// <summary>Without a battle, a level that is set is only kept.</summary>
    private Experience Experience => Battle?.Experience ?? (field ??= new Experience(levels: [], factor: 1));

    public override void Awake() => Library.World = this;

    public override void Update(float seconds)
    {
        if (_isUpdating) return;

        _isUpdating = true;
        try
        {
            // The pilot learns the player's wish before the battle advances, so it holds for this
            // very step. A pause stops only the battle: the Courier still delivers.
            Battle?.Pilot.IsWanted = Library.WantsAutoPlay;
            if (!_isPaused) Battle?.Advance(seconds);
            Courier.Deliver();
        }
        finally
        {
            // Reset even after an exception, or every later Update would return at once.
            _isUpdating = false;
        }
    }

    public override void OnDestroy()
    {
        CloseBattle();
        // Another world may have registered since, and its entry must stay.
        if (Library.World == this) Library.World = null;
    }

    public void Lay(Ground ground)
    {
        // A running battle keeps its old ground, while the grid queries and the next set-up use
        // the new one.
        if (Battle is not null) Library.Log.Warning("The ground came after the set-up, and this battle goes on without it");
        Ground = ground;
        Buildings = new Buildings(ground, Library.Tables);
    }

    // Setting up

    public void SetupGameModeStageC(Block block)
    {
        var stage = block.Read<int>(0);
        var section = block.Read<int>(4);
        var scene = block.Read<int>(8);
        // The planner also gets the latest start reply without an error code, which
        // ProtoMsgManagerTwin stored.
        SetUp($"section {section}", planner => planner.Stage(stage, section, scene, Library.StageStart));
    }

    public void SetupGameModeStageActorC(Block block)
    {
        var story = block.Read<int>(0);
        SetUp($"story battle {story}", planner => planner.Story(story));
    }

    public void SetupShootGameModeC(Block block)
    {
        var scene = block.Read<int>(0);
        SetUp($"test scene {scene}", planner => planner.Test(scene));
    }

    /// <summary>The view is made before this returns: the client hands weapons and merges only to views that exist.</summary>
    public void AddTeamMemberC(Block block)
    {
        if (Battle?.Squad.Join(block.Read<int>(0)) is { } keeper) Courier.Announce(keeper);
    }

    /// <summary>Lets one creature of that kind in at the rim.</summary>
    public void ShootGameAddMobC(Block block)
    {
        // Without a battle, or while its referee reports no fighting, the call does nothing. The
        // same goes for an unknown kind.
        if (Battle is not { Referee.IsFighting: true } battle) return;
        if (battle.Rules.Creature(block.Read<int>(0)) is not { } rule) return;

        battle.Creatures.Spawn(rule, new SpawnOrigin(battle.Plan.MobLevel, Group: null), battle.Waves.Places.AnywhereOnRim());
    }

    // Control

    public void PauseC(Block block) => _isPaused = block.ReadFlag(0);

    public void IsPauseC(Block block) => block.WriteFlag(0, _isPaused);

    public void SetAutoPlayC(Block block) => Library.WantsAutoPlay = block.ReadFlag(0);

    /// <summary>
    /// Without a battle the comparison is `null != false`, which is true, so the bare wish is
    /// reported. A plan that forbids auto-play turns the answer to false, but the wish stays
    /// stored.
    /// </summary>
    public void IsAutoPlayC(Block block) => block.WriteFlag(0, Library.WantsAutoPlay && Battle?.Plan.AllowsAutoPlay != false);

    // Values

    public void SetBattleLevelC(Block block) => Experience.Restore(block.Read<int>(0), block.Read<float>(4));

    public void GetBattleLevelC(Block block)
    {
        block.Write(0, Experience.Level);
        block.Write(4, Experience.Points);
        block.Write(8, Experience.Needed);
    }

    public void GetUpdateTimeC(Block block) => block.Write(0, Battle?.Referee.Seconds ?? 0);

    public void GetMobKillCountC(Block block) => block.Write(4, Battle?.Creatures.Kills(block.Read<int>(0)) ?? 0);

    public void GetDamageSumC(Block block)
    {
        // The structure is read, completed and written back whole, so the caller's ids survive.
        var data = block.Read<World.GetDamageSumData>(0);
        data.damage = Battle?.Arms.DamageOf(data.actorID, data.weaponID, data.weaponGUID) ?? 0;
        block.Write(0, data);
    }

    public void GetTriggerStateC(Block block) => block.Write(4, Battle?.Triggers.State(block.Read<int>(0)) ?? 0);

    // The grid

    public void GetDomainGridByPosC(Block block)
    {
        var cell = Ground?.CellUnder(Ground.Frame.PointFromWorld(block.Read<Vector3>(0))) ?? Cell.Outside;
        block.Write(12, cell);
        // There is one ground, so this second answer is 0 on it and -1 off it.
        block.Write(20, cell == Cell.Outside ? -1 : 0);
    }

    public void GetTileGridByPosC(Block block) =>
        block.Write(12, Ground?.TileUnder(Ground.Frame.PointFromWorld(block.Read<Vector3>(0))) ?? Cell.Outside);

    public void GetHeightC(Block block) => block.Write(8, Ground?.HeightOf(block.Read<Cell>(0)) ?? 0);

    public void CheckBuildingPlaceC(Block block) =>
        block.WriteFlag(32, Buildings?.Fits(block.Read<World.BuildingDataParam>(0)) ?? false);

    public void FindBuildingPlacePosC(Block block) =>
        block.Write(32, Buildings?.NearestPlace(block.Read<World.BuildingDataParam>(0)) ?? Cell.Outside);

    public void AddBuildingDataC(Block block)
    {
        var building = block.Read<World.BuildingDataParam>(0);
        // The order counts: Place runs only when the uid is free, and the client hears of the
        // building only once it is placed. Without a ground `Buildings` is null, and the building
        // is refused as well.
        if (Buildings is { } buildings && buildings.Find(building.uid) is null && buildings.Place(building))
            Courier.Post(this, "CreateBuildingCS", building);
        else
            Library.Log.Warning($"Building {building.id} was refused: its place or its uid {building.uid} is not free");
    }

    /// <summary>The twin's value "Seed" replays a battle. Without it each is different.</summary>
    private void SetUp(string name, Func<Planner, BattlePlan?> planWith)
    {
        // The old battle closes before planning starts, so a set-up without a plan leaves no
        // battle at all.
        CloseBattle();
        var rules = new Rulebook(Library.Tables, Library.Log.Warning);
        if (planWith(new Planner(rules)) is not { } plan) return;

        var seed = GetValue<int>("Seed") ?? Random.Shared.Next();
        // Without a laid ground the battle gets an open one, but the `Ground` property stays null
        // and the grid queries keep answering "outside".
        Battle = new Battle(plan, rules, Ground ?? Ground.Open(), seed);
        Library.Log.Info($"The battle of {name} has the seed {seed}");
    }

    private void CloseBattle()
    {
        Battle?.Close();
        Battle = null;
    }
}
