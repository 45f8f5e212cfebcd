using Google.Protobuf;

namespace LanternDrift.Server;

/// <summary>What a bad network or a bad server does to a client, on demand. Stands between the sockets and the game.</summary>
/// <remarks>A fault that names a message strikes once, at the next message of that id. Name it twice to strike twice.</remarks>
public sealed class ServerFaults
{
    private readonly Listener _listener;
    private readonly List<(eMsgID Id, Action<Connection, Frame> Strike)> _planned = [];
    private readonly List<(Connection Connection, Frame Frame)> _held = [];
    private bool _stalled;

    internal ServerFaults(Listener listener) => _listener = listener;

    /// <summary>Every request with its body, as it arrives and before any fault. Raised on the server's threads.</summary>
    public event Action<eMsgID, byte[]>? RequestArrived;

    /// <summary>The account and survey service answers with status 503.</summary>
    public bool AccountServiceDown { get; set; }

    /// <summary>Every byte leaves in a packet of its own. Otherwise all that is ready leaves joined in one.</summary>
    public bool ByteByByte
    {
        get => _listener.BytesPerWrite == 1;
        set => _listener.Exclusively(() => { _listener.BytesPerWrite = value ? 1 : int.MaxValue; });
    }

    /// <summary>How many of the faults that name a message have not struck yet.</summary>
    public int Pending => _listener.Exclusively(() => _planned.Count);

    /// <summary>Closes in place of this message. A request is then not carried out; a reply's request already is.</summary>
    public void CutAt(eMsgID id) => Plan(id, (connection, _) => connection.Close());

    /// <summary>Closes right behind this reply or push.</summary>
    public void CutAfter(eMsgID id) => PlanForAnswer(id, (connection, frame) =>
    {
        connection.Write(frame);
        connection.Close();
    });

    /// <summary>Closes after the first half of this reply's or push's frame.</summary>
    public void CutInside(eMsgID id) => PlanForAnswer(id, (connection, frame) =>
    {
        var bytes = frame.ToBytes();
        connection.Write(bytes.AsSpan(0, bytes.Length / 2));
        connection.Close();
    });

    public void CutNow() => ToAll(connection => connection.Close());

    /// <summary>Loses this message. A request is then not carried out; a reply's request already is.</summary>
    public void Drop(eMsgID id) => Plan(id, (_, _) => { });

    /// <summary>Answers this request with the code, and changes nothing.</summary>
    public void Refuse(eMsgID request, eErrCode code) => Plan(request, (connection, frame) =>
    {
        if (Refusal.ReplyTo(frame, code) is { } reply) Send(connection, reply);
    });

    /// <summary>Sends this message in place of the next reply or push of its kind.</summary>
    public void Replace(IMessage answer) =>
        PlanForAnswer(MessageIds.IdOf(answer), (connection, _) => Pass(connection, Frame.Of(answer)));

    /// <summary>Holds this reply or push back until <see cref="Resume"/>. Later ones overtake it.</summary>
    public void Delay(eMsgID id) => PlanForAnswer(id, (connection, frame) => _held.Add((connection, frame)));

    /// <summary>Holds back this reply or push and everything behind it until <see cref="Resume"/>.</summary>
    public void StallAt(eMsgID id) => PlanForAnswer(id, (connection, frame) =>
    {
        _stalled = true;
        Pass(connection, frame);
    });

    public void Stall() => _listener.Exclusively(() => { _stalled = true; });

    /// <summary>Sends all that was held back, joined in one packet.</summary>
    public void Resume() => _listener.Exclusively(() =>
    {
        _stalled = false;
        _held.ForEach(held => held.Connection.Write(held.Frame));
        _held.Clear();
    });

    /// <summary>Sends a message that the game's rules know nothing of to every client.</summary>
    public void Push(IMessage message) => ToAll(connection => Pass(connection, Frame.Of(message)));

    public void PushBytes(byte[] bytes) => ToAll(connection => connection.Write(bytes));

    /// <summary>True when a fault took the request.</summary>
    internal bool Intercept(Connection connection, Frame request)
    {
        RequestArrived?.Invoke(request.Id, request.Body);
        return Strike(connection, request);
    }

    internal void Send(Connection connection, Frame frame)
    {
        if (!connection.IsClosing && !Strike(connection, frame)) Pass(connection, frame);
    }

    private bool Strike(Connection connection, Frame frame)
    {
        var index = _planned.FindIndex(fault => fault.Id == frame.Id);
        if (index < 0) return false;

        var strike = _planned[index].Strike;
        _planned.RemoveAt(index);
        strike(connection, frame);
        return true;
    }

    private void Pass(Connection connection, Frame frame)
    {
        if (_stalled) _held.Add((connection, frame));
        else connection.Write(frame);
    }

    private void Plan(eMsgID id, Action<Connection, Frame> strike) => _listener.Exclusively(() => _planned.Add((id, strike)));

    private void PlanForAnswer(eMsgID id, Action<Connection, Frame> strike)
    {
        if (id.ToString().EndsWith("_CS", StringComparison.Ordinal))
            throw new ArgumentException($"{id} is a request: this fault needs a reply or a push", nameof(id));
        Plan(id, strike);
    }

    private void ToAll(Action<Connection> action) => _listener.Exclusively(() =>
    {
        foreach (var connection in _listener.Connections)
            action(connection);
    });
}
