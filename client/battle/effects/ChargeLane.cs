using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Makes the lane of a charge as long as the charging creature will reach.</summary>
[Needs(typeof(EffectView))]
public sealed class ChargeLane : Component
{
    /// <summary>How far the effect reaches at scale 1.</summary>
    [Bound] public float Reach { get; set; } = 1;

    protected override void OnStart()
    {
        if (SceneObject.GetInParents<Mob>() is not { } mob) return;

        var reach = ChargeRules.ReachOf(mob.Value(UnitAttribute.MoveSpeed), mob.Value(UnitAttribute.Radius));
        var scaleOfModel = SceneObject.Parent?.WorldMatrix.M22 ?? 1;
        SceneObject.LocalScale = new Vector3(reach / Reach / scaleOfModel);
    }
}
