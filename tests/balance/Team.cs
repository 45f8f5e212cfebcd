namespace LanternDrift.Tests;

/// <summary>Three keepers whom a player can own. The first leads.</summary>
internal sealed record Team(string Name, params int[] Keepers)
{
    /// <summary>Everybody has them from the start.</summary>
    public static readonly Team Starters = new("Emri, Fenlo, Pomlin", 101, 102, 103);

    /// <summary>Ilvane comes when the second stage is won.</summary>
    public static readonly Team WithIlvane = new("Emri, Ilvane, Pomlin", 101, 104, 103);

    /// <summary>Borrum and Dindle are those whom the draws give most often.</summary>
    public static readonly Team[] All =
    [
        Starters,
        WithIlvane,
        new("Emri, Ilvane, Fenlo", 101, 104, 102),
        new("Emri, Borrum, Pomlin", 101, 106, 103),
        new("Emri, Dindle, Pomlin", 101, 107, 103),
    ];
}
