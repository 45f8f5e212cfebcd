namespace LanternDrift.Engine;

/// <summary>
/// Addresses, keys, identifiers and limits. The defaults come with the content; the player's file overrides them, and
/// the environment overrides both: "server.port" is LANTERN_DRIFT_SERVER_PORT there.
/// </summary>
public static class Settings
{
    public const string FileName = "settings.ini";

    private static Dictionary<string, string> _defaults = [];
    private static Dictionary<string, string> _values = [];

    /// <summary>Every key has a default, so an unknown one is a mistake in the code and throws.</summary>
    public static string Get(string key) =>
        _values.TryGetValue(key, out var value) ? value : throw new KeyNotFoundException($"{FileName} has no \"{key}\".");

    /// <summary>What is no number in the range warns, and the default takes its place.</summary>
    public static int GetInt(string key, int min = int.MinValue, int max = int.MaxValue) =>
        Parsed<int>(key, value => value >= min && value <= max);

    /// <summary>Changes a setting for this run only.</summary>
    public static void Set(string key, string value) => _values[key] = value;

    internal static void Begin(string contentFolder, IReadOnlyDictionary<string, string> overrides)
    {
        _defaults = Read(Path.Combine(contentFolder, FileName));
        _values = new Dictionary<string, string>(_defaults);

        var playersFile = Path.Combine(Folders.Config, FileName);
        foreach (var (key, value) in Read(playersFile))
        {
            if (_defaults.ContainsKey(key)) _values[key] = value;
            else Log.Warn($"{playersFile}: there is no setting \"{key}\".");
        }

        foreach (var key in _defaults.Keys)
        {
            var variable = "LANTERN_DRIFT_" + key.ToUpperInvariant().Replace('.', '_').Replace('-', '_');
            if (Environment.GetEnvironmentVariable(variable) is { } value) _values[key] = value;
        }

        foreach (var (key, value) in overrides)
            _values[key] = value;
    }

    private static T Parsed<T>(string key, Func<T, bool> isAllowed) where T : IParsable<T>
    {
        if (T.TryParse(Get(key), null, out var value) && isAllowed(value)) return value;
        Log.Warn($"The setting \"{key}\" can't be \"{_values[key]}\"; it stays \"{_defaults[key]}\".");
        return T.Parse(_values[key] = _defaults[key], null);
    }

    private static Dictionary<string, string> Read(string path)
    {
        var values = new Dictionary<string, string>();
        try
        {
            foreach (var (number, line) in TextLines.Of(Folders.ReadWhole(path)))
            {
                if (line.Split('=', 2, StringSplitOptions.TrimEntries) is [var key, var value]) values[key] = value;
                else Log.Warn($"{path}:{number}: a setting reads \"key = value\".");
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} can't be read: {exception.Message}");
        }

        return values;
    }
}
