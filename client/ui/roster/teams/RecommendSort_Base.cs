namespace LanternDrift.Client;

/// <summary>A ranking, the best first.</summary>
public abstract class RecommendSort_Base : SortedRows<RecommandSortParam>
{
    protected List<RecommandSortParam> _paramList => MainBlock;

    public void Resort() => Resort(isReverse: true);

    /// <summary>Visits the entries in order until the callback returns true.</summary>
    public void ForEach(Predicate<RecommandSortParam>? callback)
    {
        if (callback is not null) FindIndex(callback);
    }
}
