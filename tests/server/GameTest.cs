using Google.Protobuf;

namespace LanternDrift.Tests;

/// <summary>
/// A test of a player who is logged in, with the full first state. The guids are those of full.json: the actors 1 to 5 wear
/// the weapons 11 to 15, 16 is a spare twin of 11 and 17 one of 12, 19 is locked, and 47 is a stack of packs.
/// </summary>
public abstract class GameTest : IDisposable
{
    /// <param name="replaceTables">Puts small tables with round numbers in place of those that authors keep tuning.</param>
    private protected GameTest(Action<Tables>? replaceTables = null)
    {
        Server = TestServer.With(replaceTables ?? (_ => { }));
        Client = Server.LogIn();
    }

    private protected TestServer Server { get; }
    private protected WireClient Client { get; set; }
    private protected SavedPlayer Player => Server.Player;

    public void Dispose()
    {
        Server.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Changes the player, and lets the pushes of that pass.</summary>
    private protected void Arrange(Action<SavedPlayer> change)
    {
        Server.Server.ChangePlayer(change);
        Client.ReadAll();
    }

    /// <summary>The request must be answered with the code alone, and change nothing.</summary>
    private protected void AssertRefused(IMessage request, eErrCode code)
    {
        var before = PlayerJson.Write(Player);
        Client.Send(request);
        var reply = Assert.Single(Client.ReadAll());
        Assert.Equal(code, WireClient.CodeOf(reply));
        Assert.True(reply.IsInitialized(), $"a required field is missing in {reply}");
        Assert.Equal(before, PlayerJson.Write(Player));
    }

    /// <summary>Asks, and checks by how much these amounts moved.</summary>
    private protected TReply AskAndExpect<TReply>(IMessage request, params (int ItemId, long Change)[] expected)
        where TReply : IMessage
    {
        var before = Player;
        var reply = Client.Ask<TReply>(request);
        var after = Player;
        Assert.Equal(expected, expected.Select(item => (item.ItemId, after.Amount(item.ItemId) - before.Amount(item.ItemId))));
        return reply;
    }
}
