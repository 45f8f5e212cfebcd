/*
 * Talks to a LocalServer over a blocking TCP socket, building and parsing frames without the
 * server's own FrameReader. Ask sends a request, reads until it has caught up with the server's
 * count of bytes sent, and splits the result into pushes and a final reply. That works because
 * ReadBytes counts what it takes and Traffic first waits for the server to finish answering.
 */
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using LanternDrift.Server;
using static Msg.eErrCode;

namespace LanternDrift.Tests;

/// <summary>The least of a client: a socket, with framing of its own.</summary>
internal sealed class WireClient : IDisposable
{
    /// <summary>
    /// Bounds each blocking read or write, so a silent server fails the test instead of hanging it.
    /// </summary>
    private const int PatienceMilliseconds = 30_000;

    private readonly LocalServer _server;
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly NetworkStream _stream;
    /// <summary>
    /// Must grow with each byte taken, or ReadAll would stop early or wait for bytes that never
    /// come. ReadToEnd leaves it alone, as nothing can follow.
    /// </summary>
    private long _bytesRead;

    public WireClient(LocalServer server)
    {
        _server = server;
        _socket.NoDelay = true;
        _socket.ReceiveTimeout = PatienceMilliseconds;
        _socket.SendTimeout = PatienceMilliseconds;
        _socket.Connect(IPAddress.Parse(LocalServer.Host), server.Port);
        _stream = new NetworkStream(_socket, ownsSocket: true);
        // The local port, assigned on connecting, is the key by which the server finds this
        // connection's traffic.
        Port = ((IPEndPoint)_socket.LocalEndPoint!).Port;
    }

    public int Port { get; }

    /// <summary>What came before the reply of the last <see cref="Ask"/>.</summary>
    public List<IMessage> Pushes { get; private set; } = [];

    public Traffic Traffic
    {
        get
        {
            // Without this wait the counters could be read while a reply is still on its way.
            _server.WaitUntilAnswered();
            return _server.TrafficOf(Port)!.Value;
        }
    }

    /// <summary>
    /// The header is the id, then the body length, each as two bytes with the low one first. Id 202
    /// with 300 bytes of body gives 202, 0, 44, 1. The body can have at most 65,535 bytes.
    /// </summary>
    public static byte[] Framed(int id, byte[] body) =>
        [(byte)id, (byte)(id >> 8), (byte)body.Length, (byte)(body.Length >> 8), .. body];

    public static byte[] Framed(IMessage message) => Framed((int)MessageIds.IdOf(message), message.ToByteArray());

    /// <summary>
    /// A reply with neither field, or with one of another type, counts as a success.
    /// </summary>
    public static eErrCode CodeOf(IMessage reply) =>
        (reply.Descriptor.FindFieldByName("err_code") ?? reply.Descriptor.FindFieldByName("result"))?.Accessor.GetValue(reply)
            is eErrCode code ? code : eErrCode_Success;

    public void Send(IMessage request) => Send(Framed(request));

    public void Send(ReadOnlySpan<byte> bytes) => _stream.Write(bytes);

    /// <summary>The reply must be a success, and the last that comes.</summary>
    public TReply Ask<TReply>(IMessage request) where TReply : IMessage
    {
        Send(request);
        var answer = ReadAll();
        // The type must match exactly, and an empty answer already fails at the index.
        var reply = Assert.IsType<TReply>(answer[^1]);
        Assert.Equal(eErrCode_Success, CodeOf(reply));
        Assert.All(answer, message => Assert.True(message.IsInitialized(), $"a required field is missing in {message}"));
        Pushes = answer[..^1];
        return reply;
    }

    /// <summary>
    /// Fails on none and on more than one.
    /// </summary>
    public T Pushed<T>() => Assert.Single(Pushes.OfType<T>());

    /// <summary>The value of an attribute in the pushes before the last reply.</summary>
    public long PushedAttribute(int id) => Pushed<PlayerInfoUpdate_SC>().Attrs.Single(attr => attr.AttrId == id).AttrValue;

    public IMessage Read()
    {
        var header = ReadBytes(4);
        return MessageIds.ParserOf((eMsgID)(header[0] | header[1] << 8))!.ParseFrom(ReadBytes(header[2] | header[3] << 8));
    }

    /// <summary>All that the server has to say for now.</summary>
    public List<IMessage> ReadAll()
    {
        List<IMessage> messages = [];
        // Traffic is asked anew for each message, so whatever was sent meanwhile is read as well.
        while (_bytesRead < Traffic.BytesSent)
            messages.Add(Read());

        return messages;
    }

    /// <summary>Returns only if the server closes the connection.</summary>
    public byte[] ReadToEnd()
    {
        using var rest = new MemoryStream();
        _stream.CopyTo(rest);
        return rest.ToArray();
    }

    public void Skip(int byteCount) => ReadBytes(byteCount);

    /// <summary>
    /// The stream owns the socket, so this closes both.
    /// </summary>
    public void Dispose() => _stream.Dispose();

    private byte[] ReadBytes(int count)
    {
        var bytes = new byte[count];
        _stream.ReadExactly(bytes);
        _bytesRead += count;
        return bytes;
    }
}
