/*
 * Checks what is kept on disk between runs: preferences, layered settings, and files that may be
 * written only once. Restarting the run is what makes it read its files again, so the tests change
 * a file or the environment first and look at the values afterwards.
 */
namespace LanternDrift.Tests;

public sealed class StoredValueTests
{
    [Fact]
    public void Preferences_survive_a_restart_and_a_damaged_line()
    {
        using var run = new TestRun(typeof(Probe).Assembly);
        // Key and value hold line breaks, equals signs, a hash, a percent sign and outer spaces,
        // which would upset a file of plain lines if written as they are.
        Preferences.Set("#a=b\n名", " two\nlines = 100% ");
        Preferences.Set("volume", 0.1f);
        Preferences.Set("count", "many");
        run.Restart();
        File.AppendAllText(Preferences.FilePath, "\0\0half a li");
        run.Restart();

        Assert.Equal(" two\nlines = 100% ", Preferences.GetString("#a=b\n名"));
        // "many" is no number, so the caller's 7 comes back.
        Assert.Equal((0.1f, 7), (Preferences.GetFloat("volume"), Preferences.GetInt("count", 7)));
        Assert.True(run.Logged("preferences.txt:4 is damaged"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Preferences.FilePath));
    }

    [Fact]
    public void The_environment_holds_over_the_players_settings_and_those_over_the_defaults()
    {
        using var content =
            TempFolder.WithContent((Settings.FileName, "content.source =\ntest.a = 1\ntest.b = 1\ntest.c-d = 1\ntest.e = 1"));
        using var run = new TestRun(typeof(Probe).Assembly, options => options with { ContentFolder = content.Path });
        // "x" is no number, so test.e falls back to its default of 1. "typo" has no default and is
        // therefore reported as unknown.
        Folders.WriteWhole(Path.Combine(Folders.Config, Settings.FileName), "test.b = 2\ntest.c-d = 2\ntest.e = x\ntypo = 2"u8);
        // The name is the key in capitals with dot and dash as underscores, behind a prefix. The
        // variable belongs to the whole process, so it is removed right after the restart that
        // reads it.
        Environment.SetEnvironmentVariable("LANTERN_DRIFT_TEST_C_D", "3");
        run.Restart();
        Environment.SetEnvironmentVariable("LANTERN_DRIFT_TEST_C_D", null);

        Assert.Equal([1, 2, 3, 1], new[] { "test.a", "test.b", "test.c-d", "test.e" }.Select(key => Settings.GetInt(key)));
        Assert.True(run.Logged("there is no setting \"typo\"") && run.Logged("can't be \"x\""));
    }

    [Fact]
    public void A_new_file_never_takes_the_place_of_one_that_came_first()
    {
        using var folder = new TempFolder();
        var path = Path.Combine(folder.Path, "new", "id");
        Assert.True(Folders.WriteNew(path, "first"u8));
        Assert.False(Folders.WriteNew(path, "second"u8));
        Assert.Equal("first", File.ReadAllText(path));
        // Nothing else may lie in the folder, so neither call leaves a helper file behind.
        Assert.Equal([path], Directory.GetFiles(Path.GetDirectoryName(path)!));
    }
}
