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
        FindInt(key, min, max) ?? throw new FormatException($"{FileName} has no number for \"{key}\".");

    /// <summary>The same for a setting that may be empty, which gives null.</summary>
    public static int? FindInt(string key, int min = int.MinValue, int max = int.MaxValue)
    {
        if (int.TryParse(Get(key), out var value) && value >= min && value <= max) return value;

        var standard = _defaults[key];
        if (Get(key) != standard) Log.Warn($"The setting \"{key}\" can't be \"{Get(key)}\"; it stays \"{standard}\".");
        _values[key] = standard;
        return standard == "" ? null : int.Parse(standard);
    }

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
