using static LanternDrift.Records.GlobalEnum;
using static Msg.eTaskRequireType;

namespace LanternDrift.Tests;

public sealed class HubDataTests : IDisposable
{
    private readonly TestGame _game = new TestGame().EnterLobby();

    public void Dispose() => _game.Dispose();

    private static PlayerAttr Attr(eAttrID id, long value) => new() { AttrId = (uint)id, AttrValue = value };

    [Fact]
    public void A_push_redraws_the_amounts_and_both_kinds_of_diamonds_add_up()
    {
        _game.Faults.Push(new PlayerInfoUpdate_SC
        {
            Attrs =
            {
                Attr(eAttrID.eAttrID_Gold, 9_876_543_210),
                Attr(eAttrID.eAttrID_Diamond, 40),
                Attr(eAttrID.eAttrID_DiamondPaid, 2),
            },
        });
        _game.Settle();

        Assert.Equal("9876543210", Hand.Find<Label>("Gold/Text").Text);
        Assert.Equal("42", Hand.Find<Label>("Diamonds/Text").Text);
    }

    [Fact]
    public void A_bar_without_a_whole_is_empty_and_a_level_without_a_row_counts_to_100()
    {
        _game.Faults.Push(new GetEnergyInfo_SC { MaxEnergy = 0 });
        _game.Faults.Push(new PlayerInfoUpdate_SC
        {
            Attrs = { Attr(eAttrID.eAttrID_Level, 999), Attr(eAttrID.eAttrID_Exp, 25) },
        });
        _game.Settle();

        Assert.Equal(0, Hand.Find<Graphic>("EnergyBar/Fill").FillAmount);
        Assert.Equal(0.25f, Hand.Find<Graphic>("ButtonPlayer/Experience").FillAmount);
    }

    [Fact]
    public void A_task_names_the_thing_that_it_is_about_where_that_has_a_row()
    {
        (eTaskRequireType Type, int Value, string Text)[] cases =
        [
            (eTaskRequireType_Items, 1027, "Reach 3: Diamonds"),
            (eTaskRequireType_Items, 1, "Reach 3: [%S2]"),
            (eTaskRequireType_KillMob, 501, "Reach 3: Stray Wisp"),
            (eTaskRequireType_WeaponUpgrade, 20, "Reach 3: 20"),
            (eTaskRequireType_StageKillMobAccu_Day, 101, "Reach 3: Wickhaven"),
            (eTaskRequireType_PassSomeStage, 1, "Reach 3: "),
            (eTaskRequireType_EnterBlockAnyOneStage, 1001, "Reach 3: Evening Isles"),
            (eTaskRequireType_OpenUI, 3, "Reach [%S1]: [%S2]"),
        ];

        Assert.All(cases, task => Assert.Equal(task.Text, TaskName.Get((int)task.Type, "task_merit_name", task.Value, 3)));
    }

    [Fact]
    public void The_card_shows_the_first_main_task_that_is_still_to_do()
    {
        static Task4MainInfo Main(int id, eTaskStatus status) => new() { Guid = (ulong)id, TaskId = id, Status = status };
        const eTaskStatus open = eTaskStatus.eTaskStatus_Accept;

        LogicTask.Instance.ResetData();
        _game.Faults.Push(new Task4MainList_SC
        {
            Tasks = { Main(1006, open), Main(7, open), Main(1001, eTaskStatus.eTaskStatus_Complete), Main(1004, open) },
        });
        _game.Settle();

        Assert.Equal(UITools.GetLocalizeText("task_1004_name", 1), Hand.Find<Label>("CurrentTask/Task").Text);
        Assert.Equal("Rewards wait under \"Tasks\"", Hand.Find<Label>("CurrentTask/Heading").Text);
    }

    [Fact]
    public void When_only_rewards_are_left_the_card_leads_to_them()
    {
        LogicTask.Instance.ResetData();
        _game.Faults.Push(new Task4MainList_SC
        {
            Tasks = { new Task4MainInfo { Guid = 1, TaskId = 1001, Status = eTaskStatus.eTaskStatus_Complete } },
        });
        _game.Settle();

        Assert.Equal(UITools.GetLocalizeText("label_lobby_reward_waits"), Hand.Find<Label>("CurrentTask/Task").Text);

        _game.Click("ButtonGo");
        _game.Settle();
        Assert.Contains(UITools.GetLocalizeText("task_1001_name", 1), Hand.Texts());
    }

    [Fact]
    public void Without_tasks_the_dot_and_the_go_button_leave()
    {
        Assert.True(Hand.Find("ButtonTasks").Find("RedDot")!.Active);
        var go = Hand.Find("ButtonGo");

        LogicTask.Instance.ResetData();
        _game.Faults.Push(new Task4MainList_SC());
        _game.Settle();
        UIManager.SendUIMsg(UIMsgId.UpdateRedDot, EventParam<eTypeRedDot>.Set(eTypeRedDot.Task));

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
