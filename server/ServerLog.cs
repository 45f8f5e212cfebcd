namespace LanternDrift.Server;

internal sealed class ServerLog(Action<ServerLogLevel, string> write)
{
    public void Info(string text) => write(ServerLogLevel.Info, text);

    public void Warn(string text) => write(ServerLogLevel.Warn, text);

    public void Error(string text) => write(ServerLogLevel.Error, text);

    /// <summary>A log whose lines name the account by its last four digits, also where a file name quotes it whole.</summary>
    public ServerLog About(ulong accountId)
    {
        var whole = accountId.ToString();
        var masked = "…" + whole[Math.Max(0, whole.Length - 4)..];
        return new((level, text) => write(level, $"account {masked}: {(whole.Length > 4 ? text.Replace(whole, masked) : text)}"));
    }
}
