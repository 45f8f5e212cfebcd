using System.Buffers;
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace LanternDrift.Client;

/// <summary>
/// A TCP connection that carries frames. Looking up, connecting, reading and writing happen on worker threads, which do
/// no more than queue frames and events.
/// </summary>
public sealed class SocketClient(int guiid, ISocketEventDispatch dispatch) : INetConnecter
{
    /// <summary>Followed by the reason: 0 refused, 1 timed out, 2 could not be started, 3 could not be read from.</summary>
    public const string MSG_CONNECTFAILED = "MSG_CONNECTFAILED";

    public const string MSG_CONNECTFAILED_HOST = "MSG_CONNECT_FAILED_HOST";

    private const int MAX_READ = 8192;
    private const int SendBatchSize = 8192;
    private const int ConnectSeconds = 5;
    private const int SocketTimeoutMilliseconds = 2000;

    // Whatever a worker does to the game it does under this lock, after a look at IsClosed. No listener runs under it.
    private readonly Lock _lock = new();
    private readonly CancellationTokenSource _closing = new();
    private readonly ArrayBufferWriter<byte> _unsent = new();
    private NetworkStream? _stream;
    private Task _lastWrite = Task.CompletedTask;
    private volatile bool _isConnect;
    private volatile bool _awaitsOutcome;
    private long _bytesFlushed;
    private long _bytesReceived;
    private int _localPort;

    internal Func<string, CancellationToken, Task<IPAddress[]>> LookUp { get; init; } = Dns.GetHostAddressesAsync;

    /// <summary>How far the workers have come, for those who step frames by hand and must wait for them.</summary>
    internal (bool IsConnecting, bool IsConnected, int LocalPort, long BytesFlushed, long BytesReceived) Progress
    {
        get
        {
            lock (_lock) return (_awaitsOutcome, _isConnect, _localPort, _bytesFlushed, _bytesReceived);
        }
    }

    private bool IsClosed => _closing.IsCancellationRequested;

    private string ConnectFailedLine =>
        $"<color=#00857A>Net: OnConnect：OnConnect Sockect ID:{guiid} connect Server Failed</color>";

    public int GUIID() => guiid;

    public bool IsConnect() => _isConnect;

    public void AddSocketEventListener(Protocal msgType, BaseCommonCallFun listener) =>
        dispatch.AddSocketEventListener(guiid, msgType, listener);

    public void RemoveSocketEventListener(Protocal msgType) => dispatch.RemoveSocketEventListener(guiid, msgType);

    public void ConnectServer(string host, string port)
    {
        Log.Info($"<color=#00857A>Net: Socket ID:{guiid} Connect IP:{host} Port{port}</color>");
        _awaitsOutcome = true;
        new Timer(_ => TimeOut(), ConnectSeconds).Start();
        Task.Run(() => Serve(host, port));
    }

    public void SendMsg(ushort msgId, ByteBuffer buffer)
    {
        var body = buffer.Bytes;
        if (body.Length > ushort.MaxValue)
        {
            Log.Error($"Net: message {msgId} is not sent: its {body.Length} bytes don't fit into a frame.");
            return;
        }

        var frame = Append(FrameCutter.HeaderSize + body.Length);
        BinaryPrimitives.WriteUInt16LittleEndian(frame, msgId);
        BinaryPrimitives.WriteUInt16LittleEndian(frame[2..], (ushort)body.Length);
        body.CopyTo(frame[FrameCutter.HeaderSize..]);
    }

    public void SendMsg(byte[] sendData, int length) => sendData.AsSpan(0, length).CopyTo(Append(length));

    public void Flush()
    {
        if (_unsent.WrittenCount == 0) return;
        var bytes = _unsent.WrittenSpan.ToArray();
        _unsent.ResetWrittenCount();
        if (!_isConnect)
        {
            Log.Error("<color=#00857A>Net:Socket not connect,don't send msg </color>");
            dispatch.PushSocketEvent(guiid, Protocal.OnDisconnect, "Socket not connect");
            return;
        }

        _bytesFlushed += bytes.Length;
        _lastWrite = WriteAfter(_lastWrite, bytes);
    }

