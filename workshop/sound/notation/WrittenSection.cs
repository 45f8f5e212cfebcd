namespace LanternDrift.Workshop;

/// <summary>A section as it stands in a score.</summary>
/// <param name="like">Rows taken over from another section.</param>
public sealed class WrittenSection(Line line, string name, int bars, double louder, IEnumerable<Row> like)
{
    private readonly List<Row> _rows = [.. like];

    public string Name => name;

    public int Bars => bars;

    /// <summary>In decibels.</summary>
    public double Louder => louder;

    public IReadOnlyList<Row> Rows => _rows;

    public Row? RowOf(string who) => _rows.Find(row => row.Who == who);

    public void Silence(string who) => _rows.RemoveAll(row => row.Who == who);

    public void Write(Line at, string who, string[] cells)
    {
        // A second row of the same player goes on where the first ended; one taken over from another section gives way.
        var row = RowOf(who);
        if (row is null || row.Line.Number < line.Number)
        {
            Silence(who);
            row = new Row(at, who);
            _rows.Add(row);
        }

        foreach (var cell in cells)
            row.Add(at, cell, bars);
    }
}
