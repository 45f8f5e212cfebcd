namespace LanternDrift.Server;

/// <summary>The item ids that are amounts of the player's own, and never lie in the bag.</summary>
public static class AttributeIds
{
    public const int Energy = 1001, Gold = 1002, Diamond = 1003, Experience = 1004, Level = 1005, VipLevel = 1006;
    public const int VipExperience = 1007, Friendship = 1023, PaidDiamond = 1026, Jewel = 1027, Ticket = 1028;
    public const int ReturnPoints = 1034;

    public static IReadOnlyList<int> All { get; } =
        [Energy, Gold, Diamond, Experience, Level, VipLevel, VipExperience, Friendship, PaidDiamond, Jewel, Ticket, ReturnPoints];

    public static bool Contains(int itemId) => All.Contains(itemId);
}
