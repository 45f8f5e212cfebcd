using System.Text.Json.Nodes;

namespace LanternDrift.Server;

/// <summary>The saved form through the years. Each save carries its number.</summary>
internal static class SaveFormats
{
    /// <summary>
    /// Whatever changes the saved form, even a new field, adds a line. An older version of the game takes a save with
    /// something that it doesn't know for damaged, unless the number tells it that a later version wrote it.
    /// </summary>
    /// <remarks>Line 1 is format 1. No line is ever taken out or changed: there are saves of each.</remarks>
    private static readonly SaveFormat[] _all =
    [
        new("2026-12", "the first"),
        new("2026-12", "a run keeps what it has cost, to give it back if the tables no longer have its stage"),
        new("2026-12", "a run knows in which login its squad set out, to give back what a lost connection has taken"),
    ];

    public static int Current => _all.Length;

    /// <summary>Takes an older save through all that has changed since.</summary>
    public static void Upgrade(JsonObject save, int format)
    {
        foreach (var later in _all.AsSpan(format))
            later.Upgrade?.Invoke(save);
    }
}

/// <param name="Change">What is new since the format before, for the reader.</param>
/// <param name="Upgrade">Makes a save of the format before into one of this. Not needed for fields that may begin empty.</param>
internal sealed record SaveFormat(string Date, string Change, Action<JsonObject>? Upgrade = null);
