namespace LanternDrift.Workshop;

/// <summary>One field of one row, for the rules that treat all tables alike.</summary>
internal readonly record struct Cell(Table Table, int Row, RecordField Field)
{
    public string File => Table.Type.TableName + ".json";

    public string Key => $"{Table.Value(Row, Table.Type.Fields[0])}";

    public string Text => $"{Value}";

    public int Number => (int)Value;

    /// <summary>The ids that it names. A single 0 names nothing; in a list it would be looked up.</summary>
    public IReadOnlyList<int> Ids => Value switch
    {
        SVecI list => list,
        int id and not 0 => [id],
        _ => Array.Empty<int>(),
    };

    /// <summary>How many values it holds: 0 for zero and for the empty text.</summary>
    public int Count => Value switch
    {
        SVecI list => list.Count,
        SVecF list => list.Count,
        SVecS list => list.Count,
        SStr { IsEmpty: true } or 0 or 0f => 0,
        _ => 1,
    };

    private object Value => Table.Value(Row, Field);

    /// <summary>Another field of the same row.</summary>
    public Cell this[string name] => this with { Field = Table.Type.Fields.Single(other => other.Name == name) };
}
