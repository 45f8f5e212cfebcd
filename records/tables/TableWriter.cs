using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace LanternDrift.Records;

/// <summary>Writes a table as its authors do: one row a line, in the record's field order, zero and empty left out.</summary>
public static class TableWriter
{
    // Chinese and quotation marks stay readable; these files are never put into a web page.
    private static readonly JsonSerializerOptions _readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string Format(Table table) =>
        $"[{string.Join(',', Enumerable.Range(0, table.Count).Select(row => "\n" + FormatRow(table, row)))}\n]\n";

    private static string FormatRow(Table table, int row)
    {
        var fields =
            from field in table.Type.Fields
            let value = FormatValue(table.Value(row, field))
            where value is not ("0" or "\"\"" or "[]")
            select $"\"{field.Name}\": {value}";
        return $"{{{string.Join(", ", fields)}}}";
    }

    private static string FormatValue(object value) => value switch
    {
        SStr text => JsonSerializer.Serialize(text.Text, _readable),
        IEnumerable list => $"[{string.Join(", ", list.Cast<object>().Select(FormatValue))}]",
        _ => $"{value}",
    };
}
