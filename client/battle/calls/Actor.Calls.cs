namespace LanternDrift.Client;

public sealed partial class Actor : NativeComponent
{
    private sealed class BindDataC : TNativeCacheFunction<Actor, BindDataC, ulong>;

    /// <summary>1 for the leader only.</summary>
    public sealed class IsPlayerControlC : TNativeCacheFunction<Actor, IsPlayerControlC, int>;

    /// <summary>The left stick's direction, and whether it is held.</summary>
    private sealed class SetMoveDirC : TNativeCacheFunction<Actor, SetMoveDirC, Vector3, int>;

    /// <summary>The right stick's direction, and whether this actor aims with it.</summary>
    private sealed class SetRotateDirC : TNativeCacheFunction<Actor, SetRotateDirC, Vector3, int>;

    /// <summary>Position, yaw in degrees, and whether it moves.</summary>
    private sealed class GetTransformC : TNativeCacheFunction<Actor, GetTransformC, Vector3, float, int>;

    public sealed class IsEndC : TNativeCacheFunction<Actor, IsEndC, int>;

    public sealed class SetWeaponC : TNativeCacheFunction<Actor, SetWeaponC, LogicWorld.ArsenalWeaponData>;

    /// <summary>The source weapon and its partner.</summary>
    public sealed class SetCombineWeaponC : TNativeCacheFunction<Actor, SetCombineWeaponC, int, int>;

    private sealed class GetValueFloatC : TNativeCacheFunction<Actor, GetValueFloatC, GetValueFloatData>;

    private sealed class GetValueIntC : TNativeCacheFunction<Actor, GetValueIntC, GetValueIntData>;

    private sealed class GetValueInt64C : TNativeCacheFunction<Actor, GetValueInt64C, GetValueInt64Data>;

    public sealed class CastSkillC : TNativeCacheFunction<Actor, CastSkillC>;

    public sealed class CastBurstC : TNativeCacheFunction<Actor, CastBurstC>;

    public sealed class CastEnterBehaviorC : TNativeCacheFunction<Actor, CastEnterBehaviorC>;

    public sealed class SwitchLeaderC : TNativeCacheFunction<Actor, SwitchLeaderC>;

    /// <summary>Elapsed and total time.</summary>
    public sealed class GetMainWeaponCastTimeC : TNativeCacheFunction<Actor, GetMainWeaponCastTimeC, float, float>;

    public sealed class SetGodModeC : TNativeCacheFunction<Actor, SetGodModeC, int>;
}
