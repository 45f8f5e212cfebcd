namespace GameCenterPlugin;

/// <summary>A cell or a tile of the grid.</summary>
internal readonly record struct Cell(int X, int Y)
{
    public static readonly Cell Outside = new(-1, -1);
}

/// <summary>There is no simulation behind this twin yet: it answers as an empty world without a grid would.</summary>
internal sealed class WorldTwin : Twin
{
    private bool _paused, _autoPlay;
    private int _level = 1;
    private float _exp;

    public void PauseC(Block block) => _paused = block.ReadFlag(0);

    public void IsPauseC(Block block) => block.WriteFlag(0, _paused);

    public void SetAutoPlayC(Block block) => _autoPlay = block.ReadFlag(0);

    public void IsAutoPlayC(Block block) => block.WriteFlag(0, _autoPlay);

    public void SetBattleLevelC(Block block) => (_level, _exp) = (block.Read<int>(0), block.Read<float>(4));

    public void GetBattleLevelC(Block block)
    {
        block.Write(0, _level);
        block.Write(4, _exp);

        // The client divides by it.
        block.Write(8, Math.Max(1, Library.Tables.Find<CDatasetLevel_battleData>(_level)?.EXP ?? 0));
    }

    public void SetupGameModeStageC(Block _) => NotSimulated();

    public void SetupGameModeStageActorC(Block _) => NotSimulated();

    public void SetupShootGameModeC(Block _) => NotSimulated();

    public void AddTeamMemberC(Block _) => NotSimulated();

    public void ShootGameAddMobC(Block _) => NotSimulated();

    public void AddBuildingDataC(Block _) => NotSimulated();

    public void GetUpdateTimeC(Block block) => block.Write(0, 0f);

    public void GetMobKillCountC(Block block) => block.Write(4, 0);

    public void GetDamageSumC(Block block) => block.Write(16, 0f);

    public void GetTriggerStateC(Block block) => block.Write(4, 0);

    public void GetDomainGridByPosC(Block block)
    {
        block.Write(12, Cell.Outside);
        block.Write(20, -1);
    }

    public void GetTileGridByPosC(Block block) => block.Write(12, Cell.Outside);

    public void GetHeightC(Block block) => block.Write(8, 0f);

    public void CheckBuildingPlaceC(Block block) => block.WriteFlag(32, false);

    public void FindBuildingPlacePosC(Block block) => block.Write(32, Cell.Outside);

    private void NotSimulated() => Library.Log.Warning("This library does not simulate battles yet: the world stays empty");
}
