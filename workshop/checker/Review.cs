/*
 * Loads the tables and the content files once and lends them to the rules, together with lookups
 * and ways to report. Apply runs one rule at a time: the rule calls Report, Require or RequireRow,
 * which fill one shared list, and Apply turns that list into findings. Cells lets a rule walk
 * columns by name; a misspelt table or field throws there instead of being passed over.
 */
using System.Runtime.CompilerServices;

namespace LanternDrift.Workshop;

/// <summary>One look at a content folder: what the rules read, and where they put what they find.</summary>
public sealed class Review
{
    /// <summary>
    /// Holds the problems of the rule now running, so rules can't be applied inside one another or
    /// in parallel.
    /// </summary>
    private readonly List<TableProblem> _found = [];

    public Review(string contentFolder)
    {
        Tables = Tables.Load(Path.Combine(contentFolder, "AddressableBundle/GameData"));
        Files = new ContentFiles(contentFolder);
    }

    internal Tables Tables { get; }

    internal ContentFiles Files { get; }

    internal IEnumerable<Finding> Apply(Action<Review> rule)
    {
        _found.Clear();
        rule(this);
        // Copied into a new collection, since the next Apply clears the list. Equal problems are
        // told once, even if a rule meets the same row on several ways.
        return [.. _found.Distinct().Select(problem => new Finding(rule.Method.Name, problem))];
    }

    internal IReadOnlyList<T> All<T>() where T : unmanaged, IRecord => Tables.All<T>();

    internal T? Find<T>(int id) where T : unmanaged, IRecord => Tables.Find<T>(id);

    internal bool Has<T>(int id) where T : unmanaged, IRecord => Find<T>(id) is not null;

    /// <summary>
    /// A table that isn't loaded gives null here, and null &gt;= 0 is false, so it counts as having
    /// no such row.
    /// </summary>
    internal bool Has(string table, int id) => TableNamed(table)?.RowOf(id) >= 0;

    internal Table? TableNamed(string name) =>
        Tables[RecordType.ByTableName(name) ?? throw new ArgumentException($"There is no table {name}.")];

    /// <summary>The cells of some columns, written "table: Field Field".</summary>
    internal IEnumerable<Cell> Cells(params string[] columns) =>
        from line in columns
        let words = TextLines.Words(line)
        let table = TableNamed(words[0].TrimEnd(':'))
        where table is not null
        from name in words[1..]
        let field = table.Type.Fields.Single(field => field.Name == name)
        from row in Enumerable.Range(0, table.Count)
        select new Cell(table, row, field);

    internal void Report(string file, object key, string field, string reason) => _found.Add(new(file, $"{key}", field, reason));

    internal void Require(bool holds, Cell cell, string reason)
    {
        if (!holds) Report(cell.File, cell.Key, cell.Field.Name, reason);
    }

    internal void Require<T>(bool holds, T row, string field, string reason) where T : unmanaged, IRecord
    {
        // Reads the first four bytes of the row as its key, which holds only while the record's
        // first field is its int id.
        if (!holds) Report(FileOf<T>(), Unsafe.As<T, int>(ref row), field, reason);
    }

    /// <summary>Reports the row that should be there.</summary>
    internal void RequireRow<T>(int id, string why) where T : unmanaged, IRecord
    {
        if (!Has<T>(id)) Report(FileOf<T>(), id, "", $"add this row: {why}");
    }

    /// <summary>The lines of a file in lists/, each as its words.</summary>
    internal static IEnumerable<string[]> List(string name)
    {
        // The name is that of a resource embedded in this assembly; an unknown one yields null and
        // the reader throws.
        using var file = new StreamReader(typeof(Review).Assembly.GetManifestResourceStream(name)!);
        return TextLines.Of(file.ReadToEnd()).Select(line => TextLines.Words(line.Text));
    }

    private static string FileOf<T>() where T : unmanaged, IRecord => RecordType.Of<T>().TableName + ".json";
}
