using Google.Protobuf;

namespace LanternDrift.Client;

/// <summary>
/// The door to the game server. Once a frame it delivers what has arrived, writes what was sent, and then tells the
/// listeners what became of the connection.
/// </summary>
[MonoSingleton]
public sealed partial class NetManager : Component
{
    private static readonly Lock _lock = new();
    private static List<Received> _received = [];

    private readonly Dictionary<int, ProtoReceiveDelegate> _recvMap = [];
    private readonly SocketEventDispatch _eventDispatch = new();
    private List<Received> _delivering = [];
    private ProtoReceiveDelegate? _protoRecv;
    private INetConnecter? _connecter;
    private int _sender;

    public delegate void ProtoReceiveDelegate(int id, ByteBuffer buf);

    /// <summary>There from the start-up on.</summary>
    public static NetManager Instance { get; private set; } = null!;

    /// <summary>False for a message that was still queued when its connection was closed. Ask during its delivery.</summary>
    public bool IsFromCurrentConnection => _sender == _connecter?.GUIID();

    /// <summary>Queues a received message for the next frame. Any thread may call this.</summary>
    public static void RevSockectEven(int msgId, ByteBuffer data, int socketId = 0)
    {
        lock (_lock) _received.Add(new Received(msgId, data, socketId));
    }

    /// <summary>A new connector, which isn't the current one yet.</summary>
    public SocketClient GenerateNetConnecter() =>
        (SocketClient)NetConnecterFactory.GenerateNetConnecter(NetConnecterType.Tcp, _eventDispatch)!;

    /// <summary>Closes the connector that was current before: nobody could reach it any more.</summary>
    public void SetCurrentConnect(INetConnecter connecter)
    {
        if (connecter != _connecter) DisConnect();
        _connecter = connecter;
    }

    public SocketClient? GetCurrentConnecter() => _connecter as SocketClient;

    /// <summary>Closes the connection and stops the ping. No lost event follows; queued messages are still delivered.</summary>
    public void DisConnect()
    {
        _connecter?.Close();
        _connecter?.Dispose();
        _connecter = null;
        PingStop();
    }

    public void SendMsg<T>(eMsgID msgId, T msg) where T : IMessage =>
        SendMessage((ushort)msgId, new ByteBuffer(msg.ToByteArray()));

    /// <summary>The message leaves with the next update that finds the connection up. The buffer is closed.</summary>
    public void SendMessage(ushort msgId, ByteBuffer buffer)
    {
        if (_connecter is not null) _connecter.SendMsg(msgId, buffer);
        else Log.Info($"<color=#00857A>Net: Socket not connected! don't send msg! this Bug? {msgId} </color>");
        buffer.Close();
    }

    /// <summary>Replaces <see cref="RecvProto"/> as the receiver of every message.</summary>
    public void SetRecvDelegate(ProtoReceiveDelegate receiver) => _protoRecv = receiver;

    /// <summary>Sets the one receiver that gets the messages of this id before everybody else.</summary>
    public void RegisterProtoRecv(int msgId, ProtoReceiveDelegate receiver) => _recvMap[msgId] = receiver;

    /// <summary>Delivers one message: to its own receiver, to the marked handlers, and last to the battle library.</summary>
    public void RecvProto(int msgId, ByteBuffer buf)
    {
        CallGuarded(_recvMap.GetValueOrDefault(msgId), msgId, buf);
        ProtoEventManager.OnDoEvent((eMsgID)msgId, buf);
        ProtoMsgManager.MsgRecvFunction((eMsgID)msgId, buf);
    }

    protected override void OnCreate()
    {
        Instance = this;
        SetRecvDelegate(RecvProto);
    }

    protected override void OnUpdate()
    {
        DeliverReceived();
        if (_connecter?.IsConnect() == true) _connecter.Flush();
        _eventDispatch.Dispatch();
    }

    protected override void OnDestroy() => DisConnect();

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        Instance = null!;
        lock (_lock) _received.Clear();
    }

    private static void CallGuarded(ProtoReceiveDelegate? receiver, int msgId, ByteBuffer buf)
    {
        try
        {
            receiver?.Invoke(msgId, buf);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"message {msgId}");
        }
    }

    private void DeliverReceived()
    {
        // No handler may run under the lock: one that closes the connection would wait for the reader, who waits here.
        lock (_lock) (_received, _delivering) = (_delivering, _received);
        if (_delivering.Count == 0) return;

        foreach (var (msgId, body, socketId) in _delivering)
        {
            _sender = socketId;
            CallGuarded(_protoRecv, msgId, body);
        }

        _delivering.Clear();
        ResetLastPingTime();
    }

    private readonly record struct Received(int MsgId, ByteBuffer Body, int SocketId);
}
