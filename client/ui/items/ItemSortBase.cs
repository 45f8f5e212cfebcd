namespace LanternDrift.Client;

/// <summary>The rows of a list of items, one for each stack.</summary>
public abstract class ItemSortBase : SortedRows<SortParamItem>
{
    protected List<SortParamItem> _itemList => MainBlock;

    /// <summary>-1 for a stack that isn't listed.</summary>
    public int GetIndex(ulong guid) => FindIndex(key => key.Guid == guid);
}
