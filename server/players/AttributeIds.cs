namespace LanternDrift.Server;

/// <summary>The item ids that are amounts of the player's own, and never lie in the bag.</summary>
public static class AttributeIds
{
    public const int Energy = 1001;
    public const int Gold = 1002;
    public const int Diamond = 1003;
    public const int Experience = 1004;
    public const int Level = 1005;
    public const int VipLevel = 1006;
    public const int VipExperience = 1007;
    public const int Friendship = 1023;
    public const int PaidDiamond = 1026;
    public const int Jewel = 1027;
    public const int Ticket = 1028;
    public const int ReturnPoints = 1034;

    public static IReadOnlyList<int> All { get; } =
        [Energy, Gold, Diamond, Experience, Level, VipLevel, VipExperience, Friendship, PaidDiamond, Jewel, Ticket, ReturnPoints];

    public static bool Contains(int itemId) => All.Contains(itemId);
}
