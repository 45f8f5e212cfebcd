using System.Numerics;
using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>
/// The whole game in a battle in which nothing happens by itself: the test says what the library would. The squad is Emri,
/// who leads, and Fenlo and Pomlin, who wait.
/// </summary>
internal sealed class StagedBattle : TestGame
{
    public const int Emri = 101;
    public const int Fenlo = 102;
    public const int Pomlin = 103;

    /// <summary>Long enough for a panel and its cards to arrive.</summary>
    private const float EntranceSeconds = 0.7f;

    private readonly ScriptedLibrary _library = new();
    private readonly Dictionary<(int Unit, UnitAttribute Type), float> _values = [];
    private ulong _lastUID;

    public StagedBattle(int[]? dueGuides = null, bool enter = true)
        : base(prepare: player => MakeDue(player, dueGuides ?? []))
    {
        ScriptWorld();
        ScriptUnits();
        LogIn();
        if (enter) Enter(stage: 101, node: 1);
    }

    public static UIBattle Hud => UIBattle.Instance!;

    public static LogicWorld Map => LogicWorld.Instance;

    public static UIBattleSelectionItem[] Cards => [.. Scenes.FindAll<UIBattleSelectionItem>()];

    public (int Level, float Experience, int Need) Level { get; set; } = (1, 0, 28);

    public float Seconds { get; set; }

    public int Kills { get; set; }

    public int Leader { get; private set; } = Emri;

    public bool IsAuto { get; private set; }

    public int Bursts { get; private set; }

    /// <summary>What the leader was last told.</summary>
    public (Vector3 Direction, bool Held) Walk { get; private set; }

    public (Vector3 Direction, bool Held) Aim { get; private set; }

    /// <summary>By weapon id.</summary>
    public Dictionary<int, float> Damage { get; } = [];

    /// <summary>A value of the actor or mob with this id. At first it has 100 of 100 health, and 0 of all else.</summary>
    public float this[int unit, UnitAttribute type]
    {
        get => _values.GetValueOrDefault((unit, type), type is UnitAttribute.HP or UnitAttribute.HPMax ? 100 : 0);
        set => _values[(unit, type)] = value;
    }

    public void Enter(int stage, int node)
    {
        this.EnterBattle(stage, node);
        AwaitBattle();
    }

    public void AwaitBattle()
    {
        StepUntil(() => UIBattle.Instance is not null && UILoading._state == UILoading.eState.None);
        World.Instance!._IsStart = true;
        Wait();
    }

    public void Wait() => StepSeconds(EntranceSeconds);

    /// <summary>The library is at this level now, and the last orb has landed.</summary>
    public void ReachLevel(int level)
    {
        Level = Level with { Level = level };
        Hud.UpdateBattleLevel(initial: false);
        Wait();
    }

    /// <summary>Both others join with their own weapons.</summary>
    public static void CallSquad()
    {
        Map.AddActorArsenalLV(Fenlo, 12, 0, 1);
        Map.AddActorArsenalLV(Pomlin, 13, 0, 1);
    }

    public static string TextOf(string path) => Hand.Find<Label>(path).Text;

    public static bool Shows(string name) =>
        Hud.SceneObject.Tree().Any(each => each.Name == name && each.IsActiveInHierarchy);

    public Mob AddMob(int id)
    {
        var mob = new SceneObject($"Mob_{id}", World.Instance!._ActorRoot).Add<Mob>();
        mob.Setup(++_lastUID, id);
        return mob;
    }

    public override void Dispose()
    {
        base.Dispose();
        _library.Dispose();
    }

    private static void MakeDue(SavedPlayer player, int[] guides)
    {
        foreach (var guide in guides)
            player.Guide1 &= ~(1ul << guide);
    }

    private void ScriptWorld()
    {
        _library.On<World>("SetupGameModeStageC", (_, _) => { });
        _library.On<World>("SetupGameModeStageActorC", (_, _) => AddActor(Emri));
        _library.On<World>("AddTeamMemberC", (_, block) => AddActor(block.Read<int>(0)));
        _library.On<World>("GetUpdateTimeC", (_, block) => block.Write(0, Seconds));
        _library.On<World>("GetMobKillCountC", (_, block) => block.Write(4, Kills));
        _library.On<World>("SetAutoPlayC", (_, block) => IsAuto = block.ReadFlag(0));
        _library.On<World>("IsAutoPlayC", (_, block) => block.WriteFlag(0, IsAuto));
        _library.On<World>("GetDamageSumC", (_, block) => block.Write(16, Damage.GetValueOrDefault(block.Read<int>(4))));
        _library.On<World>("GetBattleLevelC", (_, block) =>
        {
            block.Write(0, Level.Level);
            block.Write(4, Level.Experience);
            block.Write(8, Level.Need);
        });
    }

    private void ScriptUnits()
    {
        _library.On<Actor>("IsPlayerControlC", (actor, block) => block.WriteFlag(0, actor._ID == Leader));
        _library.On<Actor>("SwitchLeaderC", (actor, _) => Leader = actor._ID);
        _library.On<Actor>("CastBurstC", (_, _) => Bursts++);
        _library.On<Actor>("SetMoveDirC", (_, block) => Walk = (block.Read<Vector3>(0), block.ReadFlag(12)));
        _library.On<Actor>("SetRotateDirC", (_, block) => Aim = (block.Read<Vector3>(0), block.ReadFlag(12)));
        _library.On<Actor>("GetValueFloatC", (actor, block) => block.Write(8, this[actor._ID, block.Read<UnitAttribute>(0)]));
        _library.On<Mob>("GetValueFloatC", (mob, block) => block.Write(8, this[mob._ID, block.Read<UnitAttribute>(0)]));
        _library.On<Mob>("IsEndC", (_, block) => block.WriteFlag(0, false));
    }

    private void AddActor(int id) =>
        new SceneObject($"Actor_{id}", World.Instance!._ActorRoot).Add<Actor>().Setup(++_lastUID, id);
}
