/*
 * Checks the static table lookups against a small content folder that is built for each test, so
 * that the expected values are known down to the row. The constructor hands that folder to a
 * BridgeRun, LoadTables reads the tables from it, and the lookups are then called directly. What
 * they answer depends on the load: before it they fall back to defaults or queue callbacks, after
 * it they find rows.
 */
using static LanternDrift.Client.GameDataManager;

namespace LanternDrift.Tests;

public sealed class GameDataManagerTests : IDisposable
{
    /// <summary>
    /// The IDs are out of order and the value 7 occurs twice, which tells file order from sorted
    /// order and a first match from a later one. The var_float table is present but empty, and the
    /// box row has no Weights.
    /// </summary>
    private readonly TempFolder _content = TempFolder.WithContent(
        Table("var_int", """[{ "ID": 5, "Value": 0 }, { "ID": -1, "Value": 7 }, { "ID": 2, "Value": 7 }]"""),
        Table("var_float", "[]"),
        Table("box", """[{ "ID": 1, "Count": [1, 3] }]"""),
        Text("text_english"), Text("text_d_english"),
        Text("text_chinesesimplified"), Text("text_d_chinesesimplified"),
        Text("text_chinesetraditional"), Text("text_d_chinesetraditional"));

    private readonly BridgeRun _run;

    public GameDataManagerTests() => _run = new BridgeRun(_content);

    public void Dispose()
    {
        _run.Dispose();
        _content.Dispose();
    }

    /// <summary>
    /// Codes 10 and 0 both lead to English. Each text row holds its own table's name as Contents,
    /// so the text that comes back tells which file was read, whatever the record type is called.
    /// </summary>
    [Theory]
    [InlineData(10, "english")]
    [InlineData(0, "english")]
    [InlineData(40, "chinesesimplified")]
    [InlineData(41, "chinesetraditional")]
    public void The_stored_language_is_read_through_the_same_two_record_types(int code, string language)
    {
        Preferences.Set("ClientOption_Language", code);
        _run.LoadTables();

        Assert.Equal($"text_{language}", GetData<CDatasetText_chinesetraditionalData>("file")?.Contents.Text);
        Assert.Equal($"text_d_{language}", GetData<CDatasetText_d_chinesetraditionalData>("file")?.Contents.Text);
    }

    [Fact]
    public void Rows_are_found_counted_and_listed()
    {
        _run.LoadTables();

        // The bits of uint.MaxValue are those of -1, so this finds the row with ID -1.
        Assert.Equal(7, GetData<CDatasetVar_intData>(uint.MaxValue)?.Value);
        // A stored 0 is returned as it is and not replaced by the default 9; key 6 has no row and
        // does get the default.
        Assert.Equal((0, 9), (GetVarInt(GlobalEnum.eVarIntKey.POWER_INCREASE_TIME, 9), GetVarInt(6, 9)));
        Assert.Equal(-1, FindData<CDatasetVar_intData>(row => row.Value == 7)?.ID);
        Assert.Equal(3, GetTableCount<CDatasetVar_intData>());
        Assert.Equal([5, -1, 2], GetTableIntIDs<CDatasetVar_intData>()!);
        // An empty table gives null here, not an empty list.
        Assert.Null(GetTableIntIDs<CDatasetVar_floatData>());

        var box = GetData<CDatasetBoxData>(1)!.Value;
        Assert.Equal([1, 3], box.Count._Array!);
        Assert.Null(box.Weights._Array);
    }

    [Fact]
    public void A_walk_stops_when_told_and_is_not_disturbed_by_another_walk_of_its_table()
    {
        _run.LoadTables();
        List<int> seen = [];

        // Returning true ends a walk, so the inner one runs through all rows. If both shared a
        // position, the outer walk would lose its place; the limit of 5 keeps such a failure from
        // looping forever.
        LoopTable<CDatasetVar_intData>(row =>
        {
            seen.Add(row.ID);
            LoopTable<CDatasetVar_intData>(_ => false);
            return row.ID == -1 || seen.Count > 5;
        });

        Assert.Equal([5, -1], seen);
    }

    [Fact]
    public void A_lookup_before_the_tables_are_loaded_says_so_in_every_run_and_works_afterwards()
    {
        const string Missing = "Missing table native class CDatasetVar_intData";
        _run.ExpectError(Missing);

        // Restart is the loop's step and comes after the checks. Log lines add up over the runs,
        // so the message must be there once after run 1 and twice after run 2.
        for (var run = 1; run <= 2; run++, _run.Restart())
        {
            Assert.Equal(9, GetVarInt(2, 9));
            _run.LoadTables();
            Assert.Equal(7, GetVarInt(2, 9));
            Assert.Equal(run, _run.LogLines.Count(line => line.Text == Missing));
        }
    }

    [Fact]
    public void A_callback_runs_once_at_the_next_finish_or_at_once_when_the_tables_are_there()
    {
        List<string> calls = [];
        AddLoadFinishEvent(() => calls.Add($"queued {GetVarInt(2)}"));
        AddLoadFinishEvent(null);
        _run.LoadTables();
        AddLoadFinishEvent(() => calls.Add("at once"));
        // From here callbacks wait again. The second load must run the new one only, since the
        // earlier two have had their turn.
        ResetLoaded();
        AddLoadFinishEvent(() => calls.Add("next run"));
        Assert.Equal(["queued 7", "at once"], calls);

        _run.LoadTables();
        Assert.Equal(["queued 7", "at once", "next run"], calls);
    }

    [Fact]
    public void A_failing_callback_does_not_leave_the_later_ones_waiting()
    {
        _run.ExpectError("broken label");
        var reached = false;
        // Registered first, so that it throws before the second callback is reached.
        AddLoadFinishEvent(() => throw new InvalidOperationException("broken label"));
        AddLoadFinishEvent(() => reached = true);

        _run.LoadTables();

        Assert.True(reached && _run.Logged("Load All Table Finish !"));
    }

    [Fact]
    public void Files_that_could_not_be_loaded_are_named_and_other_languages_are_not_among_them()
    {
        _run.LoadTables();

        Assert.Contains("actor_lv", MissingFiles);
        Assert.DoesNotContain(MissingFiles, file => file.Contains("text_") || file == "box");
        Assert.Contains(_run.LogLines, line => line.Level == LogLevel.Warn && line.Text.Contains("actor_lv"));
    }

    private static (string, string) Table(string name, string json) => ($"AddressableBundle/GameData/{name}.json", json);

    /// <summary>
    /// With two dollar signs only doubled braces are filled in, so the single ones stay JSON.
    /// </summary>
    private static (string, string) Text(string name) => Table(name, $$"""[{ "ID": "file", "Contents": "{{name}}" }]""");
}
