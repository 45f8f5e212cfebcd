/*
 * Keeps pairs of strings in memory, and numbers among them as text that is parsed again at each
 * read. Begin empties the table and fills it from the file, so whatever was set before it is lost.
 * Set and Remove touch only the table and raise _changed; Save writes the whole table, and only
 * while that flag is up.
 */
using System.Text;

namespace LanternDrift.Engine;

/// <summary>Small values that outlive a run. They reach the disk with <see cref="Save"/> and when the game quits.</summary>
public static class Preferences
{
    private static readonly SortedDictionary<string, string> _values = new(StringComparer.Ordinal);
    private static bool _changed;

    public static string FilePath => Path.Combine(Folders.Data, "preferences.txt");

    public static bool Has(string key) => _values.ContainsKey(key);

    public static string GetString(string key, string fallback = "") => _values.GetValueOrDefault(key, fallback);

    /// <summary>
    /// A missing key reads as "", which doesn't parse, so it gives the fallback just as a malformed
    /// number does.
    /// </summary>
    public static int GetInt(string key, int fallback = 0) => int.TryParse(GetString(key), out var value) ? value : fallback;

    public static float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetString(key), out var value) && float.IsFinite(value) ? value : fallback;

    public static void Set(string key, string value)
    {
        // This must compare before the next line stores. A missing key gives null here, so even ""
        // under a new key counts as a change.
        _changed |= _values.GetValueOrDefault(key) != value;
        _values[key] = value;
    }

    public static void Set(string key, int value) => Set(key, value.ToString());

    public static void Set(string key, float value) => Set(key, value.ToString());

    public static void Remove(string key) => _changed |= _values.Remove(key);

    public static void Save()
    {
        if (!_changed) return;
        // Escaping keeps each pair on one line with a single "=", which Begin relies on: the key
        // "a=b" is written as "a%3Db".
        var lines = _values.Select(pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}\n");
        try
        {
            Folders.WriteWhole(FilePath, Encoding.UTF8.GetBytes(string.Concat(lines)));
            // Reached only when the write has succeeded, so after a failure the next Save tries
            // again.
            _changed = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences can't be saved: {exception.Message}");
        }
    }

    internal static void Begin()
    {
        _values.Clear();
        _changed = false;
        try
        {
            // Line by line, so that a damaged one costs one value and not all.
            foreach (var (number, line) in TextLines.Of(Folders.ReadWhole(FilePath)))
            {
                if (line.Split('=') is [var key, var value]) _values[Uri.UnescapeDataString(key)] = Uri.UnescapeDataString(value);
                else Log.Warn($"{FilePath}:{number} is damaged and skipped.");
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences can't be read: {exception.Message}");
        }
    }
}
