namespace LanternDrift.Tests;

/// <summary>Rows of the game's own tables that the tests call by name.</summary>
internal static class KnownRows
{
    // Keepers.
    public const int Emri = 101, Fenlo = 102, Pomlin = 103, Tibba = 105, Borrum = 106;

    // Weapons, and the supports that merge with them.
    public const int EmrisBlade = 3001, FastestBlade = 3003;
    public const int SailBoots = 5001, TideClock = 5002, TeaFlask = 5003, DipNet = 5004, CorkVest = 5005, LampOil = 5006;

    // Creatures: the wisp touches, the coat shoots and the hull charges.
    public const int Wisp = 501, Coat = 502, Hull = 503;

    // Buffs.
    public const int Burning = 1, Slowed = 3, Frozen = 4, Stunned = 5;

    // Pickups.
    public const int SmallLight = 1, Heart = 4, Support = 5, Chest = 6;

    // Sections: the second is only talk, and the third has a gate.
    public const int FirstLeg = 10101, Dialogue = 10201, GateLeg = 20102;
}
