namespace GameCenterPlugin;

/// <summary>An object pool: the bodies of one kind, oldest first. All are made beforehand, so that a tick makes none.</summary>
internal sealed class Pool<T> where T : Body, new()
{
    private readonly T[] _bodies;

    public Pool(int capacity)
    {
        _bodies = new T[capacity];
        for (var i = 0; i < capacity; i++)
            _bodies[i] = new T();
    }

    public int Count { get; private set; }

    public bool IsFull => Count == _bodies.Length;

    /// <summary>Those that went in this tick are among them until <see cref="Sweep"/>.</summary>
    public ReadOnlySpan<T> All => new(_bodies, 0, Count);

    public T this[int index] => _bodies[index];

    /// <summary>An object that still holds whatever it was before; null when all are in use.</summary>
    public T? Take() => IsFull ? null : _bodies[Count++];

    /// <summary>Frees the objects of the bodies that are gone.</summary>
    public void Sweep()
    {
        var kept = 0;
        for (var i = 0; i < Count; i++)
        {
            if (_bodies[i].IsGone)
            {
                _bodies[i].DismissView();
                continue;
            }

            if (kept != i) (_bodies[kept], _bodies[i]) = (_bodies[i], _bodies[kept]);
            kept++;
        }

        Count = kept;
    }
}
