namespace LanternDrift.Workshop;

/// <summary>Puts a text into the files of all three languages, which stay sorted by key so that additions rarely meet.</summary>
public static class TextFiles
{
    private static readonly string[] _languages = ["english", "chinesesimplified", "chinesetraditional"];

    /// <summary>
    /// Adds or replaces texts, each given as its key and its three wordings. Writes nothing when one is refused.
    /// </summary>
    /// <exception cref="FormatException">A text is incomplete, or a file has rows that writing it would lose.</exception>
    public static void Set(string folder, IEnumerable<string[]> texts)
    {
        var files = new Dictionary<string, SortedDictionary<string, string>>();
        foreach (var text in texts)
        {
            if (text is not [var key, _, _, _] || text.Contains(""))
                throw new FormatException($"\"{string.Join(" | ", text)}\" is not: key, English, simplified, traditional.");

            var spoken = key.StartsWith("dialogue_", StringComparison.Ordinal)
                || key.StartsWith("tutorial_", StringComparison.Ordinal);
            foreach (var (index, language) in _languages.Index())
            {
                var path = Path.Combine(folder, $"{(spoken ? "text_d_" : "text_")}{language}.json");
                if (!files.TryGetValue(path, out var rows)) files[path] = rows = Read(path);
                rows[key] = text[index + 1];
            }
        }

        foreach (var (path, rows) in files)
        {
            var records = rows.Select(row => new CDatasetText_englishData { ID = new(row.Key), Contents = new(row.Value) });
            File.WriteAllText(path, TableWriter.Format(Table.Of([.. records])));
        }
    }

    // All six text tables have the same two fields, so one record type serves for reading and writing them.
    private static SortedDictionary<string, string> Read(string path)
    {
        var problems = new List<TableProblem>();
        var type = RecordType.Of<CDatasetText_englishData>();
        var table = TableReader.Read(type, Path.GetFileName(path), File.ReadAllBytes(path), problems);
        if (problems.Count > 0) throw new FormatException($"Mend this first:\n{string.Join('\n', problems)}");

        var rows = new Tables().Set(table).All<CDatasetText_englishData>();
        return new(rows.ToDictionary(row => row.ID.Text, row => row.Contents.Text), StringComparer.Ordinal);
    }
}
