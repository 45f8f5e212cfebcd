namespace LanternDrift.Client;

/// <summary>What can happen to a connection. <see cref="SocketClient"/> raises the first three only.</summary>
public enum Protocal
{
    OnConnect = 1,
    OnDisconnect = 3,
    OnConnectFailed = 4,
    OnRevError = 5,
    OnSendError = 6,
    OnFront = 7,
    OnBack = 8,
}

internal readonly record struct SocketEvent(int SockectID, Protocal MsgType, string Msg);
