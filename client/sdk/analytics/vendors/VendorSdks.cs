namespace LanternDrift.Client.Sdk;

public enum DependencyStatus
{
    Available,
    Unavailable,
}

/// <summary>The value is a text, a long or a double.</summary>
public readonly record struct FirebaseParameter(string Name, object Value);

/// <summary>What the adapter calls of its vendor's SDK.</summary>
public interface IFirebase
{
    /// <summary>May complete on any thread.</summary>
    Task<DependencyStatus> CheckAndFixDependenciesAsync();

    /// <summary>The first call makes the vendor's app, without which it collects nothing.</summary>
    object DefaultInstance();

    void SetAnalyticsCollectionEnabled(bool enabled);

    void LogEvent(string name, FirebaseParameter[] parameters);

    Task<string> GetAnalyticsInstanceIdAsync();
}

/// <inheritdoc cref="IFirebase"/>
public interface IAppsFlyer
{
    void InitSDK(string devKey, string appID);

    void SetIsDebug(bool shouldEnable);

    void SetCustomerUserId(string id);

    void StartSDK();

    void SendEvent(string name, TextMap values);

    void UpdateServerUninstallToken(string token);
}

/// <inheritdoc cref="IFirebase"/>
public interface IFacebook
{
    bool IsInitialized { get; }

    void Init(Action onInitComplete);

    void ActivateApp();

    void LogAppEvent(string name, float? valueToSum, CustomParams parameters);

    void LogPurchase(float amount, string currency, IDictionary<string, object?>? parameters);
}

/// <summary>The game comes without the vendor's SDK: events end in the log, and nothing leaves the machine.</summary>
public sealed class LoggingFirebase : IFirebase
{
    public Task<DependencyStatus> CheckAndFixDependenciesAsync() => Task.FromResult(DependencyStatus.Available);

    public object DefaultInstance() => this;

    public void SetAnalyticsCollectionEnabled(bool enabled) => Say($"collection {(enabled ? "on" : "off")}");

    public void SetUserId(string userId) => Say($"user {LogSafe.Account(userId)}");

    public void LogEvent(string name, FirebaseParameter[] parameters) =>
        Say($"event {name}{VendorLog.Shown(parameters.Select(each => KeyValuePair.Create(each.Name, each.Value)))}");

    public Task<string> GetAnalyticsInstanceIdAsync() => Task.FromResult(new UIIDFactory().GetUIID());

    private static void Say(string text) => Log.Info($"analytics (log only): {text}");
}

/// <inheritdoc cref="LoggingFirebase"/>
public sealed class LoggingAppsFlyer : IAppsFlyer
{
    public void InitSDK(string devKey, string appID) => Say("init");

    public void SetIsDebug(bool shouldEnable) => Say($"debug {(shouldEnable ? "on" : "off")}");

    public void SetCustomerUserId(string id) => Say($"customer {id}");

    public void StartSDK() => Say("start");

    public void SendEvent(string name, TextMap values) => Say($"event {name}{VendorLog.Shown(values)}");

    public void UpdateServerUninstallToken(string token) => Say("uninstall token");

    private static void Say(string text) => Log.Info($"attribution (log only): {text}");
}
