namespace LanternDrift.Records;

public static partial class GlobalEnum
{
    /// <summary>The player's attributes. Each is an item id too.</summary>
    public enum eAttrID
    {
        eAttrID_Energy = 1001, eAttrID_Gold, eAttrID_Diamond, eAttrID_Exp, eAttrID_Level, eAttrID_VipLv, eAttrID_VipExp,
        eAttrID_FriendlyNum = 1023, eAttrID_DiamondPaid = 1026, eAttrID_Jewel, eAttrID_GachaTicket, eAttrID_ReturnIntegral = 1034,
    }

    /// <summary>The kind of an activity. Those from <see cref="RankStart"/> to <see cref="RankEnd"/> have a ranking.</summary>
    public enum eOperationType
    {
        None = 0,

        /// <summary>Counts the enemies that fall in one stage.</summary>
        Killer = 10,

        /// <summary>Counts the sections won.</summary>
        Section,

        /// <summary>Counts as <see cref="Killer"/> does, and brings tasks of its own.</summary>
        StageActivity,

        RankStart = Killer,
        RankEnd = StageActivity,
    }

    public enum eTypeRedDot { None, Task }
}
