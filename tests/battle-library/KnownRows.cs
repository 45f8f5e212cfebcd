namespace LanternDrift.Tests;

/// <summary>Rows of the game's own tables that the tests call by name.</summary>
internal static class KnownRows
{
    // Keepers.
    public const int Emri = 101;
    public const int Fenlo = 102;
    public const int Pomlin = 103;
    public const int Tibba = 105;
    public const int Borrum = 106;

    // Weapons, and the supports that merge with them.
    public const int EmrisBlade = 3001;
    public const int FastestBlade = 3003;
    public const int SailBoots = 5001;
    public const int TideClock = 5002;
    public const int TeaFlask = 5003;
    public const int DipNet = 5004;
    public const int CorkVest = 5005;
    public const int LampOil = 5006;

    // Creatures: the wisp touches, the coat shoots and the hull charges.
    public const int Wisp = 501;
    public const int Coat = 502;
    public const int Hull = 503;

    // Buffs.
    public const int Burning = 1;
    public const int Slowed = 3;
    public const int Frozen = 4;
    public const int Stunned = 5;

    // Pickups.
    public const int SmallLight = 1;
    public const int Heart = 4;
    public const int Support = 5;
    public const int Chest = 6;

    // Sections: the second is only talk, and the third has a gate.
    public const int FirstLeg = 10101;
    public const int Dialogue = 10201;
    public const int GateLeg = 20102;
}
