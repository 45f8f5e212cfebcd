namespace LanternDrift.Tests;

/// <summary>Sections played against the real server, on a good connection and on a bad one.</summary>
public sealed class StageTests : IDisposable
{
    private const eMsgID Report = eMsgID.eMsg_Stage_Complete_CS;
    private const eMsgID Reply = eMsgID.eMsg_Stage_Complete_SC;
    private const eErrCode Refusal = eErrCode.eErrCode_Stage_LastNotMatch;
    private const float LockTimeOut = 31;

    private readonly TestGame _game = new TestGame().LogIn();

    private static LogicWorld Map => LogicWorld.Instance;

    private long SectionsWon => _game.Server.Player.Life.Count(Server.Deed.SectionWon);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void What_the_squad_gained_in_a_section_is_there_again_in_the_next()
    {
        EnterFirstLeg();
        Map.AddActorArsenalLV(101, 11, 0, 2);
        Map.AddActorArsenalLV(102, 12, 0, 1);
        Map.AddActorArsenalLV(102, 0, 5006, 2);
        Map.SetWeaponCombine(101, 3001, 5006);
        World.SetBattleLevelC.Do(World.Instance!, 6, 12.9f);
        var held = Held();
        _game.Win();
        _game.ReturnToLobby();

        _game.EnterBattle(101, 2);
        Assert.Equal([3u, 1, 2], held.Select(weapon => weapon.arsenalLV));
        Assert.Equal(held, Held());
        Assert.Equal(new(101, 3001, 5006), Assert.Single(Map._WeaponCombineData).Value);
        Assert.Equal((6, 12f), World.GetBattleLevelC.DoOut(World.Instance!) is var level ? (level.v0, level.v1) : default);
        Assert.True(Map._IsFinalSection);

        static LogicWorld.ArsenalWeaponData[] Held() =>
            [.. Map._ActorArsenals.Values.SelectMany(boxes => boxes).Select(box => box.Value)];
    }

    [Fact]
    public void A_report_adds_the_damage_of_earlier_sections_and_has_an_energy_for_every_actor()
    {
        _game.Play(101, 1);
        _game.Server.ChangePlayer(player =>
        {
            var run = player.Blocks[1001].Run!;
            run.Carried = run.Carried! with { Owned = [new(11, 1, 101, 700)], Found = [new(5006, 1, 101, 30)] };
        });
        _game.Play(101, 2);

        var report = _game.Sent<Stage_Complete_CS>()[1];
        Assert.Equal([700, 30], [.. report.ArsenalDamage, .. report.DefaultDamage]);
        Assert.Equal(3, report.Others.Count);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void A_start_is_sent_only_when_its_cost_is_covered(int energy, bool sent)
    {
        _game.Server.ChangePlayer(player => player.SetAmount(AttributeIds.Energy, energy));
        _game.Settle();

        Assert.Equal(sent, Playing.AskToStart(101, 1, sweep: true));
        if (!sent) _game.ConfirmHint(UITools.GetLocalizeText("ui_general_37"));
        Assert.Equal(sent, Map._Sweep);
    }

    [Theory]
    [InlineData(Report)]
    [InlineData(Reply)]
    public void A_report_without_an_answer_is_repeated_after_every_time_out_and_counts_once(eMsgID lost)
    {
        EnterFirstLeg();
        _game.Faults.Drop(lost);
        _game.Faults.Drop(lost);
        _game.Win();
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Assert.True(World.IsPause() && UIScreenBlock.IsLock());
            _game.Step(seconds: LockTimeOut);
            _game.AwaitLogin();
        }

        AssertWonOnce();
        Assert.Single(_game.Sent<Stage_Complete_CS>().Distinct());
    }

    [Fact]
    public void A_won_battle_outlasts_a_reconnect_that_fails()
    {
        EnterFirstLeg();
        _game.Faults.CutAt(Report);
        _game.Win();
        _game.Faults.CutAt(eMsgID.eMsg_PlayerLogin_CS);
        LogicLogin.Instance.Reconnect();
        _game.StepUntil(() => _game.Faults.Pending == 0);
        _game.Settle();

        _game.Reconnect();
        AssertWonOnce();
    }

    [Fact]
    public void A_battle_won_without_a_connection_leaves_the_reconnect_button_free_and_is_reported_after_it()
    {
        EnterFirstLeg();
        _game.Faults.CutNow();
        _game.StepUntil(UIManager.IsOpen<UIConfirm>);

        _game.Win();
        _game.StepSeconds(1.5f);
        Assert.False(UIScreenBlock.IsLock());
        _game.Click(Hand.FindText(UITools.GetLocalizeText("ui_general_44")));
        _game.AwaitLogin();

        AssertWonOnce();
    }

    [Fact]
    public void A_battle_outlasts_a_reconnect_that_a_full_disk_refuses()
    {
        EnterFirstLeg();
        _game.Faults.Refuse(eMsgID.eMsg_PlayerLogin_CS, eErrCode.eErrCode_ObjOptAndSave);
        _game.Faults.CutNow();
        for (var attempt = 0; attempt < 2; attempt++)
        {
            _game.StepUntil(UIManager.IsOpen<UIConfirm>);
            _game.StepSeconds(0.5f);
            _game.Click("UIConfirm/ButtonSubmit");
            _game.StepSeconds(0.5f);
        }

        _game.AwaitLogin();
        _game.Win();
        AssertWonOnce();
    }

