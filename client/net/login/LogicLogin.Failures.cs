using System.Collections;
using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

// Every way in which a session ends leads to a message, and from there to a new login or to the login scene.
public sealed partial class LogicLogin
{
    private const string LostText = "ui_general_29";
    private const string FailedText = "ui_general_30";
    private const string LoginServer = nameof(LoginServer);
    private const string GateServer = nameof(GateServer);

    private bool _isAsking;

    private static bool IsBattleRunning => ShootGameMain.Instance.IsNotNull() && World.Instance is { _CompleteState: 0 };

    private static bool IsAnyQuestionOpen =>
        UIManager.IsOpen<UIConfirm>() || UIManager.IsOpen<UIHint>() || UIManager.IsOpeningAny();

    /// <summary>Ends the session and, outside the login scene, starts over with the downloads.</summary>
    public void GoToSceneLogin()
    {
        EndSession();

        // The login scene is still there while the lobby loads, but on its way out.
        if (GameStart.Instance.IsNotNull() && !IsPassGameStartLogin) return;

        DownloadManager._Instance.ResetStatus();
        SceneManager.Instance!.LoadScene(MainSystem._LoginScenePath);
    }

    /// <summary>
    /// This question is the only way back into a session, so it comes again whenever it has gone. A switch of scene closes it,
    /// and a click in the moment of the loss may put another question in its place.
    /// </summary>
    private static IEnumerator Insist(Action ask)
    {
        while (true)
        {
            yield return null;

            // That click may also have sent a request, whose lock would lie over the question.
            UIScreenBlock.ClearLock();
            if (SceneManager.Instance!.IsLoading) continue;

            // A battle that was still loading must not begin behind it.
            if (IsBattleRunning && !World.IsPause()) PauseBattle();
            if (!IsAnyQuestionOpen) ask();
            else if (UIManager.GetTopPanel() is not (null or UIConfirm or UIHint)) RaiseQuestion();
        }
    }

    /// <summary>A battle that was still loading opens its story above the question.</summary>
    private static void RaiseQuestion()
    {
        UIManager.GetUIPanel<UIHint>()?.BringToFront();
        UIManager.GetUIPanel<UIConfirm>()?.BringToFront();
        UIManager.UpdateOnTop();
    }

    private static void PauseBattle() => UIManager.SendUIMsg(UIMsgId.BattlePause, new EventParamBase());

    private void KeepAsking(Action ask)
    {
        Enter(Step.Idle, Insist(ask));
        _isAsking = true;
        if (!SceneManager.Instance!.IsLoading) ask();
    }

    private void EndSession()
    {
        Enter(Step.Idle);
        NetManager.Instance.DisConnect();
        SDKManager.Instance!.DestroyActiveEventTimer();

        // No reply can come any more, and a lock that waits for one would lie over the message.
        UIScreenBlock.ClearLock();
    }

    private void OnPingFail()
    {
        if (!IsBattleRunning) ShowFailure(LostText, GateServer);
    }

    private void GiveUpOnReply()
    {
        Log.Info($"Net: no reply in the login's step {_step}.");
        ShowFailure(LostText, _step == Step.AccountCheck ? LoginServer : GateServer);
    }

    private void ShowRefusal(string reply, eErrCode code)
    {
        EndSession();
        if (code == eErrCode.eErrCode_Guid_Invalid)
        {
            KeepAsking(AskToBeginAnew);
            return;
        }

        var reason = UITools.GetLocalizeText(UITools.SaveTroubleKey(code) ?? code switch
        {
            eErrCode.eErrCode_LoginBan => "label_title_banned",
            eErrCode.eErrCode_Server_Is_Busy => "label_title_busy",
            eErrCode.eErrCode_ServerExiting or eErrCode.eErrCode_Server_Maintenance => "label_title_closed",
            eErrCode.eErrCode_ReviewServer_Version_Error => "label_title_outdated",
            _ => "label_title_failed",
        });
        var text = UITools.WithSmallPrint(reason, $"{reply} error:{GlobalDefine.ErrCodeToString(code)}");
        var title = UITools.GetLocalizeText("label_title_refused");

        // A full disk can refuse the way back into a battle. Whoever makes room can fight on.
        if (code == eErrCode.eErrCode_ObjOptAndSave && IsPassGameStartLogin) OfferReconnect(text, title);
        else KeepAsking(() => UIHint.Open(GoToSceneLogin, text, title));
    }

    /// <summary>The server has saves, but none that it can play for this account. Asked again, it makes a new player.</summary>
    private void AskToBeginAnew() => UIConfirm.Open(
        () => Reconnect(), Application.Quit,
        UITools.GetLocalizeText("label_title_no_save"), UITools.GetLocalizeText("label_title_no_save_title"),
        UITools.GetLocalizeText("button_title_begin_anew"), UITools.GetLocalizeText("button_title_quit"));

    private void ShowFailure(string textKey, string server)
    {
        EndSession();
        PauseBattle();
        OfferReconnect(UITools.GetLocalizeText(textKey, server, ""));
    }

    private void OfferReconnect(string text, string title = "") => KeepAsking(() => UIConfirm.Open(
        () => Reconnect(), GoToSceneLogin, text, title,
        UITools.GetLocalizeText("ui_general_44"), UITools.GetLocalizeText("ui_general_45"), onBackKey: () => Reconnect()));

    public sealed class State_ConnectLoginOk : BaseCommonCallFun
    {
        public override void Invoke(object? value) => Instance.SendAccountCheck();
    }

    public sealed class State_ConnectGateOk(string checkCode) : BaseCommonCallFun
    {
        public override void Invoke(object? value) => Instance.SendPlayerLogin(checkCode);
    }

    public abstract class FailureListener(string textKey, string server) : BaseCommonCallFun
    {
        public override void Invoke(object? value)
        {
            Instance.ShowFailure(textKey, server);
            Log.Info($"{GetType().Name}!!");
        }
    }

    public sealed class State_ConnectLoginDisConnect() : FailureListener(LostText, LoginServer);

    public sealed class State_ConnectLoginFail() : FailureListener(FailedText, LoginServer);

    public sealed class State_ConnectGateDisConnect() : FailureListener(LostText, GateServer);

    public sealed class State_ConnectGateFail() : FailureListener(FailedText, GateServer);
}
