/*
 * Plays battles through calls made by name, as a client would make them, and checks what a scene's
 * grid, buildings, gate and triggers answer. A reply is read by type and byte offset, and here the
 * result lies behind the arguments, so a changed argument list moves the offset. Tests that
 * measure places or walks lay a floor first, then let the world run with Step, Play or PlayUntil,
 * and compare the recorded calls, events and positions.
 */
using static GameCenterPlugin.World;
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>What a scene brings to a battle: its grid, buildings, triggers and props.</summary>
public sealed class SceneTests : IDisposable
{
    private const int Harbour = 3;
    private const int Hut = 1;
    private const int LongHouse = 2;
    private const int BuildingIndex = 9000;

    /// <summary>
    /// The test runner makes a new instance of the class for each test, so no test sees another's
    /// tables, ground or events.
    /// </summary>
    private readonly FakeWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_turned_ground_tells_its_cells_tiles_and_heights()
    {
        byte[] cells = [0, 0, 0, 0, 0, 0, 0, 6];
        var domain = _world.Client.New("Domain", BuildingIndex);
        _world.Client.Call(domain, "SetupC", new Vector3(100, 0, 0), 90f, 2f, 4, 2, cells);

        // After a quarter turn, the ground's x runs along the world's −z, and its y along the world's x.
        var inLastCell = new Vector3(101.5f, 7, -2.5f);
        // The ground is centred on its position, 8 by 4 in cells of 2. The point lies 2.5 along
        // the ground's x and 1.5 along its y; counted from the corner that is 6.5 and 3.5, hence
        // cell (3, 1). Tiles are half as wide, hence tile (6, 3).
        Assert.Equal(new Cell(3, 1), _world.Client.Call(domain, "GetGridByPosC", inLastCell).At<Cell>(12));
        Assert.Equal(0, _world.Call("GetDomainGridByPosC", inLastCell).At<int>(20));
        Assert.Equal(new Cell(6, 3), _world.Call("GetTileGridByPosC", inLastCell).At<Cell>(12));
        // Cells are stored row by row, so cell (3, 1) is entry 1 * 4 + 3 = 7, the one that holds
        // 6. As a height that is 1.5.
        Assert.Equal(1.5f, _world.Call("GetHeightC", 6, 3).At<float>(8));
        // Along the world's x the ground ends 2 from its centre, so 102.1 is just outside and
        // belongs to no domain.
        Assert.Equal(-1, _world.Call("GetDomainGridByPosC", new Vector3(102.1f, 0, 0)).At<int>(20));

        // The one raised cell covers two by two tiles, which makes four cubes.
        _world.Client.Call(domain, "ShowTileBlockC");
        _world.Step();
        Assert.Equal(4, _world.OtherCalls.Count(call => call.StartsWith("CreateTestCubeCS", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_building_takes_its_cells_from_others_but_not_from_itself()
    {
        LayOpenGround();
        _world.Call("AddBuildingDataC", Building(uid: 1, LongHouse, x: 5, y: 5, rotation: 1));
        _world.Step();
        var view = _world.Client.New("Building", BuildingIndex);
        _world.Client.Call(view, "BindBuildingDataC", 1ul);

        // The same place is refused to building 2 and granted to building 1, whose own cells don't
        // count against it. Column 19 is the last of the ground, too near the edge for a hut.
        Assert.False(Fits(uid: 2, Hut, 7, 6));
        Assert.True(Fits(uid: 2, Hut, 5, 7));
        Assert.True(Fits(uid: 1, Hut, 7, 6));
        Assert.False(Fits(uid: 2, Hut, 19, 0));
        Assert.Equal(new Cell(8, 5), _world.Call("FindBuildingPlacePosC", Building(uid: 2, Hut, 7, 5)).At<Cell>(32));

        _world.Client.Call(view, "SetGridTransformC", 19, 0, 0);
        _world.Client.Call(view, "SetGridTransformC", 12, 0, 0);
        _world.Step();
        // The move to 19 never reaches the view, while the one to 12 does and frees the old cells,
        // so the hut now fits at (7, 6).
        Assert.Equal(["CreateBuildingCS 1", "SetGridTransformCS 5", "SetGridTransformCS 12"], _world.OtherCalls);
        Assert.True(Fits(uid: 2, Hut, 7, 6));
    }

    [Fact]
    public void The_harbour_gate_blocks_the_way_until_the_waves_are_beaten_and_walking_through_it_wins()
    {
        const int LastGroup = 201022;
        var section = _world.Tables.Get<CDatasetStage_sectionData>(GateLeg);
        _world.Tables.With(section with { DefaultWaveGroup = LastGroup, LVTune = -99 });
        _world.Tables.With(new CDatasetStage_wave_groupData { ID = LastGroup, Wave = [101] });
        LayOpenGround();
        var emri = _world.SetUp(GateLeg, Emri).Actor(Emri);
        // The direction is set once and holds, so the keeper pushes against the closed gate near
        // −9 and walks on by herself when it opens.
        emri.Call("SetMoveDirC", -Vector3.UnitZ, 1);

        _world.Play(seconds: 3);
        Assert.InRange(emri.Position.Z, -9, -8.8f);
        Assert.Equal(0, _world.Call("GetTriggerStateC", 1).At<int>(4));

        _world.PlayUntil(() => _world.IsOver);
        Assert.Equal(1, _world.Call("GetTriggerStateC", 1).At<int>(4));
        Assert.True(emri.Position.Z < -9.5f);
        Assert.Equal(
            [new(EventType.eTip, Text: "label_battle_gate_open"), new(EventType.eReadySuccessEnd), new(EventType.eSuccessEnd)],
            _world.Events[^3..]);
    }

    [Fact]
    public void Triggers_do_their_deeds_when_all_their_conditions_hold()
    {
        static CDatasetTriggerData Trigger(int id, string conditions, string deeds, int type = 0) =>
            new() { ID = id, Type = type, ConditionScript = new(conditions), BehaviorScript = new(deeds) };

        _world.Tables.With(
            Trigger(11, "Time(1)", "Portal(2001, 1); Guide(9)"),
            Trigger(12, "Enter()", "State(50, 2); Portal(2001, 0)", type: 1),
            Trigger(13, "State(50, 2); Time(2)", "Portal(2001, 1); Start(105071)"),
            Trigger(14, "State(50, 4); Kill(501, 3)", "Dialogue(3); Lose()"));

        // The portal leads to the edge of the second trigger's circle.
        _world.Tables.With(new CDatasetStage_sceneData
        {
            ID = Harbour, BornPoint = [0, 0, 5, 5], TriggerIDs = [11, 12, 13, 14], TriggerDatas = [0, 0, 0, 5, 6.3f, 1],
        });
        _world.SetUp(FirstLeg, Emri).PlayUntil(() => _world.IsOver);

        // The portal's event is the same whether a deed passes 1 or 0. The third trigger waits for
        // the state that the second one sets, so their order here follows from the conditions, not
        // from the rows.
        BattleEvent portal = new(EventType.ePortal, 2001);
        Assert.Equal(
            [
                new(EventType.eStart), portal, new(EventType.eGuide, 9), portal, portal, new(EventType.eBattleHint, 1), portal,
                new(EventType.eDialogue, 3), new(EventType.eFailEnd, (int)eFailType.eOther),
            ],
            _world.Events);
        Assert.Contains(_world.Views, view => view.Id == 591);
    }

    /// <summary>
    /// One ulong and six ints make 32 bytes, which is why replies to calls with a building are read
    /// at offset 32.
    /// </summary>
    private static object[] Building(ulong uid, int id, int x, int y, int rotation = 0) => [uid, id, 1, 0, x, y, rotation];

    private bool Fits(ulong uid, int id, int x, int y) =>
        _world.Call("CheckBuildingPlaceC", Building(uid, id, x, y)).At<int>(32) == 1;

    /// <summary>
    /// Twenty by twenty cells of size 1 around the origin, so the floor ends at 10 on each side;
    /// the empty array leaves it flat.
    /// </summary>
    private void LayOpenGround() =>
        _world.Client.Call(_world.Client.New("Domain"), "SetupC", Vector3.Zero, 0f, 1f, 20, 20, Array.Empty<byte>());
}
