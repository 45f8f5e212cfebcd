namespace LanternDrift.Engine;

/// <summary>Hands the pointer events of its object, a widget or a thing in the world, to callbacks that code adds.</summary>
public sealed class PointerRelay : Component, IPointerHandler
{
    // Replaced, never changed, so that a callback may add others.
    private (PointerEvent Kinds, Action<Pointer> Callback)[] _entries = [];

    /// <summary>The events that somebody listens to. All others climb on to the parents.</summary>
    public PointerEvent Handles { get; private set; }

    /// <summary>Callbacks run in the order in which they were added.</summary>
    public void Add(PointerEvent kinds, Action<Pointer> callback)
    {
        _entries = [.. _entries, (kinds, callback)];
        Handles = Handles | kinds;
    }

    public void ClearListeners(PointerEvent kinds)
    {
        _entries = [.. _entries.Select(entry => (entry.Kinds & ~kinds, entry.Callback))];
        Handles = Handles & ~kinds;
    }

    public void OnPointer(PointerEvent kind, Pointer pointer)
    {
        foreach (var (kinds, callback) in _entries)
        {
            if ((kinds & kind) != 0) callback(pointer);
        }
    }
}