    [Fact]
    public void A_won_battle_is_reported_also_after_a_return_to_the_login_scene()
    {
        EnterFirstLeg();
        _game.Faults.CutAt(Report);
        _game.Win();
        LogicLogin.Instance.GoToSceneLogin();
        _game.StepUntil(() => ShootGameMain.Instance is null);
        _game.StepSeconds(1);
        _game.LogIn();

        Assert.Equal(1, SectionsWon);
        Assert.Equal(0, _game.Victories());
        Assert.False(World.IsPause() || UIScreenBlock.IsLock());
    }

    [Fact]
    public void Another_account_does_not_send_the_report_of_the_one_before()
    {
        _game.Faults.Drop(Report);
        Playing.AskToStart(101, 1, sweep: true);
        _game.Settle();
        _game.LogInAsAnother();

        Assert.Single(_game.Sent<Stage_Complete_CS>());
        Assert.False(World.IsPause() || Map._Sweep);
    }

    [Fact]
    public void A_refused_report_says_so_and_leads_back_to_the_map()
    {
        _game.ExpectError("Proto error Stage_Complete_SC");
        EnterFirstLeg();
        _game.Faults.Refuse(Report, Refusal);
        _game.Win();
        Assert.True(World.IsPause());

        _game.ConfirmHint(GlobalDefine.ErrCodeToString(Refusal));
        _game.StepUntil(() => _game.IsInLobby);
        Assert.False(World.IsPause());
        Assert.Equal(0, _game.Victories());
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_win_that_cannot_be_saved_is_kept_and_can_be_sent_again(bool byBackKey)
    {
        _game.ExpectError("Proto error Stage_Complete_SC");
        EnterFirstLeg();
        _game.Faults.Refuse(Report, eErrCode.eErrCode_ObjOptAndSave);
        _game.Win();
        _game.StepSeconds(2);
        Assert.Equal((0, true), (SectionsWon, World.IsPause()));

        if (byBackKey) _game.PressKeys(Key.Escape);
        else _game.Click("UIConfirm/ButtonSubmit");
        _game.Settle();
        Assert.Equal(1, SectionsWon);
    }

    [Theory]
    [InlineData(eMsgID.eMsg_Stage_Start_CS, false), InlineData(eMsgID.eMsg_Stage_Start_CS, true)]
    [InlineData(Report, false), InlineData(Report, true)]
    [InlineData(eMsgID.eMsg_Stage_GetInfo_CS, false), InlineData(eMsgID.eMsg_Stage_GetInfo_CS, true)]
    public void After_a_sweep_that_went_wrong_the_next_start_is_a_battle(eMsgID request, bool cut)
    {
        if (cut) _game.Faults.CutAt(request);
        else _game.Faults.Refuse(request, Refusal);
        Playing.AskToStart(301, 1, sweep: true, block: 3001);
        _game.Settle();

        if (cut) _game.Reconnect();
        else _game.ExpectError("Proto error");
        if (!cut && request != eMsgID.eMsg_Stage_GetInfo_CS) _game.ConfirmHint(GlobalDefine.ErrCodeToString(Refusal));

        EnterFirstLeg();
        Assert.Equal((0, false), (_game.Faults.Pending, World.IsPause()));
    }

    [Fact]
    public void A_sweep_whose_report_gets_no_answer_is_finished_after_the_time_out()
    {
        _game.Faults.Drop(Report);
        Playing.AskToStart(101, 1, sweep: true);
        _game.Settle();
        _game.Step(seconds: LockTimeOut);
        _game.AwaitLogin();
        _game.StepUntil(UIManager.IsOpen<UISweepResult>);
        _game.ClosePopups();
        _game.Click("UISweepResult/ButtonOk");
        _game.Step();

        Assert.Equal((1, false, false), (SectionsWon, Map._Sweep, World.IsPause()));
    }

    [Fact]
    public void A_sweep_shows_its_result_and_fetches_the_run_which_can_then_be_given_up()
    {
        Playing.AskToStart(101, 1, sweep: true);
        _game.Settle();
        _game.StepUntil(UIManager.IsOpen<UISweepResult>);
        Assert.True(Map.IsActiveStage(1001) && !Map._Sweep && _game.Logged("event battle_sweep"));

        Map.SendStage_Abort_CS(1001, () => Map.SendStage_GetInfo_CS(1001, null));
        _game.Settle();
        Assert.False(Map.IsActiveStage(1001));
    }

    /// <summary>The leg opens with a dialogue, which holds a pause of its own.</summary>
    private void EnterFirstLeg()
    {
        _game.EnterBattle(101, 1);
        _game.StepUntil(UIManager.IsOpen<UIDialogue>);
        UIDialogue.CloseDialogue();
        _game.StepUntil(() => !World.IsPause());
    }

    private void AssertWonOnce()
    {
        Assert.Equal(1, SectionsWon);
        Assert.Equal(1, _game.Victories());

        // The result holds the only pause that is left.
        UIBattle.Instance!._UIBattleResult.SetActive(false);
        Assert.False(World.IsPause() || UIScreenBlock.IsLock());
    }
}
