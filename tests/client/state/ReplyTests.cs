using Google.Protobuf;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

/// <summary>What holds for the replies of all managers.</summary>
public sealed class ReplyTests
{
    private static LogicActor Actors => LogicActor.Instance;

    private static LogicWeapon Weapons => LogicWeapon.Instance;

    private static LogicTask Tasks => LogicTask.Instance;

    [Fact]
    public void Every_refusal_frees_the_screen_and_changes_nothing()
    {
        using var game = new TestGame().LogIn();
        game.ExpectError("Proto error");
        var before = Holdings();
        (eMsgID Id, Action Ask)[] requests =
        [
            (eMsgID.eMsg_ChangePlayerName_CS, () => LogicPlayer.Instance.SendChangePlayerName("Old Salt")),
            (eMsgID.eMsg_Actor_GetInfo_CS, Actors.SendGetInfo),
            (eMsgID.eMsg_Actor_Create_CS, () => Actors.SendCreate(104)),
            (eMsgID.eMsg_Actor_Upgrade_CS, () => Actors.SendUpgrade(101, [])),
            (eMsgID.eMsg_Actor_RankUp_CS, () => Actors.SendRankUp(101)),
            (eMsgID.eMsg_Actor_Evolution_CS, () => Actors.SendEvolution(101)),
            (eMsgID.eMsg_Actor_SkillUp_CS, () => Actors.SendSkillUp(101, eSkillType.Battle)),
            (eMsgID.eMsg_Actor_ChangeWeapon_CS, () => Actors.SendChangeWeapon(101, 16)),
            (eMsgID.eMsg_Weapon_GetInfo_CS, Weapons.SendGetInfo),
            (eMsgID.eMsg_Weapon_Create_CS, () => Weapons.SendCreate(3001)),
            (eMsgID.eMsg_Weapon_Upgrade_CS, () => Weapons.SendUpgrade(11, [])),
            (eMsgID.eMsg_Weapon_RankUp_CS, () => Weapons.SendRankUp(11)),
            (eMsgID.eMsg_Weapon_Evolution_CS, () => Weapons.SendEvolution(11, 16)),
            (eMsgID.eMsg_Weapon_Lock_CS, () => Weapons.SendLock(19, false)),
            (eMsgID.eMsg_Weapon_Disassemble_CS, () => Weapons.SendDisassemble([16])),
            (eMsgID.eMsg_Team_GetInfo_CS, LogicTeam.Instance.SendGetInfo),
            (eMsgID.eMsg_Team_Set_One_CS, () => LogicTeam.Instance.SendSetOne(1, 101, 0, 0)),
            (eMsgID.eMsg_Team_Change_Name_CS, () => LogicTeam.Instance.SendChangeName(2, "Dawn")),
            (eMsgID.eMsg_GetItems_CS, LogicItem.Instance.SendGetItems),
            (eMsgID.eMsg_ItemUse_CS, () => LogicItem.Instance.SendItemUse(47, 1)),
            (eMsgID.eMsg_Quel_Lottery_Play_CS, () => LogicGacha.Instance.SendLotteryPlayRequest(1)),
            (eMsgID.eMsg_Quel_Lottery_Log_CS, LogicGacha.Instance.SendLotteryLogRequest),
            (eMsgID.eMsg_TaskAccept_CS, () => Tasks.SendTaskAccept(61)),
            (eMsgID.eMsg_TaskReward_CS, () => Tasks.SendTaskReward(61)),
            (eMsgID.eMsg_TaskRefresh_CS, () => Tasks.SendTaskRefresh(61)),
            (eMsgID.eMsg_TaskAllReward_CS, () => Tasks.SendTaskAllReward(eTaskType.eTaskType_Weekly)),
            (eMsgID.eMsg_TaskAutoComplete_CS, () => Tasks.SendTaskAutoComplete(61)),
            (eMsgID.eMsg_Task4MainReward_CS, () => Tasks.SendTask4MainReward(1, 1002)),
            (eMsgID.eMsg_Task4ActivityReward_CS, () => Tasks.SendTask4ActivityReward(1, 1)),
            (eMsgID.eMsg_Task4ActivityComplete_CS, () => Tasks.SendTask4ActivityComplete(1)),
            (eMsgID.eMsg_Task4ActivityAllReward_CS, () => Tasks.SendTask4ActivityAllReward(1)),
            (eMsgID.eMsg_PuzzleGetRankWorld_CS, () => LogicRank.Instance.SendGetRankWorld(1, 1, 50)),
            (eMsgID.eMsg_Quel_GetMyRank_CS, () => LogicRank.Instance.SendGetMyRank(1)),
            (eMsgID.eMsg_Building_GetInfo_CS, LogicBuilding.Instance.SendBuildingGetInfo),
            (eMsgID.eMsg_Stage_GetUnlockBlock_CS, () => LogicWorld.Instance.Send_Stage_GetUnlockBlock_CS(null)),
            (eMsgID.eMsg_Stage_GetInfo_CS, () => LogicWorld.Instance.SendStage_GetInfo_CS(1001, null)),
            (eMsgID.eMsg_Stage_Abort_CS, () => LogicWorld.Instance.SendStage_Abort_CS(1001, null)),
        ];

        Assert.All(requests, request =>
        {
            game.Faults.Refuse(request.Id, eErrCode.eErrCode_Param);
            request.Ask();
            Assert.True(UIScreenBlock.IsLock());
            game.Settle();
            Assert.Equal((0, false, before), (game.Faults.Pending, UIScreenBlock.IsLock(), Holdings()));
        });
        Assert.Empty(game.ClosePopups());
        Assert.True(game.Logged("ProcesseActorUpgradeSc fail: Param"));
    }

