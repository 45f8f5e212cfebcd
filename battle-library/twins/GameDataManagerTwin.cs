using System.Text;

namespace GameCenterPlugin;

/// <summary>The table store. A table's index is that of its record type, so it holds for as long as the process lives.</summary>
internal sealed class GameDataManagerTwin : Twin
{
    private const int LongestKeyOnStack = 128;

    // Record types for which the game ships no file.
    private static readonly string[] _unused =
    [
        "ai", "battle", "job", "math_expression", "scene_turngame", "soldier", "soldier_lv", "trait", "unlock_features",
        "unlock_type", "value_default", "world",
    ];

    private static readonly RecordType[] _listed = [.. RecordType.All.Where(type => !_unused.Contains(type.TableName))];
    private static readonly nint[] _fileNames = Texts(type => type.TableName);
    private static readonly nint[] _classNames = Texts(type => type.ClassName);

    public void GetTableInfo(Block block)
    {
        block.Write(0, NArray.Of<nint>(_fileNames));
        block.Write(16, NArray.Of<nint>(_classNames));
    }

    public void SetupTable(Block block)
    {
        if (RecordType.ByClassName(block.ReadText(0)) is not { } type)
        {
            Library.Log.Warning($"A table of the unknown class \"{block.ReadText(0)}\" was ignored");
            return;
        }

        // Every language arrives under the traditional Chinese classes, and we aren't told which one it is.
        var file = $"{type.TableName.Replace("chinesetraditional", "<language>")}.json";
        List<TableProblem> problems = [];
        Library.Tables.Set(TableReader.Read(type, file, block.ReadUtf8(8), problems));
        foreach (var problem in problems)
            Library.Log.Error(problem.ToString());
    }

    public void SetupTableFinish(Block _) =>
        Library.Log.Info($"{Library.Tables.Loaded.Count()} tables with {Library.Tables.Loaded.Sum(table => table.Count)} rows");

    public void GetTableIndexByName(Block block)
    {
        var type = RecordType.ByClassName(block.ReadText(0));
        block.Write(8, type is null || Library.Tables[type] is null ? -1 : type.Index);
    }

    public void GetDataByInt(Block block)
    {
        var id = block.Read<int>(4);
        block.Write(8, TableOf(block) is { } table ? Row(table, table.RowOf(id)) : 0);
    }

    public void GetDataByString(Block block)
    {
        var utf8 = block.ReadUtf8(4);
        var key = utf8.Length <= LongestKeyOnStack ? stackalloc char[LongestKeyOnStack] : new char[utf8.Length];
        key = key[..Encoding.UTF8.GetChars(utf8, key)];
        block.Write(12, TableOf(block) is { } table ? Row(table, table.RowOf(key)) : 0);
    }

    public void GetTableCountC(Block block) => block.Write(4, TableOf(block)?.Count ?? 0);

    public void GetTableIntIDsC(Block block) => block.Write(4, TableOf(block) is { } table ? NArray.Of(table.Ids.Span) : default);

    /// <summary>A row that isn't this table's, as after the table was set up anew in mid-walk, ends the walk.</summary>
    public void LoopByTableIndex(Block block)
    {
        var previous = block.Read<nint>(4);
        block.Write(4, TableOf(block) is { } table ? RowAfter(previous, table) : 0);
    }

    private static nint RowAfter(nint previous, Table table)
    {
        if (previous == 0) return Row(table, 0);

        var (row, rest) = Math.DivRem(previous - table.Address, table.Type.Size);
        return row >= 0 && rest == 0 ? Row(table, row + 1) : 0;
    }

    /// <summary>The row's address; 0 when the table has no such row.</summary>
    private static nint Row(Table table, nint row) => row >= 0 && row < table.Count ? table.Address + row * table.Type.Size : 0;

    private static nint[] Texts(Func<RecordType, string> text)
    {
        var addresses = GC.AllocateArray<nint>(_listed.Length, pinned: true);
        for (var i = 0; i < addresses.Length; i++)
            addresses[i] = new SStr(text(_listed[i])).Address;

        return addresses;
    }

    private Table? TableOf(Block block) => Library.Tables[block.Read<int>(0)];
}
