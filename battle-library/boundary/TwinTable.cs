namespace GameCenterPlugin;

/// <summary>
/// The live twins. A handle is a slot in its low half and a serial number in its high half, so the handle of a destroyed
/// twin never reaches the one that took its slot.
/// </summary>
internal sealed class TwinTable
{
    // Counts on from run to run.
    private static long _serial;

    private readonly List<(nint Handle, Twin? Twin)> _slots = [];
    private readonly Stack<int> _free = [];

    public nint Add(Twin twin)
    {
        if (!_free.TryPop(out var slot))
        {
            slot = _slots.Count;
            _slots.Add(default);
        }

        var handle = (nint)(++_serial << 32 | (uint)slot);
        _slots[slot] = (handle, twin);
        return handle;
    }

    public Twin? Find(nint handle)
    {
        var slot = SlotOf(handle);
        if (slot >= _slots.Count) return null;

        var entry = _slots[(int)slot];
        return entry.Handle == handle ? entry.Twin : null;
    }

    public Twin? Remove(nint handle)
    {
        if (Find(handle) is not { } twin) return null;

        var slot = (int)SlotOf(handle);
        _slots[slot] = default;
        _free.Push(slot);
        twin.IsDestroyed = true;
        return twin;
    }

    private static uint SlotOf(nint handle) => (uint)handle;
}
