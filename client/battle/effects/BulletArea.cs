using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>
/// Makes what is drawn what hits: gives the effect on its object the radius, opening and life of the bullet that it shows.
/// One template so serves all levels of a weapon, and a change in the table shows by itself.
/// </summary>
[Needs(typeof(EffectView))]
public sealed class BulletArea : Component
{
    /// <summary>How far the effect reaches at scale 1.</summary>
    [Bound] public float Reach { get; set; } = 1;

    /// <summary>The effect takes as long as the bullet lives: a warning is full when the blow comes.</summary>
    [Bound] public bool Timed { get; set; }

    protected override void OnStart()
    {
        if (SceneObject.GetInParents<Bullet>()?.Row is not { Radius: > 0 } row) return;

        var effect = SceneObject.Get<EffectView>()!;
        SceneObject.LocalScale = new Vector3(row.Radius / Reach);
        effect.Opening = row.FanAngle;
        if (Timed) effect.Seconds = BulletRules.LifeOf(row);
    }
}
