namespace LanternDrift.Tests;

public sealed class SettingsInGameTests
{
    [Theory]
    [InlineData("server.day-begins-hour", "999999999")]
    [InlineData("login.reply-seconds", "0")]
    public void A_setting_out_of_range_warns_and_the_game_starts(string key, string value)
    {
        using var game = With(key, value).LogIn();
        Assert.True(game.Logged($"The setting \"{key}\" can't be"));
    }

    [Fact]
    public void A_content_server_is_asked_for_the_tables()
    {
        const string nobodyListens = "127.0.0.1:1";
        using var game = With("content.server", nobodyListens).LogIn();
        Assert.True(game.Logged(nobodyListens));
    }

    private static TestGame With(string key, string value) =>
        new(change: options => options with { Settings = new Dictionary<string, string> { [key] = value } });
}
