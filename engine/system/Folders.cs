using LanternDrift.Records;

namespace LanternDrift.Engine;

/// <summary>Where the game keeps things: each in the platform's place for its kind, or all in one home folder.</summary>
public static class Folders
{
    public const string HomeVariable = "LANTERN_DRIFT_HOME";

    private const string GameName = "lantern-drift";

    /// <summary>What came with the game. Assets are asked for by address; this is for what reads whole folders.</summary>
    public static string Content { get; private set; } = "";

    /// <summary>The player's own settings file.</summary>
    public static string Config { get; private set; } = "";

    /// <summary>Preferences and saved games.</summary>
    public static string Data { get; private set; } = "";

    /// <summary>Downloads, which can be fetched again.</summary>
    public static string Cache { get; private set; } = "";

    public static string Logs { get; private set; } = "";

    /// <summary>The content folder beside the program, or the nearest above it when it runs from the source tree.</summary>
    public static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (File.Exists(Path.Combine(content, Settings.FileName))) return content;
        }

        throw new ContentException($"content/{Settings.FileName}", $"not found beside or above {AppContext.BaseDirectory}");
    }

    /// <summary>The text of a file, and none if there is no such file.</summary>
    public static string ReadWhole(string path) => File.Exists(path) ? HeldFile.Insist(() => File.ReadAllText(path)) : "";

    /// <summary>Writes a file that only its owner can read, so that a crash leaves the old text or the new, never half.</summary>
    public static void WriteWhole(string path, ReadOnlySpan<byte> bytes)
    {
        var draft = WriteDraft(path, bytes);
        HeldFile.Insist(() => File.Move(draft, path, overwrite: true));
    }

    /// <summary>The same, but it never replaces a file.</summary>
    /// <returns>False when there is one already, perhaps since this moment.</returns>
    public static bool WriteNew(string path, ReadOnlySpan<byte> bytes)
    {
        var draft = WriteDraft(path, bytes);
        try
        {
            File.Move(draft, path);
            return true;
        }
        catch (IOException) when (File.Exists(path))
        {
            File.Delete(draft);
            return false;
        }
    }

    internal static void Begin(string content, string? home)
    {
        Content = content;
        Config = Place("config", "XDG_CONFIG_HOME", ".config");
        Data = Place("data", "XDG_DATA_HOME", ".local/share");
        Cache = Place("cache", "XDG_CACHE_HOME", ".cache");
        Logs = Place("logs", "XDG_STATE_HOME", ".local/state");

        string Place(string kind, string variable, string usual)
        {
            if (!string.IsNullOrEmpty(home)) return Path.Combine(Path.GetFullPath(home), kind);
            if (!OperatingSystem.IsLinux())
                return Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), GameName, kind);

            var chosen = Environment.GetEnvironmentVariable(variable);
            var user =
                Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
            return Path.Combine(Path.IsPathRooted(chosen) ? chosen : Path.Combine(user, usual), GameName);
        }
    }

    private static string WriteDraft(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var draft = $"{path}.{Environment.ProcessId}.new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using var file = new FileStream(draft, options);
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            // On a full disk, half a file would take up the last of the room, and the next run would write another.
            File.Delete(draft);
            throw;
        }

        return draft;
    }
}
