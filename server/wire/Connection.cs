using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace LanternDrift.Server;

/// <summary>One client's socket. Nothing here blocks.</summary>
internal sealed class Connection
{
    private const int MaxUnsent = 1 << 20;
    private const int MaxUnanswered = 256;

    private readonly FrameReader _reader = new();
    private readonly TimeProvider _clock;
    private readonly List<byte> _unsent = [];
    private readonly Queue<long> _unsentFrameEnds = [];
    private long _bytesReceived;
    private long _bytesSent;
    private long _framesSent;
    private bool _shutDown;
    private long _lastHeard;
    private int _unanswered;

    public Connection(Socket socket, TimeProvider clock)
    {
        _clock = clock;
        _lastHeard = clock.GetTimestamp();
        Socket = socket;
        socket.Blocking = false;
        socket.NoDelay = true;
        ClientPort = ((IPEndPoint)socket.RemoteEndPoint!).Port;
    }

    public Socket Socket { get; }
    public int ClientPort { get; }
    public bool IsClosing { get; private set; }
    public bool IsLoggedIn { get; set; }

    /// <summary>Nobody that the server has to keep: not logged in, or told to hang up.</summary>
    public bool IsStranger => IsClosing || !IsLoggedIn;

    /// <summary>
    /// How long ago the last whole frame came, or its answer was ready; before that, how long the connection has been there.
    /// </summary>
    public TimeSpan Silence => _unanswered > 0 ? TimeSpan.Zero : _clock.GetElapsedTime(_lastHeard);

    public Traffic Traffic => new(_bytesReceived, _bytesSent, _framesSent, _shutDown);

    /// <summary>A client that asks without reading, or faster than it can be answered, has to wait.</summary>
    public bool WantsToRead => _unsent.Count < MaxUnsent && _unanswered < MaxUnanswered;

    public bool WantsToWrite => _unsent.Count > 0;

    /// <summary>Hands every whole frame that has arrived to the receiver. False when the client is gone.</summary>
    public bool Read(Action<Connection, Frame> receive)
    {
        var count = Socket.Receive(_reader.FreeSpace(), SocketFlags.None, out var error);
        if (error == SocketError.WouldBlock) return true;
        if (count == 0) return false;

        _bytesReceived += count;
        _reader.Advance(count);
        while (_reader.Take() is { } frame)
        {
            if (IsClosing) continue;
            _lastHeard = _clock.GetTimestamp();
            receive(this, frame);
        }

        return true;
    }

    /// <summary>For a request whose answer can take its time.</summary>
    public void BeginAnswer() => _unanswered++;

    public void EndAnswer()
    {
        _unanswered--;
        _lastHeard = _clock.GetTimestamp();
    }

    public void Write(Frame frame)
    {
        if (IsClosing) return;
        Write(frame.ToBytes());
        _unsentFrameEnds.Enqueue(_bytesSent + _unsent.Count);
    }

    public void Write(ReadOnlySpan<byte> bytes)
    {
        if (!IsClosing) _unsent.AddRange(bytes);
    }

    /// <summary>Ends the stream behind what is written. The socket stays until the client hangs up: a reset loses data.</summary>
    public void Close()
    {
        if (IsClosing) return;
        IsClosing = true;
        _lastHeard = _clock.GetTimestamp();
    }

    public void Flush(int bytesPerWrite)
    {
        var unsent = CollectionsMarshal.AsSpan(_unsent);
        var error = SocketError.Success;
        var sent = 0;
        while (sent < unsent.Length && error == SocketError.Success)
            sent += Socket.Send(unsent.Slice(sent, Math.Min(bytesPerWrite, unsent.Length - sent)), SocketFlags.None, out error);

        _bytesSent += sent;
        _unsent.RemoveRange(0, sent);
        for (; _unsentFrameEnds.TryPeek(out var end) && end <= _bytesSent; _framesSent++)
            _unsentFrameEnds.Dequeue();

        if (error is not (SocketError.Success or SocketError.WouldBlock))
        {
            _unsent.Clear();
            Close();
        }

        if (IsClosing && !WantsToWrite && !_shutDown) ShutDown();
    }

    private void ShutDown()
    {
        _shutDown = true;
        try
        {
            Socket.Shutdown(SocketShutdown.Send);
        }
        catch (SocketException)
        {
            // The client was faster. The next read finds it gone.
        }
    }
}
