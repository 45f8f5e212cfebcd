using static LanternDrift.Tests.StagedBattle;

namespace LanternDrift.Tests;

/// <summary>Stage 101 has two sections.</summary>
public sealed class ResultTests : IDisposable
{
    private const int StoryBlock = 1001;
    private const int HubGuide = 24;
    private const float FadeSeconds = 3;

    private readonly StagedBattle _battle = new([HubGuide], enter: false);

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void A_victory_shows_the_section_and_every_reward_and_leads_back_to_the_map()
    {
        Win(101, 1);
        var reply = Map._StageCompleteSC!;
        var rewards = reply.RewardsPassed.Concat(reply.RewardsSection).Concat(reply.RewardsDrop).Select(ItemAmount.Of).ToList();
        Assert.NotEmpty(rewards);
        Assert.Equal(rewards.Select(reward => $"{reward.Count}"), Hand.Find<ScrollView>("Victory/Rewards").Texts());
        Assert.Equal("Wickhaven - Dark Pier", TextOf("Victory/Title"));
        Assert.Equal(1, _battle.Victories());

        _battle.Click("ButtonDetail");
        _battle.Wait();
        Assert.False(Shows("ButtonResume") || Shows("ButtonLeave"));
        _battle.Click("ButtonClose");
        _battle.Click("ButtonOk");
        _battle.StepUntil(UIManager.IsOpen<UISection>);
        Assert.False(World.IsPause());
    }

    [Fact]
    public void The_last_section_celebrates_the_stage_and_then_leads_to_the_next_ones_map_with_its_tutorial()
    {
        _battle.Enter(101, 1);
        _battle.Win();
        _battle.ReturnToLobby();
        Win(101, 2);

        _battle.Click("ButtonOk");
        _battle.Wait();
        Assert.True(Shows("Cleared"));

        _battle.Click("Anywhere");
        Assert.Equal([21], UIPanelBase._GuideGroupEX);

        _battle.EnterLobby();
        var nextStage = UITools.GetLocalizeText("stage_102_name");
        Assert.Contains(UIManager.GetUIPanel<UISection>()!.Texts(), text => text.Contains(nextStage, StringComparison.Ordinal));
    }

    [Fact]
    public void A_section_after_which_the_hub_has_something_to_explain_leads_there()
    {
        foreach (var (stage, node) in new[] { (101, 1), (101, 2), (102, 1), (102, 2) })
            _battle.Play(stage, node);

        Win(102, 3);
        _battle.Click("ButtonOk");
        _battle.Wait();
        _battle.Click("Anywhere");
        _battle.StepUntil(() => _battle.Logged($"event Tutorial step={HubGuide}"));

        Assert.IsType<UILobbyMain>(UIManager.GetTopPanel());
    }

    [Fact]
    public void A_sweep_shows_the_same_panel_over_the_lobby_without_details_and_without_a_battles_events()
    {
        Playing.AskToStart(101, 1, sweep: true);
        _battle.StepUntil(UIManager.IsOpen<UISweepResult>);
        _battle.ClosePopups();

        var texts = UIManager.GetUIPanel<UISweepResult>()!.Texts();
        Assert.Contains("Wickhaven - Dark Pier", texts);
        Assert.DoesNotContain("Details", texts);

        _battle.Click("ButtonOk");
        _battle.Step();
        Assert.False(UIManager.IsOpen<UISweepResult>() || World.IsPause());
        Assert.Equal(0, _battle.Victories());
    }

    [Fact]
    public void A_defeat_fades_out_undisturbed_names_its_reason_and_can_be_fought_again()
    {
        _battle.Enter(101, 1);
        UIBattle.ShowResult(UIBattleResult.State.eFailed, World.eFailType.eTimeout);
        _battle.StepSeconds(FadeSeconds / 2);
        Application.SetFocus(false);
        _battle.ReachLevel(2);
        Assert.False(World.IsPause());

        _battle.StepSeconds(FadeSeconds);
        Assert.Equal(UITools.GetLocalizeText("ui_battle_27"), TextOf("Reason"));
        Assert.True(World.IsPause() && _battle.Logged("event Battle_Lose"));

        var lost = Hud;
        _battle.Click("ButtonRetry");
        _battle.StepUntil(() => lost.IsDestroyed);
        _battle.AwaitBattle();
        Assert.Equal([1u, 1u], _battle.Sent<Stage_Start_CS>().Select(start => start.OrderId));
        Assert.False(World.IsPause());
    }

    [Theory]
    [InlineData(99, false)]
    [InlineData(100, true)]
    public void A_defeat_speaks_of_ultimates_only_if_one_was_left_over(float energy, bool speaks)
    {
        _battle[Emri, UnitAttribute.EnergyMax] = 100;
        _battle[Emri, UnitAttribute.Energy] = energy;
        Lose();

        Assert.Equal(speaks, Shows("UnusedUltimate"));
    }

    [Theory]
    [InlineData("ButtonKeepers", typeof(UIActorList))]
    [InlineData("ButtonWeapons", typeof(UIWeaponList))]
    [InlineData("ButtonRetreat", typeof(UISection))]
    public void The_ways_out_of_a_defeat_end_on_their_screen(string button, Type screen)
    {
        Lose();
        _battle.Click(button);
        _battle.EnterLobby();

        Assert.IsType(screen, UIManager.GetTopPanel());
    }

    [Fact]
    public void Changing_the_team_asks_first_and_then_gives_up_the_run()
    {
        Lose();
        _battle.Click("ButtonTeam");
        _battle.Wait();
        Assert.Empty(_battle.Sent<Stage_Abort_CS>());
        _battle.Click("UIConfirm/ButtonSubmit");
        _battle.EnterLobby();

        Assert.IsType<UITeamActor>(UIManager.GetTopPanel());
        Assert.Equal((uint)StoryBlock, Assert.Single(_battle.Sent<Stage_Abort_CS>()).BlockId);
        Assert.False(Map.IsActiveStage(StoryBlock) || Voyages.Shows("AtSea"));
    }

    [Fact]
    public void A_run_that_could_not_be_given_up_says_why_and_its_team_is_still_at_sea()
    {
        Lose();
        _battle.ExpectError("Proto error");
        _battle.Faults.Refuse(eMsgID.eMsg_Stage_Abort_CS, eErrCode.eErrCode_ObjOptAndSave);
        _battle.Click("ButtonTeam");
        _battle.Wait();
        _battle.Click("UIConfirm/ButtonSubmit");
        _battle.ConfirmHint(UITools.GetLocalizeText(UITools.SaveTroubleKey(eErrCode.eErrCode_ObjOptAndSave)));

        _battle.EnterLobby();
        Assert.True(Map.IsActiveStage(StoryBlock) && Voyages.Shows("AtSea"));
    }

    private void Win(int stage, int node)
    {
        _battle.Enter(stage, node);
        _battle.Win();
        _battle.Wait();
        if (UIManager.IsOpen<UIDialogue>()) _battle.SkipStory();
        _battle.StepSeconds(2);
        _battle.ClosePopups();
    }

    private void Lose()
    {
        _battle.Enter(101, 1);
        UIBattle.ShowResult(UIBattleResult.State.eFailed, World.eFailType.ePlayerDead);
        _battle.StepSeconds(FadeSeconds + 1);
    }
}
