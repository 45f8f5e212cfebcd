namespace LanternDrift.Client;

public interface ISocketEventListenerClient
{
    /// <summary>Replaces the listener that this connection had for the code.</summary>
    void AddSocketEventListener(Protocal msgType, BaseCommonCallFun listener);

    void RemoveSocketEventListener(Protocal msgType);
}

/// <summary>One connection to a game server, used once and from the main thread.</summary>
public interface INetConnecter : ISocketEventListenerClient, IDisposable
{
    /// <summary>The socket id, under which the connection's events travel.</summary>
    int GUIID();

    /// <summary>Returns at once. The outcome comes as a connection event.</summary>
    void ConnectServer(string host, string port);

    /// <summary>Afterwards no listener hears of this connection and nothing more is received from it.</summary>
    void Close();

    bool IsConnect();

    /// <summary>Adds a frame to what the next <see cref="Flush"/> writes, connected or not.</summary>
    void SendMsg(ushort msgId, ByteBuffer buffer);

    /// <summary>The same for bytes that are framed already.</summary>
    void SendMsg(byte[] sendData, int length);

    void Flush();
}
