using LanternDrift.Client.Sdk;
using LanternDrift.Server;

namespace LanternDrift.Client;

/// <summary>The login servers that a developer can choose from, and the last choice.</summary>
public sealed class ServerConfig
{
    private const string KorrIdKey = "LastKorrId";
    private const string ServerKey = "LastServer";
    private const string OwnServer = "Local";

    [Bound] public bool _ForceDefaultServer = true;
    [Bound] private List<ServerData> _serverDatas = [];

    private ServerData? LastChosen => _serverDatas.ElementAtOrDefault(GetLastServer());

    /// <summary>Gives an empty list the server of the local network. The game's own server comes first while it runs.</summary>
    public void Setup()
    {
        if (_serverDatas.Count == 0)
        {
            var address = Settings.Get("developer.server-address");
            _serverDatas.Add(new ServerData { name = address.Split('.')[^1], ip = address, port = 7000 });
        }

        if (LocalServices.Port is { } port && !_serverDatas.Exists(static server => server.name == OwnServer))
            _serverDatas.Insert(0, new ServerData { name = OwnServer, ip = LocalServer.Host, port = port });
    }

    public List<ServerData> GetServerList() => _serverDatas;

    public void Save(string korrId, int serverIndex)
    {
        Preferences.Set(KorrIdKey, TSLUserIdentification.EncodeUserID(korrId));
        Preferences.Set(ServerKey, serverIndex);
    }

    public string GetKorrId()
    {
        if (!Preferences.Has(KorrIdKey)) Log.Info("LastKorrId not found");
        return TSLUserIdentification.DecodeUserID(Preferences.GetString(KorrIdKey));
    }

    /// <summary>0 also when the stored choice is no longer in the list.</summary>
    public int GetLastServer()
    {
        var index = Preferences.GetInt(ServerKey);
        return index >= 0 && index < _serverDatas.Count ? index : 0;
    }

    public string GetIp() => LastChosen?.ip ?? "";

    public int GetPort() => LastChosen?.port ?? 0;

    public sealed class ServerData
    {
        [Bound] public string name = "";
        [Bound] public string ip = "";
        [Bound] public int port;
    }
}
