namespace LanternDrift.Client;

public enum NetConnecterType
{
    Tcp = 1,
}

public static class NetConnecterFactory
{
    /// <summary>The socket id given last.</summary>
    public static int GUIID { get; private set; }

    public static INetConnecter? GenerateNetConnecter(NetConnecterType type, ISocketEventDispatch eventDispatcher)
    {
        GUIID++;
        return type == NetConnecterType.Tcp ? new SocketClient(GUIID, eventDispatcher) : null;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => GUIID = 0;
}
