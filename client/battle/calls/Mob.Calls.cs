/*
 * Declares a mob's native calls, private so that other classes must go through the mob's own
 * members. Mob as first type argument keeps them apart from the like-named calls of actors and
 * bullets.
 */
namespace LanternDrift.Client;

public sealed partial class Mob : NativeComponent
{
    private sealed class BindDataC : TNativeCacheFunction<Mob, BindDataC, ulong>;

    /// <summary>Position, yaw in degrees, and whether it moves.</summary>
    private sealed class GetTransformC : TNativeCacheFunction<Mob, GetTransformC, Vector3, float, int>;

    private sealed class IsEndC : TNativeCacheFunction<Mob, IsEndC, int>;

    /// <summary>0 is the squad's side.</summary>
    private sealed class GetFactionC : TNativeCacheFunction<Mob, GetFactionC, int>;

    /// <summary>
    /// The struct is the actor's own, so a change to its fields reaches mobs too.
    /// </summary>
    private sealed class GetValueFloatC : TNativeCacheFunction<Mob, GetValueFloatC, Actor.GetValueFloatData>;

    private sealed class GetValueIntC : TNativeCacheFunction<Mob, GetValueIntC, Actor.GetValueIntData>;

    private sealed class GetValueInt64C : TNativeCacheFunction<Mob, GetValueInt64C, Actor.GetValueInt64Data>;

    private sealed class CastEnterBehaviorC : TNativeCacheFunction<Mob, CastEnterBehaviorC>;
}
