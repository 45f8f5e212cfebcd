/*
 * Plays the draw screen from the pools to the spread of cards and compares what it shows with the
 * finds in LogicGacha's LastPlayLog. A draw passes through the signal input, the calling and the
 * answering, then each find, then the cards. AtThePools prepares a game with the tickets asked
 * for, and SkipToCards passes over the steps that a test does not look at. The last test breaks
 * off in the middle of a draw and checks what was kept.
 */
using static LanternDrift.Client.UIGacha;
using static LanternDrift.Tests.Draws;

namespace LanternDrift.Tests;

public sealed class DrawShowTests
{
    private const uint Ilvane = 7104;
    private const uint IlvanesShard = 6104;
    private const uint RimeOar = 11002;

    private static eGachaState State => Draws.Screen._gachaState;

    /// <summary>
    /// Needs a finished draw, since it reads the first log entry without a check. It is worked out
    /// anew at each use, so after a second draw it names the new finds.
    /// </summary>
    private static List<string> LastFinds => LogicGacha.Instance.LastPlayLog![0].Rewards.ConvertAll(find => NameOf(find.Id));

    /// <summary>
    /// One space ends a letter, and three or four make one gap between words. Spaces at the start
    /// give nothing, three at the end still give one, and "...---", which stands for no letter,
    /// becomes "#".
    /// </summary>
    [Theory]
    [InlineData("... --- ...   .-", "SOS A")]
    [InlineData("..--. ...--- -----", "!#0")]
    [InlineData(".    -", "E T")]
    [InlineData("      .   ", "E ")]
    [InlineData("     ", "")]
    public void A_signal_is_read_letter_by_letter(string code, string message) => Assert.Equal(message, MorseCode.Decode(code));

    [Fact]
    public void A_tenfold_draw_plays_through_all_its_steps_and_can_be_repeated()
    {
        // Enough for two tenfold draws, which is why the first spread offers to draw again and the
        // second offers only to go on.
        using var game = AtThePools(tickets: 20);
        game.Choose("UIGacha/ButtonDraw");
        // The first dash is wiped by ButtonClear. What remains is a dot, a space and a dash, E and
        // T, hence the "ET" expected below.
        foreach (var key in new[] { "ButtonDash", "ButtonClear", "ButtonDot", "ButtonSpace", "ButtonDash" })
            game.Click(key);

        game.Click("ButtonSend");
        game.StepUntil(() => Shows("Calling"));
        game.StepUntil(() => Hand.Find<Label>("Code").Text == "ET\nSomebody answers.");
        game.StepUntil(() => Shows("Answering") && !Shows("Calling"));
        game.StepUntil(() => State == eGachaState.GachaItemShow);
        Assert.Equal(10, Hand.Find("StarShow").Tree().Count(each => each is { Name: "Star", IsActiveInHierarchy: true }));

        foreach (var name in LastFinds)
        {
            game.StepSeconds(0.5f);
            Assert.Contains(name, TextsOf("Finds"));
            game.Click("ButtonNext");
        }

        game.StepSeconds(3);
        Assert.Equal(LastFinds, CardNames());

        Assert.Equal(["Draw again", "x 10", "Go on"], TextsOf("Choice"));
        game.Choose("ButtonAgain");
        game.SkipToCards();
        Assert.Equal(LastFinds, CardNames());
        Assert.Equal(["Go on"], TextsOf("Choice"));

        game.Choose("ButtonGoOn");
        Assert.Contains($"Draws until Ilvane, at most: {LogicGacha.Instance.LastPlayLog![0].PlayCount}", TextsOf("Pulls"));
        game.PressKeys(Key.Escape);
        Assert.False(UIManager.IsOpen<UIGacha>());
    }

    [Fact]
    public void A_key_puts_off_the_signal_that_sends_itself_and_clearing_doesnt()
    {
        using var game = AtThePools();
        game.Choose("ButtonDrawOne");

        // The dot after 4 seconds restarts the wait, so another 4.5 seconds still end in the input
        // state. Clearing does not restart it: 0.6 seconds later, 5.1 after the dot, the signal
        // has gone out.
        game.StepSeconds(4);
        game.Click("ButtonDot");
        game.StepSeconds(4.5f);
        game.Click("ButtonClear");
        Assert.Equal(eGachaState.MorseCodeInput, State);

        game.StepSeconds(0.6f);
        // Clearing left nothing to send, which reads as silence and does not bring up the calling
        // part.
        Assert.Equal("... silence ...", Hand.Find<Label>("Code").Text);
        Assert.False(Shows("Calling"));
    }

