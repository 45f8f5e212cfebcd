namespace LanternDrift.Workshop;

/// <summary>What somebody plays in a section: a text for each bar.</summary>
public sealed class Row(Line line, string who)
{
    private readonly List<string> _bars = [];

    public Line Line => line;

    public string Who => who;

    public IReadOnlyList<string> Bars => _bars;

    /// <summary>Adds a cell as it stands between two '|'.</summary>
    /// <param name="length">Bars in the section.</param>
    public void Add(Line at, string cell, int length)
    {
        switch (cell)
        {
            case "":
                throw at.Wrong("a bar is empty; a silent one is written '.'");
            case "%" or "..." when _bars.Count == 0:
                throw at.Wrong($"'{cell}' repeats what stands before it, but this is the first bar");
            case "%":
                _bars.Add(_bars[^1]);
                break;
            case "...":
                RepeatUntil(length);
                break;
            default:
                _bars.Add(cell);
                break;
        }
    }

    private void RepeatUntil(int length)
    {
        var given = _bars.ToArray();
        while (_bars.Count < length)
            _bars.Add(given[_bars.Count % given.Length]);
    }
}
