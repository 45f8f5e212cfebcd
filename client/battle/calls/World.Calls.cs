namespace LanternDrift.Client;

public sealed partial class World : NativeComponent
{
    public sealed class PauseC : TNativeCacheFunction<World, PauseC, int>;

    public sealed class IsPauseC : TNativeCacheFunction<World, IsPauseC, int>;

    /// <summary>A position in; its cell and its domain out.</summary>
    public sealed class GetDomainGridByPosC : TNativeCacheFunction<World, GetDomainGridByPosC, Vector3, GridPosition, int>;

    /// <summary>A position in; its tile out.</summary>
    public sealed class GetTileGridByPosC : TNativeCacheFunction<World, GetTileGridByPosC, Vector3, GridPosition>;

    /// <summary>A tile in; its ground height out.</summary>
    public sealed class GetHeightC : TNativeCacheFunction<World, GetHeightC, GridPosition, float>;

    public sealed class CheckBuildingPlaceC : TNativeCacheFunction<World, CheckBuildingPlaceC, CheckBuildingPlaceCParam>;

    public sealed class FindBuildingPlacePosC : TNativeCacheFunction<World, FindBuildingPlacePosC, FindBuildingPlacePosCParam>;

    /// <summary>The id of a test scene.</summary>
    public sealed class SetupShootGameModeC : TNativeCacheFunction<World, SetupShootGameModeC, int>;

    /// <summary>Stage, section and scene.</summary>
    public sealed class SetupGameModeStageC : TNativeCacheFunction<World, SetupGameModeStageC, int, int, int>;

    /// <summary>An actor's id. Its view exists when the call returns.</summary>
    public sealed class AddTeamMemberC : TNativeCacheFunction<World, AddTeamMemberC, int>;

    /// <summary>The id of a story battle.</summary>
    public sealed class SetupGameModeStageActorC : TNativeCacheFunction<World, SetupGameModeStageActorC, int>;

    public sealed class ShootGameAddMobC : TNativeCacheFunction<World, ShootGameAddMobC, int>;

    /// <summary>Level, experience within it, and experience that passes it.</summary>
    public sealed class GetBattleLevelC : TNativeCacheFunction<World, GetBattleLevelC, int, float, int>;

    /// <summary>Level and experience within it.</summary>
    public sealed class SetBattleLevelC : TNativeCacheFunction<World, SetBattleLevelC, int, float>;

    /// <summary>A mob's id in, 0 for all; the kills out.</summary>
    public sealed class GetMobKillCountC : TNativeCacheFunction<World, GetMobKillCountC, int, int>;

    /// <summary>Seconds of battle, without pauses.</summary>
    public sealed class GetUpdateTimeC : TNativeCacheFunction<World, GetUpdateTimeC, float>;

    public sealed class SetAutoPlayC : TNativeCacheFunction<World, SetAutoPlayC, int>;

    public sealed class IsAutoPlayC : TNativeCacheFunction<World, IsAutoPlayC, int>;

    public sealed class GetDamageSumC : TNativeCacheFunction<World, GetDamageSumC, GetDamageSumData>;

    /// <summary>A state's id in; its count out.</summary>
    public sealed class GetTriggerStateC : TNativeCacheFunction<World, GetTriggerStateC, int, int>;

    private sealed class AddBuildingDataC : TNativeCacheFunction<World, AddBuildingDataC, BuildingDataParam>;

    /// <summary>The result is not 0 when the place is free.</summary>
    public struct CheckBuildingPlaceCParam
    {
        public BuildingDataParam data;
        public int result;
    }

    public struct FindBuildingPlacePosCParam
    {
        public BuildingDataParam data;
        public GridPosition pos;
    }
}
