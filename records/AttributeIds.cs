using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Records;

/// <summary>The item ids that are amounts of the player's own, and never lie in the bag.</summary>
public static class AttributeIds
{
    public const int Energy = (int)eAttrID.eAttrID_Energy;
    public const int Gold = (int)eAttrID.eAttrID_Gold;
    public const int Diamond = (int)eAttrID.eAttrID_Diamond;
    public const int Experience = (int)eAttrID.eAttrID_Exp;
    public const int Level = (int)eAttrID.eAttrID_Level;
    public const int PaidDiamond = (int)eAttrID.eAttrID_DiamondPaid;
    public const int Jewel = (int)eAttrID.eAttrID_Jewel;
    public const int Ticket = (int)eAttrID.eAttrID_GachaTicket;

    public static IReadOnlyList<int> All { get; } = [.. Enum.GetValues<eAttrID>().Select(static id => (int)id)];

    public static bool Contains(int itemId) => All.Contains(itemId);
}
