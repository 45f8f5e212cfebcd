namespace LanternDrift.Tests;

public sealed class LobbyMainTests : IDisposable
{
    private readonly TestGame _game = new();

    private IEnumerable<uint> AskedBlocks => _game.Sent<Stage_GetInfo_CS>().Select(request => request.BlockId);

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(eMsgID.eMsg_Stage_GetUnlockBlock_CS)]
    [InlineData(eMsgID.eMsg_Stage_GetInfo_CS)]
    public void A_refusal_at_the_lobbys_start_is_shown_and_its_button_asks_again(eMsgID request)
    {
        _game.ExpectError("Proto error");
        _game.Faults.Refuse(request, eErrCode.eErrCode_BaseID_Invalid);
        _game.LogIn().StepSeconds(2);
        Assert.Contains(GlobalDefine.ErrCodeToString(eErrCode.eErrCode_BaseID_Invalid), Hand.Texts());
        Assert.DoesNotContain(2001u, AskedBlocks);

        _game.PressKeys(Key.Escape);
        _game.Settle();
        Assert.Equal([1001u, 2001], AskedBlocks.TakeLast(2));
    }

    [Fact]
    public void A_voyage_that_an_update_has_ended_is_told_of_in_the_harbour()
    {
        _game.ExpectError("Proto error");
        _game.Faults.Refuse(eMsgID.eMsg_Stage_GetInfo_CS, eErrCode.eErrCode_Stage_StageTableNotFound);
        _game.LogIn().StepUntil(UIManager.IsOpen<UILobbyMain>);
        _game.ConfirmHint(UITools.GetLocalizeText("label_stage_lost"));
        Assert.Equal([1001u, 1001, 2001], AskedBlocks);
    }

    [Theory]
    [InlineData(eMsgID.eMsg_Stage_GetUnlockBlock_CS)]
    [InlineData(eMsgID.eMsg_Stage_GetInfo_CS)]
    public void A_question_that_is_never_answered_leaves_nobody_in_an_empty_lobby(eMsgID request)
    {
        _game.Faults.Drop(request);
        _game.LogIn().StepSeconds(2);
        _game.Pass(Voyages.LockTimeOut);

        _game.ConfirmHint(GlobalDefine.ErrCodeToString(eErrCode.eErrCode_Fail));
        _game.StepUntil(UIManager.IsOpen<UILobbyMain>);
    }

    [Fact]
    public void A_request_that_is_refused_for_good_still_leads_to_the_hub()
    {
        _game.ExpectError("Proto error");
        for (var i = 0; i < 3; i++)
            _game.Faults.Refuse(eMsgID.eMsg_Stage_GetUnlockBlock_CS, eErrCode.eErrCode_ObjOptAndSave);

        _game.LogIn().StepSeconds(2);

        _game.ConfirmHint(UITools.GetLocalizeText("label_all_save_trouble"));
        _game.ConfirmHint("ObjOptAndSave(19)");
        _game.StepUntil(UIManager.IsOpen<UILobbyMain>);
    }

    [Theory]
    [InlineData(302, 2001, "stage_302_name")]
    [InlineData(0, 2001, "stage_201_name")]
    public void The_hub_opens_and_reopens_once_what_was_left_a_stage_before_a_block(int stage, int block, string name)
    {
        LobbyMain._OpenStageID = stage;
        LobbyMain._OpenBlockID = block;
        _game.LogIn().StepUntil(UIManager.IsOpen<UISection>);
        Assert.Equal(UITools.GetLocalizeText(name), Hand.Find<Label>("UISection/StageName").Text);

        SceneManager.Instance!.LoadScene(MainSystem._LobbyScenePath, forceEnter: true);
        _game.Step(2);
        _game.StepUntil(UIManager.IsOpen<UILobbyMain>);
        _game.Settle();
        Assert.False(UIManager.IsOpen<UISection>());
    }

    [Fact]
    public void A_connection_that_is_lost_before_the_hub_is_there_asks_again_after_the_reconnect()
    {
        _game.Faults.CutAt(eMsgID.eMsg_Stage_GetInfo_CS);
        _game.LogIn();
        for (var i = 0; i < 2; i++)
        {
            LogicLogin.Instance.Reconnect();
            _game.StepUntil(() => LogicLogin.Instance.IsLoggedIn);
            _game.Settle();
        }

        Assert.Equal([1001u, 1001, 2001], AskedBlocks);
    }

    [Fact]
    public void Newer_content_leads_back_to_the_downloads_once_for_each_number()
    {
        _game.LogIn();
        Assert.True(HintsAfterPing(hotNo: 50));
        _game.PressKeys(Key.Escape);
        _game.StepUntil(() => Scenes.ActiveName == "Login" && !MainSystem.IsInit);

        _game.LogIn();
        Assert.False(HintsAfterPing(hotNo: 50));
        Assert.True(HintsAfterPing(hotNo: 51));
    }

    private bool HintsAfterPing(int hotNo)
    {
        _game.Faults.Push(new ClientPing_SC { TimeStamp = 1, ClientHotNo = hotNo });
        _game.StepSeconds(2);
        return Hand.Texts().Contains(UITools.GetLocalizeText("ui_general_46"));
    }
}
