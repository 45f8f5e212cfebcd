using System.Text.Json.Nodes;

namespace LanternDrift.Tests;

/// <summary>The game's content in a folder of its own, to be broken by one test after another.</summary>
public sealed class ContentCopy : IDisposable
{
    public const string TablesFolder = "AddressableBundle/GameData";

    private readonly TempFolder _folder = new();
    private readonly HashSet<string> _changed = [];

    public ContentCopy()
    {
        foreach (var path in Directory.GetFiles(Original, "*", SearchOption.AllDirectories))
            Restore(Path.GetRelativePath(Original, path));

        Known = [.. Checker.Check(Review())];
    }

    public static string Original { get; } = Folders.FindContent();

    public string TablesPath => Path.Combine(_folder.Path, TablesFolder);

    private HashSet<Finding> Known { get; }

    public Review Review() => new(_folder.Path);

    /// <summary>What the checker finds that it didn't find before the changes.</summary>
    public Finding[] NewFindings() => [.. Checker.Check(Review()).Where(finding => !Known.Contains(finding))];

    /// <summary>Replaces a file; null removes it.</summary>
    public void Write(string path, string? text)
    {
        _changed.Add(path);
        if (text is null) File.Delete(Path.Combine(_folder.Path, path));
        else _folder.Write(path, text);
    }

    /// <summary>
    /// Sets fields, written as JSON with single quotes, in a row that is added if need be. Null removes the row.
    /// </summary>
    public void Edit(string table, string key, string? fields)
    {
        var path = $"{TablesFolder}/{table}.json";
        var rows = JsonNode.Parse(File.ReadAllText(Path.Combine(_folder.Path, path)))!.AsArray();
        var keyField = RecordType.ByTableName(table)!.Fields[0].Name;
        var row = rows.FirstOrDefault(row => $"{row![keyField]}" == key);
        if (row is null) rows.Add(row = new JsonObject { [keyField] = int.TryParse(key, out var id) ? id : key });
        if (fields is null) rows.Remove(row);
        foreach (var (name, value) in JsonNode.Parse($"{{{fields?.Replace('\'', '"')}}}")!.AsObject())
            row[name] = value!.DeepClone();

        Write(path, rows.ToJsonString());
    }

    public void Undo()
    {
        var tables = Directory.GetFiles(TablesPath).Select(path => Path.GetRelativePath(_folder.Path, path));
        foreach (var path in _changed.Union(tables))
            Restore(path);

        _changed.Clear();
    }

    public void Dispose() => _folder.Dispose();

    private void Restore(string path)
    {
        var from = Path.Combine(Original, path);
        var to = Path.Combine(_folder.Path, path);
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        if (File.Exists(from)) File.Copy(from, to, overwrite: true);
        else File.Delete(to);
    }
}
