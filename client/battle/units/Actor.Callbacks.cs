/*
 * Turns what the simulation reports about a unit into damage numbers, animator triggers and
 * effects. The methods that end in CS receive a native pointer and read their payload from it: a
 * struct, a single int or an array of ints. The skill methods do nothing until the model has
 * brought an animator, while hits and buffs can already show on the unit's own object.
 */
namespace LanternDrift.Client;

// Hits, skills and buffs, as the simulation reports them.
public sealed partial class Actor
{
    /// <summary>The default is the placeholder that holds the next number back by a frame.</summary>
    public readonly record struct DamageTextQueueData(float damage, int type, DamageStatus damageStatus);

    private void PlayDamage(float damage, int type, DamageStatus status)
    {
        var shown = _damageTextQueue.Play(new DamageTextQueueData(damage, type, status), SceneObject, _damageTextPos);
        if (shown && damage > 0 && MyActor == this) Vibration.VibrateWeak();
    }

    internal void HitMeCS(nint ptr)
    {
        var hit = ptr.ToStruct<HitMeData>();
        // An unknown bullet drops the whole hit, its number included.
        if (GameDataManager.GetData<CDatasetBulletData>(hit.bulletID) is not { } bullet) return;

        PlayDamage(hit.damage, bullet.DMType, (DamageStatus)hit.damageStatus);
        // A hit of 0.5 still goes to the damage numbers but leaves the animator alone.
        if (_animator is not null && hit.damage >= 1)
        {
            if (bullet.HitBehavior.IsEmpty) _animator.SetTrigger(_ShakeHash);
            _animator.SetTrigger(_HitEmissionHash);
        }

        if (bullet.HitFX != 0)
        {
            // Steps back from the centre by the radius, against the hit's direction, to reach the
            // side it came from. The effect is then moved towards the camera.
            var edge = SceneObject.Position - Vector3.UnitX.TurnedBy(hit.fromDir) * Value(UnitAttribute.Radius);
            World.CreateFX(bullet.HitFX, edge - CameraController.Forward, Angles.Yaw(hit.fromDir));
        }

        World.CreateFX(bullet.HitFollowFX, SceneObject, autoDestory: true, static fx => fx.Position -= CameraController.Forward);
    }

    internal void PlaySkillActionCS(nint ptr)
    {
        if (_animator is null) return;

        // An opening dialogue stops the camera before anybody has entered.
        if (!_animator.SceneObject.Active) CameraController.RenewStill();

        _animator.SceneObject.Active = true;
        // The skill's id is set before the trigger, so that the transition already sees the new
        // id.
        _animator.SetInt(_SkillHash, ptr.ToStruct<int>());
        _animator.SetTrigger(_UseSkillHash);
    }

    internal void PlaySkillFXCS(nint ptr)
    {
        if (_animator is not null) World.CreateFX(ptr.ToStruct<int>(), _animator.SceneObject, autoDestory: true);
    }

    internal void SetBuffFXsCS(nint ptr) =>
        _buffFXs.Show(ptr.ToStruct<NArray>().AsSpan<int>(), _animator?.SceneObject ?? SceneObject);

    public sealed class BuffFX
    {
        /// <summary>Null while it loads.</summary>
        public SceneObject? obj;

        public int id;
        /// <summary>
        /// BuffEffects.Show sets this on all entries and clears it for the ids still wanted. What
        /// stays set is removed.
        /// </summary>
        public bool end;
    }
}
