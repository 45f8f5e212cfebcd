using System.Text.Json.Nodes;

namespace LanternDrift.Client.Sdk;

/// <summary>What a game tells the account SDK about itself.</summary>
public abstract class TSLConfigurationProvider
{
    private readonly Dictionary<string, string?> _versionInfo = new()
    {
        ["major"] = "0",
        ["minor"] = "4",
        ["patch"] = "0",
        ["pre_release"] = "",
        ["build"] = "",
        ["update"] = "0",
    };

    public abstract bool UseUUIDForcefully();

    public abstract string SecretKey();

    public abstract string GetPackageName();

    public abstract TSLBehaviour? Behaviour();

    public TSLVersion Version() => new(_versionInfo);
}

public sealed class TSLConfiguration
{
    private TSLBehaviour? _behaviour;

    public string PackageName { get; private set; } = "";

    public string SecretKey { get; private set; } = "";

    public bool UseUUIDForcefully { get; private set; }

    public TSLBehaviour Behaviour => _behaviour.IsNotNull()
        ? _behaviour
        : throw new InvalidOperationException("TesselBehaviour组件是 Tessel SDK 的基础配置，在使用 Tessel SDK 前，请配置！！！");

    public TSLVersion? Version { get; private set; }

    internal DomainsConfiguration DomainsConfiguration { get; } = new();

    internal void CopyFrom(TSLConfigurationProvider provider)
    {
        PackageName = provider.GetPackageName();
        SecretKey = provider.SecretKey();
        UseUUIDForcefully = provider.UseUUIDForcefully();
        _behaviour = provider.Behaviour();
        Version = provider.Version();
    }
}

public sealed class TSLConfigurationManager
{
    private static TSLConfigurationManager? _shared;

    private readonly TSLConfiguration _configuration = new();

    private TSLConfigurationManager() { }

    /// <summary>Throws when the file of domains is missing or broken.</summary>
    public static TSLConfigurationManager SharedInstance() => _shared ??= new();

    public TSLConfiguration GetConfiguration() => _configuration;

    public void Configurate(TSLConfigurationProvider provider) => _configuration.CopyFrom(provider);

    public string GetAccountDomain() => Domain("account", PersistentPiecesKeys.ACCOUNT_MODULE, "TSLAccount url null");

    public string GetSurveyDomain() => Domain("survey", PersistentPiecesKeys.SURVEY_MODULE, "TSLSurvey url null");

    public string GetSurveyUrl() => GetSurveyDomain() + "/tessel/answer/index.html";

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _shared = null;

    /// <summary>The setting comes first, because the local server's port is known only once it runs.</summary>
    private string Domain(string service, string module, string complaint)
    {
        if (Settings.Get($"{service}.address") is not "" and var chosen) return chosen.TrimEnd('/');
        if (_configuration.DomainsConfiguration.Get(module) is not "" and var listed) return listed;

        UniformLogger.Info(nameof(TSLConfigurationManager), complaint);
        return Settings.Get($"{service}.default-address");
    }
}

/// <summary>The base addresses of the publisher's services, as they come with the game.</summary>
public sealed class DomainsConfiguration
{
    public const string PATH = "TSLSDK/domains";

    private readonly JsonObject _domains;

    public DomainsConfiguration()
    {
        if (!Assets.Exists(PATH)) throw new FileNotFoundException($"{PATH} Not Found.");

        var text = Assets.Get<PlainFile>(PATH).Text;
        UniformLogger.Info(nameof(DomainsConfiguration), $"text:{text.ReplaceLineEndings("")}");
        _domains = JObjectExtend.ParseOrNull(text) ?? throw new ContentException(PATH, "it is no JSON object");
    }

    public string Get(string key) => _domains.TextAt(key) ?? "";
}
