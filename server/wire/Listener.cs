using System.Net;
using System.Net.Sockets;

namespace LanternDrift.Server;

/// <summary>The one thread that serves all connections. Its lock guards the whole server.</summary>
internal sealed class Listener : IDisposable
{
    private const int MaxConnections = 64;
    private static readonly TimeSpan _tickInterval = TimeSpan.FromMilliseconds(200);
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(60);

    private readonly object _lock = new();
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly List<Connection> _connections = [];
    private readonly ServerLog _log;
    private Action _tick = () => { };
    private Thread? _thread;
    private volatile bool _stopping;

    public Listener(int port, ServerLog log)
    {
        _log = log;
        _socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
        _socket.Listen();
        _socket.Blocking = false;
        Port = ((IPEndPoint)_socket.LocalEndPoint!).Port;
    }

    public int Port { get; }
    public IReadOnlyList<Connection> Connections => _connections;
    public int BytesPerWrite { get; set; } = int.MaxValue;

    public void Start(Action<Connection, Frame> receive, Action<Connection> forget, Action tick)
    {
        _tick = tick;
        _thread = new Thread(() => Serve(receive, forget)) { IsBackground = true, Name = "Local server" };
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
            if (_stopping) return;
            Exclusively(_tick);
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

    private void Serve(Action<Connection, Frame> receive, Action<Connection> forget)
    {
        List<Socket> readable = [_socket];
        List<Socket> writable = [];
        while (true)
        {
            Socket.Select(readable, writable, null, _tickInterval);
            lock (_lock)
            {
                if (_stopping) return;
                _tick();
                if (readable.Contains(_socket)) Accept();
                foreach (var connection in _connections.FindAll(c => readable.Contains(c.Socket)))
                {
                    if (connection.Read(receive)) continue;
                    forget(connection);
                    _connections.Remove(connection);
                    connection.Socket.Dispose();
                }

                foreach (var connection in _connections)
                    connection.Flush(BytesPerWrite);

                readable = [_socket, .. _connections.Where(c => c.WantsToRead).Select(c => c.Socket)];
                writable = [.. _connections.Where(c => c.WantsToWrite).Select(c => c.Socket)];
                Monitor.PulseAll(_lock);
            }
        }
    }

    private void Accept()
    {
        Socket? socket = null;
        try
        {
            socket = _socket.Accept();
            if (_connections.Count >= MaxConnections) throw new SocketException((int)SocketError.TooManyOpenSockets);
            _connections.Add(new Connection(socket));
        }
        catch (SocketException failure)
        {
            socket?.Dispose();
            _log.Warn($"a connection was turned away: {failure.SocketErrorCode}");
        }
    }
}
