namespace LanternDrift.Workshop;

/// <summary>Chance that falls alike in every run, so that the same score gives the same file.</summary>
public static class Chance
{
    /// <param name="nth">Tells the notes of one name apart.</param>
    public static Random Of(string name, int nth) => new(Seed(name) + nth);

    /// <summary>A number for a name. string.GetHashCode changes from run to run.</summary>
    public static int Seed(string name) => name.Aggregate(17, (seed, letter) => unchecked(seed * 31 + letter) & 0xFFFFFF);
}
