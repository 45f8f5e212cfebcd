using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The stacks in the bag. Several may hold the same kind of item.</summary>
public sealed class LogicDataMgrItem : GuidStore<ItemObj>
{
    /// <summary>The player's attributes count as items too, so that a cost can be either.</summary>
    public uint GetAmountByBaseId(uint baseId)
    {
        var attr = (eAttrID)baseId;
        if (attr == eAttrID.eAttrID_Energy) return LogicPlayer.Instance.GetEnergy();
        if (Enum.IsDefined(attr)) return (uint)LogicPlayer.Instance.GetAttr(attr);
        return (uint)All.Sum(stack => stack.ItemId == baseId ? stack.Amount : 0L);
    }
}
