/*
 * Loads the shipped tables directly and through the library, and expects no missing file and equal
 * counts of tables and rows.
 */
namespace LanternDrift.Tests;

public sealed class ShippedTablesTests
{
    [Fact]
    public void The_library_asks_for_exactly_the_tables_that_the_game_ships_and_takes_every_row()
    {
        using var run = new BridgeRun();
        // Chinese tables are left out, since a run takes one language.
        var shipped = Tables.Load(Path.Combine(Folders.FindContent(), "AddressableBundle/GameData")).Loaded
            .Where(table => !table.Type.TableName.Contains("chinese"))
            .ToList();

        run.LoadTables();

        Assert.Empty(GameDataManager.MissingFiles);
        Assert.True(run.Logged($"{shipped.Count} tables with {shipped.Sum(table => table.Count)} rows"));
    }
}
