/*
 * Turns the simulation's reports of hits, skill actions and buffs into animator triggers, numbers
 * and effects on the mob. Each handler reads a struct or an id from its pointer and works with
 * _animator, which stays null until TakeModel has run. Before that a skill action is kept for
 * later, a skill's effect is dropped, and buff effects hang on the mob itself.
 */
namespace LanternDrift.Client;

// Hits, skills and buffs, as the simulation reports them.
public sealed partial class Mob
{
    /// <summary>How far from its middle, towards the attacker, a hit shows.</summary>
    private const float HitDistance = 0.5f;

    /// <summary>An action that came before the model; 0 for none.</summary>
    private int _nextSkillActionID;

    internal void HitMeCS(nint ptr)
    {
        var hit = ptr.ToStruct<Actor.HitMeData>();
        // Without the bullet's row not even the number shows, since its damage type comes from
        // there.
        if (GameDataManager.GetData<CDatasetBulletData>(hit.bulletID) is not { } bullet) return;

        PlayDamage(hit.damage, bullet.DMType, (Actor.DamageStatus)hit.damageStatus);
        if (_animator is not null)
        {
            // Animate may have switched the animator off to skip this frame.
            WakeAnimator(_animator);
            if (_Data is { NoneHitShack: 0 } && bullet.HitBehavior.IsEmpty) _animator.SetTrigger(Actor._ShakeHash);
            _animator.SetTrigger(Actor._HitEmissionHash);
            _hitTime = 0;
        }

        if (bullet.HitFX != 0)
        {
            // Half a unit back from the mob's middle, against fromDir; the effect is then moved
            // from there towards the camera.
            var point = SceneObject.Position - Vector3.UnitX.TurnedBy(hit.fromDir) * HitDistance;
            var eye = CameraController._Camera?.SceneObject.Position ?? point;
            World.CreateFX(bullet.HitFX, point - (point - eye).Direction(), Angles.Yaw(hit.fromDir));
        }

        World.CreateFX(bullet.HitFollowFX, SceneObject, autoDestory: true);
    }

    internal void PlaySkillActionCS(nint ptr)
    {
        if (_animator is null) _nextSkillActionID = ptr.ToStruct<int>();
        else PlaySkillAction(_animator, ptr.ToStruct<int>());
    }

    internal void PlaySkillFXCS(nint ptr)
    {
        if (_animator is not null) World.CreateFX(ptr.ToStruct<int>(), _animator.SceneObject, autoDestory: true);
    }

    internal void SetBuffFXsCS(nint ptr) =>
        _buffFXs.Show(ptr.ToStruct<NArray>().AsSpan<int>(), _animator?.SceneObject ?? SceneObject);

    private static void PlaySkillAction(Animator animator, int action)
    {
        // Set before the trigger, so that the transition finds the new action.
        animator.SetInt(Actor._SkillHash, action);
        animator.SetTrigger(Actor._UseSkillHash);
    }

    private void PlayDamage(float damage, int dmgType, Actor.DamageStatus damageStatus) =>
        _damageTextQueue.Play(new Actor.DamageTextQueueData(damage, dmgType, damageStatus), SceneObject, _damageTextPos);
}
