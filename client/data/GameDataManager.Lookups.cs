/*
 * Looks up rows by record type. The name of T gives the library's table index, and the native
 * functions declared at the end take that index. Lookups first go through InitialTableIndexCache,
 * which has Resolve ask for an index not yet known and keeps it in TableIndexCache. Rows arrive as
 * native pointers and are turned into structs here, so callers never hold a pointer. Kept indices
 * last until _forgetIndices is invoked after quitting.
 */
namespace LanternDrift.Client;

// Rows come as copies. A missing row is null without a word; a missing table is logged at every lookup.
public sealed partial class GameDataManager
{
    private const int Unresolved = -1;

    /// <summary>
    /// Collects one reset from each TableIndexCache in use, as there is no other list of them. Null
    /// until the first lookup.
    /// </summary>
    private static Action? _forgetIndices;

    /// <summary>These tables, as <see cref="Formulas"/> takes them.</summary>
    public static IRecordSource Records { get; } = new RecordSource();

    public static T? GetData<T>(int id) where T : unmanaged, IRecord
    {
        if (!InitialTableIndexCache<T>(out var table)) return null;

        // The answer's values are numbered from v0 in argument order: table, id, row. So v2 is the
        // row that went in as default.
        var answer = GetDataByInt.DoInOut(_instance!, table, id, default);
        return Copy<T>(answer.v2);
    }

    public static T? GetData<T>(uint id) where T : unmanaged, IRecord => GetData<T>((int)id);

    public static T? GetData<T>(string? id) where T : unmanaged, IRecord
    {
        if (!InitialTableIndexCache<T>(out var table)) return null;

        var answer = GetDataByString.DoInOut(_instance!, table, Native.ToNString(id), default);
        return Copy<T>(answer.v2);
    }

    /// <summary>The first row, in file order, that the test accepts. The test may make any lookup or walk.</summary>
    public static T? FindData<T>(Func<T, bool> match) where T : unmanaged, IRecord
    {
        if (!InitialTableIndexCache<T>(out var table)) return null;

        // A null row asks for the first one, and a null answer ends the walk.
        for (var row = NextRow(table, default); row.IsNotNull(); row = NextRow(table, row))
        {
            var record = row.ToStruct<T>();
            if (match(record)) return record;
        }

        return null;
    }

    /// <summary>Passes the rows in file order until the callback returns true.</summary>
    public static void LoopTable<T>(Func<T, bool> callback) where T : unmanaged, IRecord => FindData(callback);

    public static int GetTableCount<T>() where T : unmanaged, IRecord =>
        InitialTableIndexCache<T>(out var table) ? GetTableCountC.DoInOut(_instance!, table, 0).v1 : 0;

    /// <summary>Null for a table without rows.</summary>
    public static int[]? GetTableIntIDs<T>() where T : unmanaged, IRecord
    {
        if (!InitialTableIndexCache<T>(out var table)) return null;

        var answer = GetTableIntIDsC.DoInOut(_instance!, table, default);
        return answer.v1.GetArray<int>();
    }

    /// <summary>
    /// The default stands in only for a missing row: a stored 0 comes back as 0, even with a
    /// default of 5.
    /// </summary>
    public static int GetVarInt(int key, int defaultValue = 0) => GetData<CDatasetVar_intData>(key)?.Value ?? defaultValue;

    public static int GetVarInt(GlobalEnum.eVarIntKey key, int defaultValue = 0) => GetVarInt((int)key, defaultValue);

    public static float GetVarFloat(int key, float defaultValue = 0) =>
        GetData<CDatasetVar_floatData>(key)?.Value ?? defaultValue;

    private static T? Copy<T>(NPtr row) where T : unmanaged => row.IsNull() ? null : row.ToStruct<T>();

    /// <summary>
    /// Looks at the manager again for each row, so that losing it in mid-walk ends the walk with a
    /// null row.
    /// </summary>
    private static NPtr NextRow(int table, NPtr row) =>
        _instance is { HasTwin: true } manager ? LoopByTableIndex.DoInOut(manager, table, row).v1 : default;

    /// <summary>True only while there is a manager to ask. An index below -1 means that the table will never come.</summary>
    private static bool InitialTableIndexCache<T>(out int index) where T : unmanaged, IRecord
    {
        if (TableIndexCache<T>.Index == Unresolved) Resolve<T>();
        index = TableIndexCache<T>.Index;
        // A kept index can outlast the manager, so both are tested. Callers rely on this where
        // they write _instance!.
        return index >= 0 && _instance is not null;
    }

    private static void Resolve<T>() where T : unmanaged, IRecord
    {
        var className = typeof(T).Name;
        if (_instance is not null)
        {
            var answer = GetTableIndexByName.DoInOut(_instance, Native.ToNString(className), Unresolved);
            // An answer of 7 is kept. With -1 the table stays Unresolved, and the next lookup asks
            // and logs again; -2 is kept, with no further question or log.
            TableIndexCache<T>.Index = answer.v1;
        }

        if (TableIndexCache<T>.Index < 0) Log.Error($"Missing table native class {className}");
    }

    private static class TableIndexCache<T>
    {
        public static int Index = Unresolved;

        /// <summary>
        /// Runs once for each T, when its Index is first used, so no reset is added twice.
        /// </summary>
        static TableIndexCache() => _forgetIndices += () => Index = Unresolved;
    }

    private sealed class RecordSource : IRecordSource
    {
        public T? Find<T>(int id) where T : unmanaged, IRecord => GetData<T>(id);
    }

    private sealed class GetTableIndexByName : TNativeCacheFunction<GameDataManager, GetTableIndexByName, NString, int>;

    private sealed class GetDataByInt : TNativeCacheFunction<GameDataManager, GetDataByInt, int, int, NPtr>;

    private sealed class GetDataByString : TNativeCacheFunction<GameDataManager, GetDataByString, int, NString, NPtr>;

    private sealed class GetTableCountC : TNativeCacheFunction<GameDataManager, GetTableCountC, int, int>;

    private sealed class GetTableIntIDsC : TNativeCacheFunction<GameDataManager, GetTableIntIDsC, int, NArray>;

    private sealed class LoopByTableIndex : TNativeCacheFunction<GameDataManager, LoopByTableIndex, int, NPtr>;
}