    public void Close()
    {
        dispatch.ClearSocketEventLister(guiid);
        if (_isConnect) Log.Info($"<color=#00857A> Socket ID:{guiid},socket Closed </color>");
        Dispose();
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isConnect = false;
            _awaitsOutcome = false;
            _closing.Cancel();
            _stream?.Dispose();
        }
    }

    private Span<byte> Append(int length)
    {
        if (_unsent.WrittenCount + length > SendBatchSize) Flush();
        var space = _unsent.GetSpan(length)[..length];
        _unsent.Advance(length);
        return space;
    }

    private void TimeOut() =>
        FailConnect(MSG_CONNECTFAILED + 1, $"<color=#00857A>Net: ConnectServer Fun：Sockect ID:{guiid} timeout</color>");

    private async Task Serve(string host, string port)
    {
        try
        {
            var portNumber = int.Parse(port);
            if (await LookUp(host, _closing.Token) is not [var address, ..])
            {
                FailConnect(MSG_CONNECTFAILED_HOST, $"Net: {host} has no address.");
                return;
            }

            using var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
            socket.NoDelay = true;
            socket.SendTimeout = SocketTimeoutMilliseconds;
            socket.ReceiveTimeout = SocketTimeoutMilliseconds;
            if (await Connect(socket, new IPEndPoint(address, portNumber)) && Open(socket) is { } stream) await Read(stream);
        }
        catch (Exception exception)
        {
            var line = $"<color=#00857A>Net: ConnectServer Fun：Sockect ID:{guiid} Exception info:{exception}</color>";
            FailConnect(MSG_CONNECTFAILED + 2, line);
        }
    }

    private async Task<bool> Connect(Socket socket, IPEndPoint server)
    {
        try
        {
            await socket.ConnectAsync(server, _closing.Token);
            return true;
        }
        catch (SocketException)
        {
            FailConnect(MSG_CONNECTFAILED + 0, ConnectFailedLine, LogLevel.Error);
            return false;
        }
    }

    /// <summary>Also after the time-out has been reported: only closing gives a connect up.</summary>
    private NetworkStream? Open(Socket socket)
    {
        lock (_lock)
        {
            if (IsClosed) return null;
            try
            {
                _stream = new NetworkStream(socket, ownsSocket: true);
            }
            catch (IOException)
            {
                FailConnect(MSG_CONNECTFAILED + 3, ConnectFailedLine);
                return null;
            }

            _localPort = ((IPEndPoint)socket.LocalEndPoint!).Port;
            _isConnect = true;
            _awaitsOutcome = false;
            Log.Info($"<color=#4A4AFF>Net: Socket ID：{guiid} connectd</color>");
            dispatch.PushSocketEvent(guiid, Protocal.OnConnect, $"Socket ID：{guiid} connectd");
            return _stream;
        }
    }

    private async Task Read(NetworkStream stream)
    {
        var bytes = new byte[MAX_READ];
        var cutter = new FrameCutter((msgId, body) => NetManager.RevSockectEven(msgId, body, guiid));
        try
        {
            for (var count = 1; count > 0;)
            {
                count = await stream.ReadAsync(bytes, _closing.Token);
                lock (_lock)
                {
                    if (IsClosed) return;
                    Log.Info($"<color=#00857A>OnRead bytesRead {count}</color>");
                    cutter.OnReceive(bytes.AsSpan(0, count));
                    _bytesReceived += count;
                }
            }

            Log.Info("<color=#00857A>Offline bytesRead < 1 =0</color>");
            Lose("bytesRead < 1");
        }
        catch (Exception exception)
        {
            Lose(exception.Message);
        }
    }

    private async Task WriteAfter(Task earlierWrite, byte[] bytes)
    {
        try
        {
            await earlierWrite.ConfigureAwait(false);
            await _stream!.WriteAsync(bytes, _closing.Token).ConfigureAwait(false);
        }
        catch (Exception exception)
        {
            Lose(exception.Message);
        }
    }

    /// <summary>Only the first outcome of an attempt is reported.</summary>
    private void FailConnect(string reason, string line, LogLevel level = LogLevel.Info)
    {
        lock (_lock)
        {
            if (!_awaitsOutcome) return;
            _awaitsOutcome = false;
            Log.Write(level, line);
            dispatch.PushSocketEvent(guiid, Protocal.OnConnectFailed, reason);
        }
    }

    private void Lose(string reason)
    {
        lock (_lock)
        {
            if (!_isConnect) return;
            _isConnect = false;

            // Pushed from here, the loss could overtake a reply that was queued after this frame's delivery.
            GameLoop.Post(() => dispatch.PushSocketEvent(guiid, Protocal.OnDisconnect, reason));
        }
    }
}
