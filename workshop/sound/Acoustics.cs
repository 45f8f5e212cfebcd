namespace LanternDrift.Workshop;

/// <summary>What instruments, rooms and mastering all reckon with.</summary>
public static class Acoustics
{
    /// <summary>What a sample is multiplied with to become louder by some decibels.</summary>
    public static double Gain(double decibels) => Math.Pow(10, decibels / 20);

    /// <summary>What is left after some time of a sound that fades by 60 dB, which is to nothing, in its whole time.</summary>
    public static double Fade(double time, double whole) => Math.Pow(10, -3 * time / whole);

    /// <summary>A soft way from 0 to 1, half a wave long.</summary>
    public static double Rise(double time, double whole) => 0.5 - 0.5 * Math.Cos(Math.PI * time / whole);

    /// <summary>A sample of white noise, from -1 to 1.</summary>
    public static double Noise(Random chance) => chance.NextDouble() * 2 - 1;
}
