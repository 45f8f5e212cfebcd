namespace LanternDrift.Server;

internal sealed class ServerLog(Action<ServerLogLevel, string> write, TimeProvider clock)
{
    private static readonly TimeSpan _betweenStrangers = TimeSpan.FromMinutes(1);

    private readonly Lock _lock = new();
    private long? _lastStranger;
    private int _untoldStrangers;

    public void Info(string text) => write(ServerLogLevel.Info, text);

    public void Warn(string text) => write(ServerLogLevel.Warn, text);

    public void Error(string text) => write(ServerLogLevel.Error, text);

    /// <summary>
    /// For what anybody on the machine can cause without a login, as often as they like. One line a minute tells of it.
    /// </summary>
    public void WarnOfStranger(string text)
    {
        lock (_lock)
        {
            if (_lastStranger is { } last && clock.GetElapsedTime(last) < _betweenStrangers)
            {
                _untoldStrangers++;
                return;
            }

            var others = _untoldStrangers > 0 ? $" ({_untoldStrangers} more strangers since the last such line)" : "";
            _lastStranger = clock.GetTimestamp();
            _untoldStrangers = 0;
            Warn(text + others);
        }
    }

    /// <summary>A log whose lines name the account by its last four digits, also where a file name quotes it whole.</summary>
    public ServerLog About(ulong accountId)
    {
        var whole = accountId.ToString();
        var masked = "…" + whole[Math.Max(0, whole.Length - 4)..];
        return new((level, text) => write(level, $"account {masked}: {Masked(text)}"), clock);

        string Masked(string text) => whole.Length > 4 ? text.Replace(whole, masked) : text;
    }
}
