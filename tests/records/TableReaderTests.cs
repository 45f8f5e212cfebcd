using System.Text;

namespace LanternDrift.Tests;

public sealed class TableReaderTests
{
    private readonly List<TableProblem> _problems = [];

    [Fact]
    public void All_six_field_types_are_read_and_rows_keep_their_file_order()
    {
        var tables = Read("\uFEFF" + """
            [ { "ID": 9 },
              { "TriggerObjs": ["a", "", "燈"], "Scene": "Mist\n\u4e2d", "BornPoint": [1.5, -2], "TriggerIDs": [4, 5], "ID": 2 } ]
            """);

        Assert.Empty(_problems);
        Assert.Equal([9, 2], tables.All<CDatasetStage_sceneData>().Select(row => row.ID));
        var scene = tables.Get<CDatasetStage_sceneData>(2);
        Assert.Equal("Mist\n中", scene.Scene);
        Assert.Equal([1.5f, -2f], scene.BornPoint.ToArray());
        Assert.Equal([4, 5], scene.TriggerIDs.ToArray());
        Assert.Equal(["a", "", "燈"], scene.TriggerObjs.Select(text => text.Text));
        Assert.Null(tables.Find<CDatasetStage_sceneData>(3));
    }

    [Theory]
    [InlineData("""{ "Colour": { "a": [1] }, "ID": 5 }""", "row 5, Colour: this table has no such field")]
    [InlineData("""{ "ID": 5, "Type": 1.5 }""", "row 5, Type: must be a whole number")]
    [InlineData("""{ "ID": 5, "Type": 3000000000 }""", "row 5, Type: must be a whole number")]
    [InlineData("""{ "ID": 5, "Scene": null }""", "row 5, Scene: must be a text")]
    [InlineData("""{ "ID": 5, "BornPoint": [1e60] }""", "row 5, BornPoint: must be a list of numbers")]
    [InlineData("""{ "ID": 5, "TriggerIDs": [1, [2], 3] }""", "row 5, TriggerIDs: must be a list of whole numbers")]
    [InlineData("""{ "ID": 5, "Type": 1, "Type": 2 }""", "row 5, Type: stands twice in this row")]
    [InlineData("""{ "ID": "five", "Type": 7 }""", "row #2, ID: must be a whole number")]
    [InlineData("""{ "ID": 1, "Type": 7 }""", "row 1, ID: an earlier row has the same key")]
    [InlineData("[5]", "row #2: must be an object in { }")]
    public void A_bad_row_is_refused_by_name_and_its_neighbours_stay(string row, string problem)
    {
        var tables = Read($$"""[{ "ID": 1 }, {{row}}, { "ID": 2 }]""");

        Assert.Equal($"scenes.json, {problem}", Assert.Single(_problems).ToString());
        Assert.Equal([(1, 0), (2, 0)], tables.All<CDatasetStage_sceneData>().Select(scene => (scene.ID, scene.Type)));
    }

    [Theory]
    [InlineData("", 0, "no valid JSON from line 1 on")]
    [InlineData("{}", 0, "must be a list of rows in [ ]")]
    [InlineData("[{\"ID\": 1},\n{\"ID\": 2", 1, "no valid JSON from line 2 on")]
    [InlineData("[{\"ID\": 1}]\n[{\"ID\": 2}]", 1, "no valid JSON from line 2 on")]
    [InlineData("[{\"ID\": 1}, {\"Scene\": \"\\ud800\"}]", 1, "no valid Unicode near byte 22")]
    public void A_broken_file_is_reported_and_keeps_the_rows_before_the_break(string json, int rows, string reason)
    {
        Assert.Equal(rows, Read(json).All<CDatasetStage_sceneData>().Count);
        Assert.Equal(reason, Assert.Single(_problems).Reason);
    }

    [Fact]
    public void Reading_a_table_again_takes_no_new_memory_for_its_texts()
    {
        const string Json = """[{ "ID": 1, "Scene": "Harbour" }]""";
        var first = Read(Json).Get<CDatasetStage_sceneData>(1);
        GC.Collect();

        Assert.Equal(first.Scene.Address, Read(Json).Get<CDatasetStage_sceneData>(1).Scene.Address);
    }

    [Fact]
    public void A_folder_is_loaded_by_file_name_and_a_stray_file_is_reported()
    {
        var folder = Directory.CreateTempSubdirectory();
        File.WriteAllText(Path.Combine(folder.FullName, "text_english.json"), """[{ "ID": "ok", "Contents": "Fine" }]""");
        File.WriteAllText(Path.Combine(folder.FullName, "actors.json"), "[]");

        var tables = Tables.Load(folder.FullName);
        folder.Delete(recursive: true);

        Assert.Equal("Fine", tables.Find<CDatasetText_englishData>("ok")?.Contents.Text);
        Assert.Equal("actors.json: no table has this name", Assert.Single(tables.Problems).ToString());
        Assert.Empty(tables.All<CDatasetActorData>());
    }

    private Tables Read(string json) => new Tables().Set(
        TableReader.Read(RecordType.Of<CDatasetStage_sceneData>(), "scenes.json", Encoding.UTF8.GetBytes(json), _problems));
}
