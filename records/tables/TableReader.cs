using System.Buffers;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace LanternDrift.Records;

/// <summary>Something refused in a table file. Key and field are empty where the trouble is a whole file or row.</summary>
public sealed record TableProblem(string File, string Key, string Field, string Reason)
{
    public override string ToString() =>
        $"{File}{(Key == "" ? "" : $", row {Key}")}{(Field == "" ? "" : $", {Field}")}: {Reason}";
}

/// <summary>
/// Reads a table file: a JSON array of objects with the record's field names. A missing field is 0, the empty text or the
/// empty list. A row with an unknown field, a value of the wrong type or a repeated key is refused; the other rows stay.
/// </summary>
public ref struct TableReader
{
    private readonly RecordType _type;
    private readonly string _file;
    private readonly ICollection<TableProblem> _problems;
    private readonly ArrayBufferWriter<byte> _rows = new();
    private readonly ArrayBufferWriter<byte> _list = new();
    private readonly ArrayBufferWriter<byte> _text = new();
    private readonly HashSet<string> _keys = [];
    private readonly List<(string Field, string Reason)> _faults = [];
    private Utf8JsonReader _json;

    private TableReader(RecordType type, string file, ReadOnlySpan<byte> utf8, ICollection<TableProblem> problems)
    {
        _type = type;
        _file = file;
        _problems = problems;
        _json = new Utf8JsonReader(utf8.StartsWith("\uFEFF"u8) ? utf8[3..] : utf8);
    }

    /// <summary>Never throws for what the file holds: where the JSON itself breaks, the rows before that place stay.</summary>
    public static Table Read(RecordType type, string file, ReadOnlySpan<byte> utf8, ICollection<TableProblem> problems)
    {
        var reader = new TableReader(type, file, utf8, problems);
        try
        {
            reader.ReadRows();
        }
        catch (JsonException broken)
        {
            problems.Add(new TableProblem(file, "", "", $"no valid JSON from line {broken.LineNumber + 1} on"));
        }
        catch (InvalidOperationException)
        {
            problems.Add(new TableProblem(file, "", "", $"no valid Unicode near byte {reader._json.TokenStartIndex}"));
        }

        return new Table(type, reader._rows.WrittenSpan);
    }

    /// <summary>False for a file whose JSON breaks somewhere or is no list, so that an unknown number of rows is lost.</summary>
    public static bool IsWhole(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text.AsMemory().TrimStart('\uFEFF'));
            return document.RootElement.ValueKind == JsonValueKind.Array;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private void ReadRows()
    {
        if (Next() != JsonTokenType.StartArray)
        {
            _problems.Add(new TableProblem(_file, "", "", "must be a list of rows in [ ]"));
            return;
        }

        for (var number = 1; Next() != JsonTokenType.EndArray; number++)
            ReadRow(number);

        // Throws when something follows the list.
        _json.Read();
    }

    private void ReadRow(int number)
    {
        if (_json.TokenType != JsonTokenType.StartObject)
        {
            _problems.Add(new TableProblem(_file, $"#{number}", "", "must be an object in { }"));
            _json.Skip();
            return;
        }

        var row = _rows.GetSpan(_type.Size)[.._type.Size];
        row.Clear();
        ReadFields(row);

        // The key can stand anywhere in its row, so faults are told only now. Without a key a row goes by its number.
        var keyField = _type.Fields[0].Name;
        var key = _type.HasTextKey ? MemoryMarshal.Read<SStr>(row).Text : MemoryMarshal.Read<int>(row).ToString();
        if (_faults.Count == 0 && !_keys.Add(key)) _faults.Add((keyField, "an earlier row has the same key"));
        if (_faults.Count == 0) _rows.Advance(row.Length);
        foreach (var (field, reason) in _faults)
            _problems.Add(new TableProblem(_file, key is "" or "0" ? $"#{number}" : key, field, reason));
        _faults.Clear();
    }

    private void ReadFields(Span<byte> row)
    {
        Span<bool> seen = stackalloc bool[_type.Fields.Count];
        var index = -1;
        while (Next() == JsonTokenType.PropertyName)
        {
            index = FindField(index + 1);
            if (index < 0 || seen[index])
            {
                _faults.Add((_json.GetString()!, index < 0 ? "this table has no such field" : "stands twice in this row"));
                _json.Skip();
                continue;
            }

            seen[index] = true;
            var field = _type.Fields[index];
            Next();
            if (!ReadValue(field.Kind, row[field.Offset..])) _faults.Add((field.Name, $"must be {Describe(field.Kind)}"));
        }
    }

    // Files mostly keep the declared order, so the search starts behind the field before.
    private readonly int FindField(int start)
    {
        var fields = _type.Fields;
        for (var step = 0; step < fields.Count; step++)
        {
            var index = (start + step) % fields.Count;
            if (_json.ValueTextEquals(fields[index].Utf8Name)) return index;
        }

        return -1;
    }

    /// <summary>Reads past the value that stands here, whether it fits or not.</summary>
    private bool ReadValue(FieldKind kind, Span<byte> target)
    {
        switch (kind, _json.TokenType)
        {
            case (FieldKind.Int, JsonTokenType.Number):
                return _json.TryGetInt32(out var whole) && MemoryMarshal.TryWrite(target, whole);
            case (FieldKind.Float, JsonTokenType.Number):
                return _json.TryGetSingle(out var real) && float.IsFinite(real) && MemoryMarshal.TryWrite(target, real);
            case (FieldKind.Text, JsonTokenType.String):
                var text = _text.GetSpan(_json.ValueSpan.Length);
                return MemoryMarshal.TryWrite(target, new SStr(text[.._json.CopyString(text)]));
            case (FieldKind.IntList, JsonTokenType.StartArray):
                return ReadList<int>(FieldKind.Int, target);
            case (FieldKind.FloatList, JsonTokenType.StartArray):
                return ReadList<float>(FieldKind.Float, target);
            case (FieldKind.TextList, JsonTokenType.StartArray):
                return ReadList<SStr>(FieldKind.Text, target);
            default:
                _json.Skip();
                return false;
        }
    }

    private unsafe bool ReadList<T>(FieldKind element, Span<byte> target) where T : unmanaged
    {
        var fits = true;
        _list.Clear();
        while (Next() != JsonTokenType.EndArray)
        {
            fits &= ReadValue(element, _list.GetSpan(sizeof(T)));
            _list.Advance(sizeof(T));
        }

        return fits && MemoryMarshal.TryWrite(target, Image.Of(MemoryMarshal.Cast<byte, T>(_list.WrittenSpan)));
    }

    private JsonTokenType Next()
    {
        _json.Read();
        return _json.TokenType;
    }

    private static string Describe(FieldKind kind) => kind switch
    {
        FieldKind.Int => "a whole number",
        FieldKind.Float => "a number",
        FieldKind.Text => "a text",
        FieldKind.IntList => "a list of whole numbers",
        FieldKind.FloatList => "a list of numbers",
        _ => "a list of texts",
    };
}
