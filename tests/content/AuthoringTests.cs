/*
 * Runs the curve calculation and the text writer against a copy of the game's tables. Each step
 * works through files on disk: a test edits or writes a table, then loads the tables again to see
 * the result. The copy is one fixture for the whole class, so Dispose undoes the changes after
 * each test and the next one starts from the original files.
 */
using System.Text.Json.Nodes;

namespace LanternDrift.Tests;

/// <summary>The two programs that write into the tables: the curves, and the one that adds a text.</summary>
public sealed class AuthoringTests(ContentCopy content) : IClassFixture<ContentCopy>, IDisposable
{
    [Fact]
    public void The_tables_match_the_curves()
    {
        var outdated = Curves.Outdated(Tables.Load(content.TablesPath)).Select(table => table.Type.TableName).ToArray();
        Assert.True(outdated.Length == 0, $"Run ./curves, or change workshop/curves instead of {string.Join(", ", outdated)}.");
    }

    [Fact]
    public void A_changed_first_level_carries_through_to_the_last()
    {
        content.Edit("bullet", "101201", "'BulletAttack': 200, 'Radius': 9");

        // Only the table that was edited may differ from its curves, so a second outdated table
        // fails here.
        var bullets = Assert.Single(Curves.Outdated(Tables.Load(content.TablesPath)));

        // The outdated table comes back already recalculated: 200 in row 101201 gives 380 in row
        // 101210, while the radius of 9 is carried along unchanged.
        var last = new Tables().Set(bullets).Get<CDatasetBulletData>(101210);
        Assert.Equal((380, 9), (last.BulletAttack, last.Radius));
    }

    [Fact]
    public void Writing_a_table_loses_nothing()
    {
        foreach (var table in Tables.Load(content.TablesPath).Loaded)
        {
            var original = JsonNode.Parse(File.ReadAllText(Path.Combine(content.TablesPath, table.Type.TableName + ".json")))!;
            // Rows are paired by position, so the writer has to keep their order.
            foreach (var (row, written) in original.AsArray().Zip(JsonNode.Parse(TableWriter.Format(table))!.AsArray()))
            {
                // A field holding 0, an empty text or an empty list may be left out when written;
                // other values must come back equal.
                var filled = row!.AsObject().Where(field => field.Value!.ToJsonString() is not ("0" or "\"\"" or "[]"));
                foreach (var (name, value) in filled)
                    Assert.True(JsonNode.DeepEquals(value, written![name]),
                        $"{table.Type.TableName}: {name} of {row.ToJsonString()}");
            }
        }
    }

    [Fact]
    public void A_new_text_is_one_readable_line_in_each_language()
    {
        TextFiles.Set(content.TablesPath,
            [["label_aa", "Say \"ding\"", "灯", "燈"], ["tutorial_99_1", "Go, {0}", "走，{0}", "走，{0}"]]);

        var lines = File.ReadAllLines(Path.Combine(content.TablesPath, "text_chinesetraditional.json")).ToList();
        var index = lines.IndexOf("""{"ID": "label_aa", "Contents": "燈"},""");
        // The next line is a label too, which shows that the row was put among its kind and not at
        // the end.
        Assert.StartsWith("""{"ID": "label_""", lines[index + 1]);
        Assert.Equal("Go, {0}", Tables.Load(content.TablesPath).Find<CDatasetText_d_englishData>("tutorial_99_1")?.Contents.Text);
        Assert.Empty(content.NewFindings());
    }

    [Fact]
    public void No_text_is_written_while_one_lacks_a_language_or_a_file_is_broken()
    {
        // The second row has a key and only two texts, and it must hold back the complete row
        // before it as well.
        Assert.Throws<FormatException>(() =>
            TextFiles.Set(content.TablesPath, [["label_aa", "a", "b", "c"], ["label_ab", "a", "b"]]));
        content.Edit("text_chinesetraditional", "ui_team_1", "'Content': 'mistyped'");
        Assert.Throws<FormatException>(() => TextFiles.Set(content.TablesPath, [["label_aa", "a", "b", "c"]]));

        Assert.Null(Tables.Load(content.TablesPath).Find<CDatasetText_englishData>("label_aa"));
    }

    public void Dispose() => content.Undo();
}
