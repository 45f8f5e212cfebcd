namespace LanternDrift.Tests;

public sealed class LoginTests : IDisposable
{
    private readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_second_start_finds_the_same_player()
    {
        _game.LogIn();
        var account = LoginInfo.korrid;
        _game.Server.ChangePlayer(player => player.Name = "Came back");

        _game.Restart();
        _game.LogIn();

        Assert.Equal(account, LoginInfo.korrid);
        Assert.Equal("Came back", _game.Server.Player.Name);
    }
}
