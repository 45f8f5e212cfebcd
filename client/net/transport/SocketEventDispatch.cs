namespace LanternDrift.Client;

/// <summary>Carries connection events to the main thread, where each socket has at most one listener for each code.</summary>
public interface ISocketEventDispatch
{
    void AddSocketEventListener(int socketId, Protocal msgType, BaseCommonCallFun listener);

    void RemoveSocketEventListener(int socketId, Protocal msgType);

    void ClearSocketEventLister(int socketId);

    /// <summary>For any thread. Dropped while an event of the same socket and code waits or is in the running pass.</summary>
    void PushSocketEvent(int socketId, Protocal msgType, string msg);

    /// <summary>Delivers the waiting events. Those pushed meanwhile wait for the next pass.</summary>
    void Dispatch();

    void Clear();
}

public sealed class SocketEventDispatch : ISocketEventDispatch
{
    private readonly Lock _lock = new();
    private readonly Dictionary<(int SocketId, Protocal MsgType), BaseCommonCallFun> _listeners = [];

    // The events of a running pass stay at the front until it ends, so that a push still finds its twin.
    private readonly List<SocketEvent> _events = [];

    public void AddSocketEventListener(int socketId, Protocal msgType, BaseCommonCallFun listener) =>
        _listeners[(socketId, msgType)] = listener;

    public void RemoveSocketEventListener(int socketId, Protocal msgType) => _listeners.Remove((socketId, msgType));

    public void ClearSocketEventLister(int socketId)
    {
        foreach (var key in _listeners.Keys)
        {
            if (key.SocketId == socketId) _listeners.Remove(key);
        }
    }

    public void Clear() => _listeners.Clear();

    public void PushSocketEvent(int socketId, Protocal msgType, string msg)
    {
        lock (_lock)
        {
            if (_events.Exists(waiting => waiting.SockectID == socketId && waiting.MsgType == msgType)) return;
            _events.Add(new SocketEvent(socketId, msgType, msg));
        }
    }

    public void Dispatch()
    {
        SocketEvent[] pass;
        lock (_lock) pass = _events.ToArray();
        if (pass.Length == 0) return;

        foreach (var socketEvent in pass)
            Deliver(socketEvent);

        lock (_lock) _events.RemoveRange(0, pass.Length);
    }

    private void Deliver(SocketEvent socketEvent)
    {
        var socketId = socketEvent.SockectID;
        var code = (int)socketEvent.MsgType;
        if (!_listeners.TryGetValue((socketId, socketEvent.MsgType), out var listener))
        {
            Log.Warn($"<color=#00857A> Socket Dispatch No EventListener Msg Sockect ID:{socketId} MsgType{code}</color>");
            return;
        }

        try
        {
            Log.Info($"<color=#00857A> Socket Event Dispatch Sockect ID:{socketId} MsgType:{code}</color>");
            listener.Invoke(socketEvent.Msg);
            Log.Info($"<color=#00857A> Complete Socket Event Dispatch Sockect ID:{socketId} MsgType:{code} </color>");
        }
        catch (Exception exception)
        {
            Log.Error($"SocketEventDispatch Dispatch Exception Info:{exception}");
        }
    }
}
