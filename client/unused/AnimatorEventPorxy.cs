namespace LanternDrift.Client;

/// <summary>Hands an animator's numbered events to code.</summary>
public sealed class AnimatorEventPorxy : Component
{
    public Action<int>? _OnEventInt;

    public void SkillEvent(int id)
    {
        Log.Info($"SkillEvent {id}");
        _OnEventInt?.Invoke(id);
    }
}
