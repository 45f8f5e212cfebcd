namespace LanternDrift.Client;

/// <summary>The effects that a unit's buffs show, each id once.</summary>
internal sealed class BuffEffects
{
    /// <summary>A list, since every creature of a crowd has one, and few ever fill it.</summary>
    private readonly List<Actor.BuffFX> _shown = [];

    /// <summary>Makes these the only ones. Those that are there already go on undisturbed.</summary>
    public void Show(ReadOnlySpan<int> ids, SceneObject parent)
    {
        EndAll();
        foreach (var id in ids)
        {
            if (Find(id) is { } known) known.end = false;
            else Begin(id, parent);
        }

        for (var i = _shown.Count - 1; i >= 0; i--)
        {
            if (!_shown[i].end) continue;
            _shown[i].obj?.Destroy();
            _shown.RemoveAt(i);
        }
    }

    /// <summary>One that is still loading then destroys itself when it arrives.</summary>
    public void EndAll()
    {
        foreach (var buff in _shown)
            buff.end = true;
    }

    private Actor.BuffFX? Find(int id)
    {
        foreach (var buff in _shown)
        {
            if (buff.id == id) return buff;
        }

        return null;
    }

    private void Begin(int id, SceneObject parent)
    {
        var buff = new Actor.BuffFX { id = id };
        _shown.Add(buff);
        World.CreateFX(id, parent, autoDestory: false, effect =>
        {
            if (buff.end) effect.Destroy();
            else buff.obj = effect;
        });
    }
}