    [Fact]
    public void A_question_about_the_map_whose_answer_is_lost_ends_as_a_refusal_also_beside_one_that_is_answered()
    {
        using var game = new TestGame().LogIn();
        List<string> heard = [];
        game.Faults.Drop(eMsgID.eMsg_Stage_GetInfo_SC);
        foreach (var block in new[] { 1001, 2001 })
            LogicWorld.Instance.SendStage_GetInfo_CS(block, () => heard.Add($"{block}"), _ => heard.Add($"no {block}"));

        game.StepUntil(() => heard.Count == 2, withinSeconds: 40);
        Assert.Equal(["2001", "no 1001"], heard);
        Assert.False(UIScreenBlock.IsLock());
    }

    [Theory]
    [InlineData(typeof(Actor_Create_SC)), InlineData(typeof(Actor_Upgrade_SC)), InlineData(typeof(Actor_RankUp_SC))]
    [InlineData(typeof(Actor_Evolution_SC)), InlineData(typeof(Actor_SkillUp_SC)), InlineData(typeof(Team_Set_One_SC))]
    [InlineData(typeof(Weapon_Create_SC)), InlineData(typeof(Weapon_Upgrade_SC)), InlineData(typeof(Weapon_RankUp_SC))]
    [InlineData(typeof(Weapon_Evolution_SC)), InlineData(typeof(ItemAdd_PC)), InlineData(typeof(ItemUpdate_PC))]
    [InlineData(typeof(MailNew_PC)), InlineData(typeof(NewActivity_PC)), InlineData(typeof(ActivityUpdate_PC))]
    public void A_message_without_its_record_is_warned_of_and_skipped(Type message)
    {
        using var run = new StateRun();
        run.Deliver((IMessage)Activator.CreateInstance(message)!);

        Assert.True(run.Logged("Data is null"));
        Assert.Equal("", Holdings());
    }

    [Fact]
    public void Growth_is_shown_and_reported_with_the_values_before_and_after()
    {
        using var game = new TestGame().LogIn();
        Action[] growth =
        [
            () => Actors.SendRankUp(102), () => Actors.SendEvolution(105), () => Actors.SendUpgrade(107, new() { [2001] = 1 }),
            () => Weapons.SendRankUp(12), () => Weapons.SendEvolution(13, 21),
        ];
        List<string> shown = [];
        foreach (var ask in growth)
        {
            ask();
            shown.AddRange(game.ClosePopups());
        }

        var level = Actors.DataMgrBaseId.Get(107)!.Lv;
        Assert.Equal([Rise(4, 0, 1), Rise(6, 0, 1), Rise(2, 1, level), Rise(5, 0, 1), Rise(7, 1, 2)], shown);
        Assert.All(
            ["hero_rankup", "hero_evolution", "hero_lvup", "weapon_rankup", "weapon_evolution"],
            name => Assert.True(game.Logged($"event {name}")));

        static string Rise(int title, uint from, uint to) =>
            $"Lv.{to} | Lv.{from} | {UITools.GetLocalizeText($"ui_levelup_{title}")} | OK";
    }

    [Fact]
    public void What_outlasts_a_reconnect_is_gone_when_another_account_logs_in()
    {
        using var game = new TestGame().LogIn();
        var map = LogicWorld.Instance;
        var gacha = LogicGacha.Instance;
        var unlocks = LogicUnlock.Instance;
        map.Send_Stage_GetUnlockBlock_CS(null);
        map.SendStage_GetInfo_CS(3001, null);
        map.SetBlockTeam(3001, 2);
        gacha.SendLotteryLogRequest();
        unlocks.SendCheckCondition([1], null, false);
        game.Settle();

        game.Reconnect();
        Assert.All(Remembered(), Assert.True);
        game.LogInAsAnother();
        Assert.All(Remembered(), Assert.False);

        bool[] Remembered() =>
        [
            map.GetBlockUnlockData(3001) is not null, map.IsHaveBlockInfo(3001), map.GetBlockTeam(3001) == 2,
            gacha.Logs is not null, gacha.GroupPlayCountMap.Count > 0, unlocks.CheckCondition(1),
        ];
    }

    [Fact]
    public void A_change_of_tasks_asks_once_for_the_red_dots()
    {
        using var game = new TestGame().LogIn();
        var dots = new RedDots();
        UIManager.UIMsgReg(dots);
        game.Faults.Push(new TaskRemove_PC { Guid = { 61, 62, 63 } });
        game.Settle();

        Assert.Equal([eTypeRedDot.Task], dots.Asked);
        Assert.Null(Tasks.DataMgr.GetByGuid(63));
    }

    private static string Holdings() => string.Concat<object?>(
    [
        LogicPlayer.Instance.PlayerInfo, .. Actors.DataMgrBaseId.All, .. Weapons.DataMgrGuid.All,
        .. LogicTeam.Instance.DataMgrTeamId.All, .. LogicItem.Instance.DataMgr.All, .. Tasks.DataMgr.All,
        .. Tasks.MainDataMgr.All, .. LogicMail.Instance.MailsByGuid.Values, .. LogicActivity.Instance.DataMgr.All,
    ]);

    private sealed class RedDots
    {
        public List<eTypeRedDot> Asked { get; } = [];

        [RegistUIMsg(UIMsgId.UpdateRedDot)]
        public void OnUpdateRedDot(EventParamBase para) => Asked.Add(((EventParam<eTypeRedDot>)para).v0);
    }
}
