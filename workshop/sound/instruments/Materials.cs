namespace LanternDrift.Workshop;

/// <summary>What struck things ring with. The columns are pitch, loudness and length, each beside the note's own.</summary>
public static class Materials
{
    /// <summary>A drinking glass. Its first overtone is out of tune, so it has to die before it is heard as a note.</summary>
    public static readonly Partial[] Glass =
    [
        new(1, 1, 1),
        new(1.0015, 0.35, 1.2),
        new(2.32, 0.34, 0.22),
        new(3.01, 0.12, 0.3),
        new(4.25, 0.3, 0.13),
        new(6.63, 0.2, 0.07),
        new(9.38, 0.12, 0.05),
    ];

    /// <summary>A cast bell: hum, prime, minor third, fifth, octave and what lies above.</summary>
    public static readonly Partial[] Bell =
    [
        new(0.5, 0.35, 1.2),
        new(1, 0.75, 1),
        new(1.003, 0.3, 1),
        new(1.19, 0.4, 0.7),
        new(1.5, 0.2, 0.5),
        new(2, 0.6, 0.5),
        new(2.51, 0.2, 0.25),
        new(3.01, 0.25, 0.22),
        new(4.1, 0.14, 0.14),
        new(5.4, 0.08, 0.08),
    ];

    /// <summary>A key, a hinge, a small plate.</summary>
    public static readonly Partial[] Brass =
    [
        new(1, 0.8, 1),
        new(1.48, 0.6, 0.8),
        new(2.09, 0.5, 0.7),
        new(2.9, 0.35, 0.5),
        new(4.24, 0.25, 0.4),
        new(5.8, 0.12, 0.25),
    ];

    public static readonly Partial[] Wood =
    [
        new(1, 1, 1),
        new(1.62, 0.3, 0.6),
        new(2.57, 0.35, 0.5),
        new(4.1, 0.16, 0.3),
        new(6.2, 0.07, 0.2),
    ];
}
