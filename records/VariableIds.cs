namespace LanternDrift.Records;

/// <summary>The keys of the table var_int that <see cref="GlobalEnum.eVarIntKey"/> doesn't name.</summary>
public static class VariableIds
{
    /// <summary>A team member below this share of its health is warned of.</summary>
    public const int LowHPPercent = 10;

    /// <summary>For so many level-ups of a battle only the weapons that anybody can find are offered.</summary>
    public const int EarlyBattleLevels = 12;

    // The sections after which the first and the second tutorial of a voyage are due.
    public const int SectionBeforeGuide1 = 15;
    public const int SectionBeforeGuide2 = 16;

    /// <summary>How far below a section's recommended level a team isn't warned yet.</summary>
    public const int LevelAllowance = 17;

    public static IReadOnlyList<int> All { get; } =
        [LowHPPercent, EarlyBattleLevels, SectionBeforeGuide1, SectionBeforeGuide2, LevelAllowance];
}
