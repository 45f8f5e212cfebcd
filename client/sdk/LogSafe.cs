namespace LanternDrift.Client.Sdk;

/// <summary>How things are written in the log that would let its reader play as somebody else.</summary>
public static class LogSafe
{
    /// <summary>The last four digits: the whole account id is all that a login needs.</summary>
    public static string Account(string? id) => string.IsNullOrEmpty(id) ? "" : $"...{id[Math.Max(0, id.Length - 4)..]}";

    public static string Account(ulong id) => Account(id.ToString());
}
