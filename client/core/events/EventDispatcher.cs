namespace LanternDrift.Client;

public delegate void EventCallback(EventParamBase para);

/// <summary>Listeners by key. A fire calls those that were there when it began; what one throws reaches the caller.</summary>
public class EventDispatcher<Key> where Key : notnull
{
    private readonly Dictionary<Key, EventCallback?> _listener = [];

    public void AddListener(Key key, EventCallback? callback) => _listener[key] = _listener.GetValueOrDefault(key) + callback;

    public void RemoveListener(Key key, EventCallback? callback)
    {
        if (_listener.GetValueOrDefault(key) - callback is { } rest) _listener[key] = rest;
        else _listener.Remove(key);
    }

    public void RemoveListener(Key key) => _listener.Remove(key);

    public void Fire(Key key, EventParamBase para) => _listener.GetValueOrDefault(key)?.Invoke(para);
}
