namespace LanternDrift.Client;

/// <summary>
/// The rows of a list, as sort keys: an optional first block that stays in front in both directions, then the rest.
/// The owner calls <see cref="Resort"/> after every <see cref="Remake"/>, and alone when only the direction changes.
/// </summary>
public abstract class SortedRows<TKey> where TKey : class, IComparable<TKey>
{
    protected List<TKey> FirstBlock { get; } = [];

    protected List<TKey> MainBlock { get; } = [];

    /// <summary>Whether the first block is sorted within itself. Otherwise it keeps the order in which it was filled.</summary>
    protected virtual bool SortsFirstBlock => false;

    /// <summary>Builds the keys anew from the stores.</summary>
    public abstract void Remake();

    /// <param name="isReverse">The highest value first. It turns the order among equal values round as well.</param>
    public void Resort(bool isReverse)
    {
        if (SortsFirstBlock) Sort(FirstBlock, isReverse);
        Sort(MainBlock, isReverse);
    }

    public int GetCount() => FirstBlock.Count + MainBlock.Count;

    /// <summary>Null outside the list.</summary>
    public TKey? GetSortParam(int index)
    {
        if (index < 0 || index >= GetCount()) return null;
        return index < FirstBlock.Count ? FirstBlock[index] : MainBlock[index - FirstBlock.Count];
    }

    /// <summary>The first row that matches, or -1.</summary>
    protected int FindIndex(Predicate<TKey> match)
    {
        var inFirst = FirstBlock.FindIndex(match);
        if (inFirst >= 0) return inFirst;

        var inMain = MainBlock.FindIndex(match);
        return inMain >= 0 ? FirstBlock.Count + inMain : -1;
    }

    private static void Sort(List<TKey> block, bool isReverse)
    {
        block.Sort();
        if (isReverse) block.Reverse();
    }
}
