namespace LanternDrift.Tests;

/// <summary>The game's own tables, read once.</summary>
internal static class Shipped
{
    private static readonly Tables _tables = Tables.Load(FindFolder());

    /// <summary>A set of its own each time, so that a test may change it.</summary>
    public static Tables Tables => CopyTo(new Tables());

    public static Tables CopyTo(Tables tables)
    {
        foreach (var table in _tables.Loaded)
            tables.Set(table);

        return tables;
    }

    /// <summary>Adds rows to a table, in place of those with the same keys.</summary>
    public static Tables With<T>(this Tables tables, params T[] rows) where T : unmanaged, IRecord
    {
        var added = Table.Of<T>(rows);
        var ids = tables[RecordType.Of<T>()]?.Ids ?? default;
        return tables.Set<T>([.. tables.All<T>().Where((_, row) => added.RowOf(ids[row]) < 0), .. rows]);
    }

    private static string FindFolder()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "LanternDrift.slnx")))
            folder = folder.Parent!;

        return Path.Combine(folder.FullName, "content/AddressableBundle/GameData");
    }
}
