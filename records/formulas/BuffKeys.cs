namespace LanternDrift.Records;

/// <summary>The values that a buff can change, by their keys in the buff table.</summary>
public static class BuffKeys
{
    /// <summary>Percent more reach for gathering light. Only the battle knows it.</summary>
    public const UnitAttribute GatheringReach = UnitAttribute.HPMaxBase + 1;

    /// <summary>Nothing heeds the counts of additional bullets.</summary>
    public static bool Contains(UnitAttribute key) =>
        key is >= UnitAttribute.HPMax and <= GatheringReach
        and not (>= UnitAttribute.AddBulletCount_A and <= UnitAttribute.AddBulletCount_J);
}