    [Fact]
    public void A_draw_without_finds_ends_on_a_button_and_one_without_a_row_shows_no_earlier_card()
    {
        using var game = AtThePools();
        // A find with ResolveItems shows the amount it was turned into, here 20, and a click on
        // its card opens the tip of the shard instead of Ilvane's.
        ItemEx known = new() { Id = Ilvane, ResolveItems = new() { Id = IlvanesShard, Num = 20 } };

        Draw(known, new() { Id = RimeOar, IsNew = true });
        Assert.Equal(["Ilvane", "20", "Rime Oar", "New"], TextsOf("Spread"));
        game.Click(Hand.Find("Spread").Children[0]);
        game.StepSeconds(0.5f);
        Assert.Contains(NameOf(IlvanesShard), TextsOf("UIItemTip"));
        game.Choose("ButtonReturn");
        game.Choose("ButtonGoOn");

        // The unknown id gets no card, and neither Ilvane nor the "New" mark may be left over from
        // the spread before.
        Draw(new() { Id = 999_999 }, new() { Id = RimeOar });
        Assert.Equal(["Rime Oar"], TextsOf("Spread"));
        game.Choose("ButtonGoOn");

        Draw();
        Assert.Empty(TextsOf("Spread"));

        // A double click: the second one falls on the button that draws.
        var goOn = Hand.MiddleOf(Hand.Find("ButtonGoOn"));
        game.Click(goOn);
        game.Click(goOn);
        game.StepSeconds(1);
        // Proves that the second click did land on the draw button. Without this, the count of
        // three draws below would say nothing about double clicks.
        Assert.Equal(Hand.Find("ButtonDrawOne"), Input.HitAt(goOn)?.GetInParents<Button>()?.SceneObject);
        Assert.Equal(3, game.Sent<Quel_Lottery_Play_CS>().Count);

        void Draw(params ItemEx[] finds)
        {
            // Swaps the server's reply for one with known finds, while the request and the
            // screen's steps stay real.
            game.Faults.Replace(new Quel_Lottery_Play_SC { LogList = { LogOf(3, 1, finds) } });
            game.Choose("ButtonDrawOne");
            game.SkipToCards();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_was_drawn_is_kept_when_the_game_is_quit_and_shown_when_only_the_reply_was_lost(bool quits)
    {
        using var game = AtThePools(tickets: 10);
        var weaponsBefore = LogicWeapon.Instance.DataMgrGuid.All.Count;
        // Breaks the connection within the reply, when the server has already drawn but the client
        // has not heard of it.
        if (!quits) game.Faults.CutInside(eMsgID.eMsg_Quel_Lottery_Play_SC);
        game.Click("UIGacha/ButtonDraw");
        // Gives the request time to reach the server before the game is quit or the loss shows.
        game.StepSeconds(2);

        if (quits)
        {
            game.Restart();
            game.EnterLobby().Choose("ButtonDraw");
        }
        else
        {
            game.StepUntil(UIManager.IsOpen<UIConfirm>);
            game.Escape();
            game.AwaitLogin();
            Assert.StartsWith("Found in the mist", Assert.Single(game.ClosePopups()));
        }

        game.Choose("ButtonHistory");
        var weaponsDrawn = TextsOf("Logs").Count(text => text == "Weapon");
        Assert.Equal(10, Hand.Find<RecyclingList>("Logs").Count);
        Assert.Equal(0u, LogicItem.Instance.DataMgr.GetAmountByBaseId(Tickets));
        // A list that recycles rows may show only part of its entries, so the weapons counted on
        // screen are a lower bound, with 1 as the least; the ten finds set the upper one.
        Assert.InRange(LogicWeapon.Instance.DataMgrGuid.All.Count - weaponsBefore, Math.Max(1, weaponsDrawn), 10);
    }

    private static bool Shows(string name) => KeeperSteps.CountShown(Draws.Screen, name) > 0;

    /// <summary>
    /// The first text of a card is its name, so amounts and "New" marks are left out.
    /// </summary>
    private static List<string> CardNames() =>
        Hand.Find("Spread").GetAllInChildren<UIGachaItem>().ConvertAll(card => card.Texts()[0]);
}
