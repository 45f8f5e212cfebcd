/*
 * Turns the stacks in the bag into sort keys, one per stack that passes the filters. SortBy and
 * TargetCategory are read in Remake, so a change shows after the next one. The rows then stand in
 * the bag's order until Resort is called.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The bag's rows. An item without a category is never among them.</summary>
public sealed class ItemSort_Normal : ItemSortBase
{
    public eSortByItem SortBy { get; set; }

    /// <summary>None stands for all.</summary>
    public eItemCategory TargetCategory { get; set; }

    public override void Remake()
    {
        _itemList.Clear();
        foreach (var stack in LogicItem.Instance.DataMgr.All)
        {
            // A stack whose item has no row is dropped here too.
            if (GameDataManager.GetData<CDatasetItemData>(stack.ItemId) is not { Category: not 0 } item) continue;
            if (TargetCategory != eItemCategory.None && TargetCategory != (eItemCategory)item.Category) continue;

            var key = new SortParamItem
            {
                Guid = stack.ItemGuid,
                BaseId = stack.ItemId,
                Time = stack.GetTime,
                Amount = stack.Amount,
            };
            key.SetAttrUsingSortBy(SortBy, item, stack);
            _itemList.Add(key);
        }
    }
}
