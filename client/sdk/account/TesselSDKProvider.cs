namespace LanternDrift.Client.Sdk;

/// <summary>The game's side of the account SDK: the guest id that it logs in with, and when the survey opens.</summary>
public sealed class TesselSDKProvider
{
    private const string _prefIsAppSurveyDone = "IsAppSurveyDone";

    /// <summary>Seconds from the start of the countdown until the survey may open.</summary>
    private const long _autoOpenAppSurveyTime = 1800;

    /// <summary>The game gives no reward for the survey.</summary>
    private const bool _hasBonus = false;

    private string _userId = "";
    private Action<string>? _onUserId;
    private TSLAccountManager? _accountManager;
    private bool _isAppSurveyDone;

    /// <summary>In seconds since the epoch; 0 until the first login is over.</summary>
    private long _startCountdownAppSurveyTime;

    /// <summary>The identification has answered, with an id or without one.</summary>
    public bool IsInit { get; private set; }

    /// <summary>Why there is no id. Null while the request is out, and after a success.</summary>
    public TSLError? Failure { get; private set; }

    public void Init(Action<string>? delegateGetUserId)
    {
        _onUserId = delegateGetUserId;
        TSLSDKMain.Init(InitUserId);
        _accountManager = new TSLAccountManager(GetGameLanguage());
        _isAppSurveyDone = StoredFlag.IsSet(_prefIsAppSurveyDone);
        Log.Info($"IsAppSurveyDone [{_isAppSurveyDone}]");
        Log.Info("TesselSDKProvider Init OK");
    }

    /// <summary>The guest id; empty as long as there is none.</summary>
    public string RequestUserId() => _userId;

    /// <summary>Asks again after a <see cref="Failure"/>, and does nothing otherwise.</summary>
    public void RetryUserId()
    {
        if (Failure is null) return;

        Failure = null;
        InitUserId();
    }

    public void CountdownAutoOpenAppSurvey(bool force)
    {
        if (force || _startCountdownAppSurveyTime == 0) _startCountdownAppSurveyTime = DateTimeHelper.GetNowTimeStamp();
    }

    /// <summary>Never without a key, since then there is no questionnaire to answer.</summary>
    public bool IsAutoOpenAppSurvey()
    {
        if (SDKConfig.AppSurveyKey == "" || _isAppSurveyDone || _startCountdownAppSurveyTime == 0) return false;

        return DateTimeHelper.GetNowTimeStamp() - _startCountdownAppSurveyTime >= _autoOpenAppSurveyTime;
    }

    public void RequestAppSurvey()
    {
        if (_userId == "")
        {
            Log.Info("RequestAppSurvey fail[]");
            return;
        }

        var survey = new TSLSurvey(new TSLSurveyConfiguration(_userId, SDKConfig.GetPackageName()));
        survey.Show(SDKConfig.AppSurveyKey, _hasBonus, new TSLLanguageProvider(GetGameLanguage()), OnSurveyResult);
        Log.Info("RequestAppSurvey Finish");
    }

    public void DeleteAccount() => _accountManager?.DeletionAccount(static result => Log.Info($"--- DeletionAccount {result}"));

    public bool IsDeleteAccount() => _accountManager?.HasSubmitDeletionYet() ?? false;

    public long GetDeleteAccountRemainTime() => _accountManager?.GetDeletionTimeRemaining() ?? 0;

    private static int GetGameLanguage()
    {
        ClientOptions.Instance.Read();
        return (int)ClientOptions.Instance._Language;
    }

    private void InitUserId()
    {
        TSLUserIdentification identification;
        try
        {
            identification = new TSLUserIdentification(new TSLSDKConfigProvider());
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The device id can't be kept in {DeviceIdCreateHelper.FilePath}: {exception.Message}");
            OnIdentified(ModuleErrors.Account.ForFailure(BaseErrorCode.LOCAL_DATA_INVALID_ERROR), null);
            return;
        }
        catch (Exception exception)
        {
            // Broken settings. The download screen must hear of it, or it waits for ever.
            Log.Exception(exception);
            OnIdentified(ModuleErrors.Account.ForFailure(BaseErrorCode.UNKNOWN), null);
            return;
        }

        identification.Get(OnIdentified);
        Log.Info("RequestUserID Finish");
    }

    private void OnIdentified(TSLError error, string? id)
    {
        IsInit = true;
        _userId = id ?? "";
        Failure = id is null ? error : null;
        Log.Info($"RequestUserID {(id is null ? "fail" : "OK")}[{LogSafe.Account(id)}]");
        if (id is not null) _onUserId?.Invoke(id);
    }

    private void OnSurveyResult(TSLSurveyResult result)
    {
        Log.Info("RequestAppSurvey callback");
        Log.Info($"RequestAppSurvey {result}");
        TSLSDKMain.sceneObject?.RunInMainThread(result == TSLSurveyResult.Complete ? FinishSurvey : PostponeSurvey);
    }

    private void FinishSurvey()
    {
        _isAppSurveyDone = true;
        StoredFlag.Set(_prefIsAppSurveyDone);
        Log.Info($"IsAppSurveyDone [{_isAppSurveyDone}]");
    }

    private void PostponeSurvey()
    {
        CountdownAutoOpenAppSurvey(force: true);
        Log.Info("reset CountdownAutoOpenAppSurvey");
    }
}
