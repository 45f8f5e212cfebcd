using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;

namespace LanternDrift.Tests;

/// <summary>A run with the network manager and no state managers. The test itself plays the server, on a bare socket.</summary>
public sealed class NetRun : TestRun
{
    private const int PatienceMilliseconds = 30_000;

    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    public NetRun() : base(typeof(NetManager).Assembly)
    {
        NativeManager.Initial(typeof(ProtoMsgManager), typeof(TimerManager), typeof(NetManager));
        _listener.Start();
        Step();
    }

    public string Port => $"{((IPEndPoint)_listener.LocalEndpoint).Port}";

    /// <summary>What the listeners of <see cref="Listen"/> have heard.</summary>
    public List<(Protocal Code, string Text)> Events { get; } = [];

    public static byte[] Frame(int id, byte[] body)
    {
        byte[] frame = [0, 0, 0, 0, .. body];
        BinaryPrimitives.WriteUInt16LittleEndian(frame, (ushort)id);
        BinaryPrimitives.WriteUInt16LittleEndian(frame.AsSpan(2), (ushort)body.Length);
        return frame;
    }

    /// <summary>Waits in real time, without a frame.</summary>
    public static void WaitForWorkers(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, PatienceMilliseconds));

    public static byte[] Receive(Socket peer, int count)
    {
        using var stream = new NetworkStream(peer) { ReadTimeout = PatienceMilliseconds };
        var bytes = new byte[count];
        stream.ReadExactly(bytes);
        return bytes;
    }

    public void Deliver(IMessage message) => Deliver(MessageIds.IdOf(message), message.ToByteArray());

    public void Deliver(eMsgID id, byte[] body)
    {
        NetManager.RevSockectEven((int)id, new ByteBuffer(body));
        Step();
    }

    /// <summary>Makes the connector the current one, and notes its events.</summary>
    public SocketClient Listen(SocketClient connecter)
    {
        NetManager.Instance.SetCurrentConnect(connecter);
        foreach (var code in Enum.GetValues<Protocal>())
            connecter.AddSocketEventListener(code, new Listener(text => Events.Add((code, text))));

        return connecter;
    }

    /// <summary>Connects the client, and gives the server's end.</summary>
    public Socket Connect()
    {
        var connecter = Listen(NetManager.Instance.GenerateNetConnecter());
        connecter.ConnectServer("127.0.0.1", Port);
        var peer = Accept();
        WaitForWorkers(() => connecter.Progress.IsConnected);
        Step();
        return peer;
    }

    public Socket Accept()
    {
        WaitForWorkers(_listener.Pending);
        var peer = _listener.AcceptSocket();
        peer.ReceiveTimeout = PatienceMilliseconds;
        return peer;
    }

    public void StopListening() => _listener.Stop();

    /// <summary>Makes frames in which no game time passes, until the workers have brought the condition about.</summary>
    public void Pump(Func<bool> condition) => WaitForWorkers(() =>
    {
        Step(seconds: 0);
        return condition();
    });

    public override void Dispose()
    {
        _listener.Dispose();
        base.Dispose();
    }

    public sealed class Listener(Action<string> heard) : BaseCommonCallFun
    {
        public override void Invoke(object? value) => heard((string)value!);
    }
}
