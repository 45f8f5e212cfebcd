/*
 * Loads tables from JSON into a store through its named calls and reads rows back as a client
 * would. Setup hands over the JSON and returns the table's index, which the lookups by key, the
 * count and the walk all need. Arguments are packed without padding, and some replies overwrite an
 * argument in place.
 */
using System.Runtime.InteropServices;

namespace LanternDrift.Tests;

public sealed class TableStoreTests : IDisposable
{
    private const string Prefabs = nameof(CDatasetRes_prefabData);

    private readonly FakeClient _client = new();
    private readonly nint _store;

    public TableStoreTests() => _store = _client.New("GameDataManager");

    public void Dispose() => _client.Dispose();

    [Fact]
    public void Files_and_classes_are_listed_in_pairs_with_both_text_classes()
    {
        var info = _client.Call(_store, "GetTableInfo");
        var files = info.Array<nint>(0).Select(name => Marshal.PtrToStringUTF8(name));
        // Names and files pair up by position alone, and a class listed twice would make the
        // dictionary throw.
        var fileByClass = info.Array<nint>(16).Select(name => Marshal.PtrToStringUTF8(name)!).Zip(files).ToDictionary();

        Assert.Equal("actor_lv", fileByClass["CDatasetActor_lvData"]);
        Assert.Equal("text_chinesetraditional", fileByClass["CDatasetText_chinesetraditionalData"]);
        Assert.Equal("text_d_chinesetraditional", fileByClass["CDatasetText_d_chinesetraditionalData"]);
    }

    [Fact]
    public void Rows_are_found_counted_and_walked_in_file_order_and_bad_ones_are_logged()
    {
        Assert.Equal(-1, IndexOf(Prefabs));
        var table = Setup(Prefabs, """[{ "ID": 9, "Path": "nine" }, { "ID": 9 }, { "ID": -1, "Path": "last" }]""");

        // The first row with a key wins: the second 9 is logged and left out, so the count is 2,
        // and the walk keeps the file's order, with −1 last.
        Assert.Equal(["2 res_prefab.json, row 9, ID: an earlier row has the same key"], _client.Log);
        Assert.Equal("nine", Find(table, 9)?.Path.Text);
        Assert.Null(Find(table, 8));
        Assert.Equal(2, _client.Call(_store, "GetTableCountC", table).At<int>(4));
        Assert.Equal([9, -1], _client.Call(_store, "GetTableIntIDsC", table).Array<int>(4));

        var first = Next(table, 0);
        var second = Next(table, first.At<nint>(4));
        Assert.Equal([9, -1], new[] { first, second }.Select(step => step.Record<CDatasetRes_prefabData>(4)!.Value.ID));
        // The address of the last row leads to 0, the end, and so does an address that isn't the
        // start of a row.
        Assert.Equal(0, Next(table, second.At<nint>(4)).At<nint>(4));
        Assert.Equal(0, Next(table, first.At<nint>(4) + 1).At<nint>(4));
    }

    [Fact]
    public void Texts_are_found_by_keys_of_any_length()
    {
        // 200 of these characters take 600 bytes in UTF-8. The single character below is a
        // beginning of the key and must not match, and a null pointer finds nothing.
        var key = new string('鍵', 200);
        var table = Setup(nameof(CDatasetText_chinesetraditionalData), $$"""[{ "ID": "{{key}}", "Contents": "long" }]""");
        string? Text(object id) =>
            _client.Call(_store, "GetDataByString", table, id).Record<CDatasetText_chinesetraditionalData>(12)?.Contents.Text;

        Assert.Equal("long", Text(key));
        Assert.Null(Text("鍵"));
        Assert.Null(Text((nint)0));
    }

    [Fact]
    public void A_table_set_up_again_keeps_its_index_and_old_copies_stay_readable()
    {
        var table = Setup(Prefabs, """[{ "ID": 1, "Path": "before" }]""");
        var copy = Find(table, 1);

        Assert.Equal(table, Setup(Prefabs, """[{ "ID": 1, "Path": "after" }]"""));
        // The copy holds its text outside the collector's sight, so a forced collection shows
        // whether the first set-up's text is still kept.
        GC.Collect();

        Assert.Equal(("before", "after"), (copy?.Path.Text, Find(table, 1)?.Path.Text));
    }

    [Fact]
    public void A_table_without_a_class_is_ignored_with_a_warning()
    {
        _client.Call(_store, "SetupTable", (nint)0, "[]");

        Assert.StartsWith("1 ", Assert.Single(_client.Log));
    }

    private int Setup(string className, string json)
    {
        _client.Call(_store, "SetupTable", className, json);
        return IndexOf(className);
    }

    /// <summary>
    /// The −1 passed in is the slot for the answer, right after the 8-byte name, and still reads −1
    /// when there is no such table.
    /// </summary>
    private int IndexOf(string className) => _client.Call(_store, "GetTableIndexByName", className, -1).At<int>(8);

    private CDatasetRes_prefabData? Find(int table, int id) =>
        _client.Call(_store, "GetDataByInt", table, id).Record<CDatasetRes_prefabData>(8);

    /// <summary>
    /// The row passed in is replaced by the next one at offset 4; 0 asks for the first row.
    /// </summary>
    private FakeClient.Reply Next(int table, nint row) => _client.Call(_store, "LoopByTableIndex", table, row);
}
