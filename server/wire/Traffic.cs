namespace LanternDrift.Server;

/// <summary>What has passed one connection, seen from the server. Sent means handed to the socket.</summary>
public readonly record struct Traffic(long BytesReceived, long BytesSent, long FramesSent, bool ClosedByServer);
