namespace LanternDrift.Records;

/// <summary>Where the formulas find their rows: a <see cref="Tables"/> set, or the client's way through the library.</summary>
public interface IRecordSource
{
    T? Find<T>(int id) where T : unmanaged, IRecord;
}

/// <summary>A set of tables, one for each record type. A table that isn't there reads as empty.</summary>
public sealed class Tables : IRecordSource
{
    private readonly Table?[] _tables = new Table?[RecordType.All.Count];
    private readonly List<TableProblem> _problems = [];

    /// <summary>What <see cref="Load"/> refused. The other rows are there.</summary>
    public IReadOnlyList<TableProblem> Problems => _problems;

    public IEnumerable<Table> Loaded => _tables.OfType<Table>();

    public Table? this[RecordType type] => _tables[type.Index];

    /// <summary>By <see cref="RecordType.Index"/>; null for any other number.</summary>
    public Table? this[int index] => (uint)index < _tables.Length ? _tables[index] : null;

    /// <summary>Reads every ".json" file of a folder. Each language's texts come under their own record type.</summary>
    public static Tables Load(string folder) =>
        Read(Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal)
            .Select(path => (path, HeldFile.Insist(() => File.ReadAllBytes(path)))));

    /// <summary>The same for files that are at hand.</summary>
    public static Tables Read(IEnumerable<(string Path, byte[] Bytes)> files)
    {
        var tables = new Tables();
        foreach (var (path, bytes) in files)
        {
            var file = Path.GetFileName(path);
            if (RecordType.ByTableName(Path.GetFileNameWithoutExtension(path)) is { } type)
                tables.Set(TableReader.Read(type, file, bytes, tables._problems));
            else
                tables._problems.Add(new TableProblem(file, "", "", "no table has this name"));
        }

        return tables;
    }

    /// <summary>Adds a table, or replaces the one of its type.</summary>
    public Tables Set(Table table)
    {
        _tables[table.Type.Index] = table;
        return this;
    }

    /// <inheritdoc cref="Set(Table)"/>
    public Tables Set<T>(params ReadOnlySpan<T> rows) where T : unmanaged, IRecord => Set(Table.Of(rows));

    public T? Find<T>(int id) where T : unmanaged, IRecord =>
        this[RecordType.Of<T>()] is { } table ? table.Record<T>(table.RowOf(id)) : null;

    public T? Find<T>(uint id) where T : unmanaged, IRecord => Find<T>((int)id);

    public T? Find<T>(string key) where T : unmanaged, IRecord =>
        this[RecordType.Of<T>()] is { } table ? table.Record<T>(table.RowOf(key)) : null;

    /// <summary>A row that has to be there.</summary>
    /// <exception cref="KeyNotFoundException">It isn't.</exception>
    public T Get<T>(int id) where T : unmanaged, IRecord =>
        Find<T>(id) ?? throw new KeyNotFoundException($"The table {RecordType.Of<T>().TableName} has no row {id}.");

    /// <inheritdoc cref="Get{T}(int)"/>
    public T Get<T>(uint id) where T : unmanaged, IRecord => Get<T>((int)id);

    /// <summary>The rows in file order.</summary>
    public IReadOnlyList<T> All<T>() where T : unmanaged, IRecord => this[RecordType.Of<T>()]?.Records<T>() ?? [];
}
