namespace LanternDrift.Client;

/// <summary>The chest's result as a still list of long rows. The shipped panel uses <see cref="BoxResult2"/>.</summary>
public sealed class BoxResult : BoxResultList
{
    [Bound] private int _useScrollViewCount = 3;

    protected override bool NeedsScrolling(int rewards, int rowsShown) => rewards > _useScrollViewCount;
}
