namespace GameCenterPlugin;

/// <summary>The battle level, which gathered light raises. The HUD counts along by the same rule and opens the choices.</summary>
/// <param name="levels">From level 1 on.</param>
/// <param name="factor">What the section makes of all light.</param>
internal sealed class Experience(BattleLevelRule[] levels, float factor)
{
    public int Level { get; private set; } = 1;

    /// <summary>Within the level. At the last one it keeps adding up.</summary>
    public float Points { get; private set; }

    /// <summary>What completes the level; never 0.</summary>
    public int Needed => Math.Max(1, Current?.Exp ?? 0);

    private BattleLevelRule? Current => levels.Length > 0 ? levels[Math.Min(Level, levels.Length) - 1] : null;

    public void Restore(int level, float points)
    {
        Level = Math.Max(1, level);
        Points = float.IsFinite(points) ? Math.Max(0, points) : 0;
    }

    public void Gain(int light, float rate)
    {
        Points += factor * light * rate;
        while (Level < levels.Length && Points >= Needed)
        {
            Points -= Needed;
            Level++;
        }
    }

    /// <summary>What still has to be gathered for so many levels more; without an end where there are no more.</summary>
    public float LightFor(int levelsMore)
    {
        if (Level + levelsMore > levels.Length) return float.PositiveInfinity;

        var points = -Points;
        for (var level = Level; level < Level + levelsMore; level++)
            points += levels[level - 1].Exp;

        return Math.Max(0, points) / Math.Max(factor, float.Epsilon);
    }

    /// <summary>The light that a creature of this <c>MobType</c> leaves.</summary>
    public BulletRule? LightOf(int mobType) =>
        Current?.Lights is { } lights && (uint)mobType < lights.Length ? lights[mobType] : null;
}
