using static LanternDrift.Client.Actor;

namespace LanternDrift.Client;

/// <summary>Spreads a unit's numbers over the frames, one in each, so that they don't cover each other.</summary>
internal sealed class DamageTextQueue
{
    private readonly Queue<DamageTextQueueData> _waiting = [];

    /// <summary>False for a hit that is too slight for a number.</summary>
    public bool Play(DamageTextQueueData hit, SceneObject unit, Vector3 offset)
    {
        if (MathF.Abs(hit.damage) < 1 && hit.damageStatus != Actor.DamageStatus.eBlock) return false;

        if (_waiting.Count > 0)
        {
            _waiting.Enqueue(hit);
        }
        else
        {
            _waiting.Enqueue(default);
            Show(hit, unit, offset);
        }

        return true;
    }

    public void ShowNext(SceneObject unit, Vector3 offset)
    {
        if (_waiting.TryDequeue(out var hit) && HasText(hit)) Show(hit, unit, offset);
    }

    /// <summary>For a unit that goes: its parent shows what is left at the unit's last place, one a frame.</summary>
    public void HandOver(SceneObject parent, Vector3 position)
    {
        var frames = 0;
        while (_waiting.TryDequeue(out var next))
        {
            var hit = next;
            if (HasText(hit)) DelayAction.Add(parent, ++frames, () => Show(hit, parent, parent.ToLocal(position)));
        }
    }

    private static bool HasText(DamageTextQueueData hit) => hit.damage != 0 || hit.damageStatus == Actor.DamageStatus.eBlock;

    private static void Show(DamageTextQueueData hit, SceneObject parent, Vector3 offset) =>
        World.CreateDamageTextFX(parent, offset, hit.damage, hit.type, hit.damageStatus);
}
