using System.Net;
using System.Net.Sockets;

namespace LanternDrift.Server;

/// <summary>The thread that serves all connections. It never waits for anything else, and its lock guards them.</summary>
internal sealed class Listener : IDisposable
{
    private const int MaxConnections = 64;

    /// <summary>So soon at the latest it hears again who had to wait, and looks for strangers who say nothing.</summary>
    private static readonly TimeSpan _longestRound = TimeSpan.FromMilliseconds(200);

    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(60);

    // Long enough for the player's own game on the slowest machine, which logs in as soon as it is connected.
    private static readonly TimeSpan _patienceWithStrangers = TimeSpan.FromSeconds(30);

    private readonly object _lock = new();
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly List<Connection> _connections = [];
    private readonly ServerLog _log;
    private readonly TimeProvider _clock;
    private Action<Connection> _forget = _ => { };
    private Thread? _thread;
    private volatile bool _stopping;

    public Listener(int port, ServerLog log, TimeProvider clock)
    {
        _log = log;
        _clock = clock;
        _socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
        _socket.Listen();
        _socket.Blocking = false;
        Port = ((IPEndPoint)_socket.LocalEndPoint!).Port;
    }

    public int Port { get; }
    public IReadOnlyList<Connection> Connections => _connections;
    public int BytesPerWrite { get; set; } = int.MaxValue;

    public void Start(Action<Connection, Frame> receive, Action<Connection> forget)
    {
        _forget = forget;
        _thread = new Thread(() => Serve(receive)) { IsBackground = true, Name = "Local server" };
        _thread.Start();
    }

    /// <summary>Runs between two rounds of the server's thread, and sends what was written.</summary>
    public void Exclusively(Action action)
    {
        lock (_lock)
        {
            action();
            foreach (var connection in _connections)
                connection.Flush(BytesPerWrite);
        }
    }

    public T Exclusively<T>(Func<T> read)
    {
        lock (_lock) return read();
    }

    public void WaitUntilIdle()
    {
        lock (_lock)
        {
            while (!_stopping && HasWork())
            {
                if (!Monitor.Wait(_lock, _patience)) throw new TimeoutException("The local server's thread does not answer.");
            }
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            if (_stopping) return;
            _stopping = true;
        }

        if (_thread is not null)
        {
            // A knock at the door ends the thread's wait.
            using var knock = new TcpClient(AddressFamily.InterNetwork);
            knock.Connect(IPAddress.Loopback, Port);
            _thread.Join();
        }

        lock (_lock)
        {
            _socket.Dispose();
            _connections.ForEach(connection => connection.Socket.Dispose());
            _connections.Clear();
            Monitor.PulseAll(_lock);
        }
    }

    private bool HasWork() =>
        _socket.Poll(0, SelectMode.SelectRead) || _connections.Exists(c =>
            (c.WantsToRead && c.Socket.Poll(0, SelectMode.SelectRead))
            || (c.WantsToWrite && c.Socket.Poll(0, SelectMode.SelectWrite)));

    private void Serve(Action<Connection, Frame> receive)
    {
        List<Socket> readable = [_socket];
        List<Socket> writable = [];
        while (true)
        {
            Socket.Select(readable, writable, null, _longestRound);
            lock (_lock)
            {
                if (_stopping) return;
                if (readable.Contains(_socket)) Accept();
                foreach (var connection in _connections.FindAll(c => readable.Contains(c.Socket)))
                {
                    if (!connection.Read(receive)) Drop(connection);
                }

                foreach (var connection in _connections)
                    connection.Flush(BytesPerWrite);

                // After the reading: what a stranger has said meanwhile counts, however late this thread gets to it.
                _connections.FindAll(c => c.IsStranger && c.Silence > _patienceWithStrangers).ForEach(Drop);

                readable = [_socket, .. _connections.Where(c => c.WantsToRead).Select(c => c.Socket)];
                writable = [.. _connections.Where(c => c.WantsToWrite).Select(c => c.Socket)];
                Monitor.PulseAll(_lock);
            }
        }
    }

    private void Drop(Connection connection)
    {
        _forget(connection);
        _connections.Remove(connection);
        connection.Socket.Dispose();
    }

    private void Accept()
    {
        Socket? socket = null;
        try
        {
            socket = _socket.Accept();
            if (_connections.Count >= MaxConnections) MakeRoom();
            _connections.Add(new Connection(socket, _clock));
        }
        catch (SocketException failure)
        {
            socket?.Dispose();
            _log.WarnOfStranger($"a connection was turned away: {failure.SocketErrorCode}");
        }
    }

    /// <summary>Other users of the machine can take every place. The player's own game still gets one.</summary>
    private void MakeRoom()
    {
        var stranger = _connections.Where(connection => connection.IsStranger).MaxBy(connection => connection.Silence)
            ?? throw new SocketException((int)SocketError.TooManyOpenSockets);
        Drop(stranger);
        _log.WarnOfStranger("too many connections that don't log in: the one that was silent for longest had to go");
    }
}
