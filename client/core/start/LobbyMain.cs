using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>The start of the lobby scene: asks for the state of the world, then opens the hub.</summary>
public sealed class LobbyMain : Component
{
    /// <summary>The block whose map reopens when the lobby next starts; 0 for none.</summary>
    public static int _OpenBlockID;

    /// <summary>The same for a stage, which holds over a block.</summary>
    public static int _OpenStageID;

    private int _blockToReopen;
    private int _stageToReopen;
    private bool _askedInThisSession;
    private bool _wasRefused;
    private string? _news;
    private bool _hubOpened;

    /// <summary>For a lobby whose scene or hub doesn't load. Only the downloads can bring what is missing.</summary>
    internal static void ReportDamage() =>
        UIHint.Open(static () => LogicLogin.Instance.GoToSceneLogin(), $"{DownloadTexts.DamageAdvice}");

    /// <summary>For a battle that could not begin, once the player is back here.</summary>
    internal static void ReportDamagedBattle() => UIHint.Open(null, $"{DownloadTexts.DamageAdvice}");

    protected override void OnStart()
    {
        // A return to the login scene that had to wait for this scene is under way already.
        if (SceneManager.Instance is { IsLoading: true })
        {
            Enabled = false;
            return;
        }

        LoadFileManager._IsDownloadFinish = true;
        LogicWorld.Instance._StageStartSC = null;
        _blockToReopen = _OpenBlockID;
        _stageToReopen = _OpenStageID;
        _OpenBlockID = 0;
        _OpenStageID = 0;
        if (SDKManager.Instance?.TesselSDKProvider is { } account && account.IsAutoOpenAppSurvey()) account.RequestAppSurvey();
        AudioManager.PlayBGM(eBGMType.Lobby, fadeIn: 1, fadeOut: 0.5f);
        MainSystem.Instance?.UpdateBloom();
        LogicWorld.Instance._SectionDataNow = null;
    }

    protected override void OnUpdate()
    {
        // A lost connection takes the replies with it, so every new session asks again until the hub is there.
        var login = LogicLogin.Instance;
        if (login.IsLoggedIn && !_askedInThisSession && !_hubOpened) AskForWorld();
        _askedInThisSession = login.IsLoggedIn;

        if (!login.ClientHotNoOverdue) return;
        login.ClientHotNoOverdue = false;
        UIHint.Open(login.GoToSceneLogin, UITools.GetLocalizeText("ui_general_46"));
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _OpenBlockID = 0;
        _OpenStageID = 0;
    }

    private void AskForWorld() => LogicWorld.Instance.Send_Stage_GetUnlockBlock_CS(() => AskForStory(0), OnRefused);

    private void AskForStory(int index)
    {
        if (IsDestroyed) return;
        if (index == UISection._StoryBlocks.Count) OpenHub();
        else LogicWorld.Instance.SendStage_GetInfo_CS(UISection._StoryBlocks[index], () => AskForStory(index + 1), OnRefused);
    }

    private void OnRefused(eErrCode code)
    {
        // A voyage that an update has ended is no failure. The player reads of it in the harbour.
        if (code == eErrCode.eErrCode_Stage_StageTableNotFound && _news is null)
        {
            _news = UITools.DescribeRefusal(code);
            AskForWorld();
            return;
        }

        OfferRetry(code);
    }

    /// <summary>One more try. After that the hub opens without the world, which the maps ask for by themselves.</summary>
    private void OfferRetry(eErrCode code)
    {
        UIHint.Open(_wasRefused ? OpenHub : AskForWorld, UITools.DescribeRefusal(code));
        _wasRefused = true;
    }

    private void OpenHub()
    {
        _hubOpened = true;
        UIManager.OpenUIPanel<UILobbyMain>(UILobbyMain.Address, hub =>
        {
            Log.Info("The lobby is open.");
            hub.BringToBack();
            if (_stageToReopen != 0) UISection.OpenStage(_stageToReopen);
            else if (_blockToReopen != 0) UISection.OpenBlock(_blockToReopen, null);
            else DevTools.OpenAskedPanel();

            if (_news is not null) UIHint.Open(null, _news);
        }, onDropped: static () =>
        {
            // A switch of scene drops a hub that is still loading, too.
            if (SceneManager.Instance is { IsLoading: false }) ReportDamage();
        });
    }
}
