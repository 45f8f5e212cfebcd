namespace LanternDrift.Client.Sdk;

public enum TSLSurveyResult
{
    Complete,
    NextTime,
    Quit,
}

/// <summary>The steps of the player's way through the survey, as its view reports them.</summary>
public enum TSLSurveyWrapperStatus
{
    NextTime,
    Open,
    Quit,
    Complete,
    Close,
}

public delegate void TSLSurveyResultDelegate(TSLSurveyResult result);

/// <param name="status">One of <see cref="TSLSurveyWrapperStatus"/>.</param>
public delegate void TSLSurveyHelperDelegate(string target, int status);

/// <summary>The platform's way to show the survey page.</summary>
public interface ITSLSurveyHelper
{
    void Show(string targetId, bool hasBonus, string urlString, string lang, TSLSurveyHelperDelegate helperDelegate);
}

public sealed class TSLSurveyConfiguration(string uid, string project)
{
    public string Uid => uid;

    public string Project => project;
}

/// <summary>One showing of the publisher's questionnaire. Every step is posted to the survey service.</summary>
public sealed class TSLSurvey
{
    public const string APP_SURVEY_EVENT_START = "start";
    public const string APP_SURVEY_EVENT_OPEN = "open";
    public const string APP_SURVEY_EVENT_NEXT_TIME = "nextTime";
    public const string APP_SURVEY_EVENT_QUIT = "quit";
    public const string APP_SURVEY_EVENT_COMPLETE = "complete";
    public const string APP_SURVEY_EVENT_CLOSE = "close";

    private const string TAG = "TSLSurvey";

    private readonly TSLSurveyConfiguration _configuration = null!;
    private readonly TSLSurveyHelper _surveyHelper = null!;
    private TSLSurveyService? _surveyService;
    private TSLSurveyResultDelegate? _surveyResultDelegate;
    private string _surveyKey = "";
    private bool _isComplete;

    public TSLSurvey(TSLSurveyConfiguration configuration)
    {
        _configuration = configuration;
        _surveyHelper = new TSLSurveyHelper();
    }

    private TSLSurvey() => UniformLogger.Warn(TAG, "Please use TSLSurvey(TSLSurveyConfiguration configuration) initialize");

    public void Show(string surveyKey, bool hasBonus, int systemLanguage, TSLSurveyResultDelegate? resultDelegate) =>
        Show(surveyKey, hasBonus, new TSLLanguageProvider(systemLanguage), resultDelegate);

    public void Show(string surveyKey, bool hasBonus, TSLLanguageProvider provider, TSLSurveyResultDelegate? resultDelegate) =>
        Show(surveyKey, hasBonus, provider.GetLanguageRegionCode(), resultDelegate);

    private void Show(string surveyKey, bool hasBonus, string language, TSLSurveyResultDelegate? resultDelegate)
    {
        _surveyKey = surveyKey;
        _surveyResultDelegate = resultDelegate;
        UniformLogger.Info(TAG, $"TSLSurvey language:{language}");
        _surveyHelper.Show(TAG, hasBonus, GenerateSurveyUrl(language, hasBonus), language, SurveyResultHandle);
        SendAppEvent(APP_SURVEY_EVENT_START);
    }

    /// <summary>Not for the log: it holds the key, the account id and the device id.</summary>
    private string GenerateSurveyUrl(string lang, bool hasBonus)
    {
        UniformLogger.Info(TAG, "TSLSurvey url");
        return HTTPRequest.Builder.URLAppendQuery(TSLConfigurationManager.SharedInstance().GetSurveyUrl(), new()
        {
            ["key"] = _surveyKey,
            ["account"] = _configuration.Uid,
            ["project"] = _configuration.Project,
            ["lang"] = lang,
            ["device_code"] = UDIDManager.SharedInstance().GetUDID(),
            ["bonus"] = hasBonus ? "1" : "0",
        });
    }

    private void SurveyResultHandle(string target, int status)
    {
        UniformLogger.Info(TAG, $"TSLSurvey callback : ${target}  @{status}");
        _isComplete |= status == (int)TSLSurveyWrapperStatus.Complete;
        (string? Event, TSLSurveyResult? Result) step = (TSLSurveyWrapperStatus)status switch
        {
            TSLSurveyWrapperStatus.NextTime => (APP_SURVEY_EVENT_NEXT_TIME, TSLSurveyResult.NextTime),
            TSLSurveyWrapperStatus.Open => (APP_SURVEY_EVENT_OPEN, null),
            TSLSurveyWrapperStatus.Quit => (APP_SURVEY_EVENT_QUIT, TSLSurveyResult.Quit),
            TSLSurveyWrapperStatus.Complete => (APP_SURVEY_EVENT_COMPLETE, null),
            TSLSurveyWrapperStatus.Close =>
                (APP_SURVEY_EVENT_CLOSE, _isComplete ? TSLSurveyResult.Complete : TSLSurveyResult.Quit),
            _ => (null, null),
        };
        if (step.Event is not null) SendAppEvent(step.Event);
        if (step.Result is { } result) _surveyResultDelegate?.Invoke(result);
    }

    private void SendAppEvent(string eventName)
    {
        var manager = TSLConfigurationManager.SharedInstance();
        var sdk = manager.GetConfiguration();
        var udid = UDIDManager.SharedInstance().GetUDID();
        _surveyService = new TSLSurveyService(sdk.PackageName, sdk.SecretKey, udid, manager.GetSurveyDomain());
        _surveyService.PostAppEvent(
            GetPostAppEventParam(eventName),
            static error => UniformLogger.Info(TAG, error.IsNone() ? "TSLSurvey send success" : "TSLSurvey send failed"));
    }

    private TextMap GetPostAppEventParam(string eventName) => new()
    {
        ["source_type"] = "Tessel_SDK",
        ["account"] = _configuration.Uid,
        ["project"] = _configuration.Project,
        ["key"] = _surveyKey,
        ["name"] = eventName,
        ["detail"] = eventName,
    };
}
