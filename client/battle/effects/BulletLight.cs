using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Tints the effect on its object by the element of the bullet that it shows.</summary>
[Needs(typeof(EffectView))]
public sealed class BulletLight : Component
{
    /// <summary>By damage type, from 0.</summary>
    [Bound] public Color[] Lights { get; set; } = [];

    protected override void OnStart()
    {
        if (SceneObject.GetInParents<Bullet>()?.Row is { DMType: >= 0 and var type } && type < Lights.Length)
            SceneObject.Get<EffectView>()!.Color = Lights[type];
    }
}
