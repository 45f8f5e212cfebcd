/*
 * Declares a bullet's native calls, private so that only this class can make them. Each names
 * itself as a type argument, so IsEndC and IsBulletHitEndC keep distinct base types despite equal
 * signatures.
 */
namespace LanternDrift.Client;

public sealed partial class Bullet : NativeComponent
{
    private sealed class BindDataC : TNativeCacheFunction<Bullet, BindDataC, ulong>;

    /// <summary>Position, and yaw in degrees.</summary>
    private sealed class GetTransformC : TNativeCacheFunction<Bullet, GetTransformC, Vector3, float>;

    private sealed class IsEndC : TNativeCacheFunction<Bullet, IsEndC, int>;

    private sealed class IsBulletHitEndC : TNativeCacheFunction<Bullet, IsBulletHitEndC, int>;

    private sealed class GetBattleExpRateTuneC : TNativeCacheFunction<Bullet, GetBattleExpRateTuneC, float>;
}
