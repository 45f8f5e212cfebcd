namespace GameCenterPlugin;

/// <summary>A gate or barrier of a scene. The client shows it by the same comparison by which it blocks its cells here.</summary>
internal sealed record PropRule(Footprint Footprint, int StateId, CompareType Compare, int Count)
{
    /// <summary>Position, rotation and scale, which only the client needs.</summary>
    private const int LeadingParts = 3;

    public static PropRule? Parse(string text, Rulebook rules)
    {
        var numbers = text.Split(';').Skip(LeadingParts).Select(part => int.TryParse(part, out var number) ? number : (int?)null);
        if (numbers.ToArray() is [int width, int depth, int x, int y, int stateId, int compare, int count])
            return new PropRule(new Footprint(new Cell(x, y), width, depth), stateId, (CompareType)compare, count);

        rules.Warn($"The prop \"{text}\" can't be read and blocks nothing");
        return null;
    }

    public bool IsShownAt(int state) => Compare switch
    {
        CompareType.Equal => state == Count,
        CompareType.MoreEqual => state >= Count,
        CompareType.More => state > Count,
        CompareType.LessEqual => state <= Count,
        CompareType.Less => state < Count,
        _ => false,
    };
}
