namespace LanternDrift.Tests;

public sealed class HubDataTests : IDisposable
{
    private readonly TestGame _game = LobbyPlayTests.InLobby();

    public void Dispose() => _game.Dispose();

    private static PlayerAttr Attr(uint id, long value) => new() { AttrId = id, AttrValue = value };

    [Fact]
    public void A_push_redraws_the_amounts_and_both_kinds_of_diamonds_add_up()
    {
        _game.Faults.Push(new PlayerInfoUpdate_SC { Attrs = { Attr(1002, 9_876_543_210), Attr(1003, 40), Attr(1026, 2) } });
        _game.Settle();

        Assert.Equal("9876543210", Hand.Find<Label>("Gold/Text").Text);
        Assert.Equal("42", Hand.Find<Label>("Diamonds/Text").Text);
    }

    [Fact]
    public void Without_tasks_the_dot_and_the_go_button_leave()
    {
        Assert.True(Hand.Find("ButtonTasks").Find("RedDot")!.Active);
        var go = Hand.Find("ButtonGo");

        LogicTask.Instance.ResetData();
        _game.Faults.Push(new Task4MainList_SC());
        _game.Settle();
        UIManager.SendUIMsg(UIMsgId.UpdateRedDot, EventParam<Records.GlobalEnum.eTypeRedDot>.Set(Records.GlobalEnum.eTypeRedDot.Task));

        Assert.False(Hand.Find("ButtonTasks").Find("RedDot")!.Active);
        Assert.False(go.Active);
        Assert.Contains(UITools.GetLocalizeText("ui_main_7"), Hand.Texts());
    }

    [Fact]
    public void A_lost_connection_asks_and_a_reconnect_gives_the_hub_back()
    {
        _game.Faults.CutNow();
        _game.StepUntil(UIManager.IsOpen<UIConfirm>);
        _game.StepSeconds(0.5f);
        _game.Click("UIConfirm/ButtonSubmit");
        _game.LogIn().StepSeconds(0.5f);

        _game.Click("ButtonMenu");
        Assert.True(Hand.Find("PlayerMenu").Active);
    }
}
