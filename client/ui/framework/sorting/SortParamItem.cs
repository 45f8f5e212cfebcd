/*
 * Fills the inherited sort key of an item from its table record, or from the owned item when
 * sorting by time gained.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

public sealed class SortParamItem : SortParam
{
    public ulong Guid { get; set; }

    public uint Amount { get; set; }

    public void SetAttrUsingSortBy(eSortByItem sortBy, in CDatasetItemData record, ItemObj? item)
    {
        if (item is null) return;
        if (sortBy == eSortByItem.GetTime) SetValueUlong(item.GetTime);
        else SetAttrUsingSortBy(sortBy, record);
    }

    /// <summary>
    /// Without an owned item GetTime falls to 0, leaving the order to BaseId and Time.
    /// </summary>
    public void SetAttrUsingSortBy(eSortByItem sortBy, in CDatasetItemData record) => SetValueUlong(
        (ulong)(sortBy switch { eSortByItem.Category => record.Category, eSortByItem.Rare => record.Rarity, _ => 0 }));
}
