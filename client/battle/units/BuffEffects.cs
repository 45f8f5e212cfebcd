namespace LanternDrift.Client;

/// <summary>The effects that a unit's buffs show, by effect id.</summary>
internal sealed class BuffEffects
{
    private readonly Dictionary<int, Actor.BuffFX> _shown = [];

    /// <summary>Makes these the only ones. Those that are there already go on undisturbed.</summary>
    public void Show(ReadOnlySpan<int> ids, SceneObject parent)
    {
        EndAll();
        foreach (var id in ids)
        {
            if (_shown.TryGetValue(id, out var known)) known.end = false;
            else Begin(id, parent);
        }

        foreach (var buff in _shown.Values)
        {
            if (!buff.end) continue;
            buff.obj?.Destroy();
            _shown.Remove(buff.id);
        }
    }

    /// <summary>One that is still loading then destroys itself when it arrives.</summary>
    public void EndAll()
    {
        foreach (var buff in _shown.Values)
            buff.end = true;
    }

    private void Begin(int id, SceneObject parent)
    {
        var buff = new Actor.BuffFX { id = id };
        _shown[id] = buff;
        World.CreateFX(id, parent, autoDestory: false, effect =>
        {
            if (buff.end) effect.Destroy();
            else buff.obj = effect;
        });
    }
}
