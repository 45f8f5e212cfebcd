namespace LanternDrift.Client.Sdk;

/// <summary>Hands a survey to the platform's way of showing one.</summary>
public sealed class TSLSurveyHelper(ITSLSurveyHelper? platform = null)
{
    private readonly ITSLSurveyHelper surveyHelper = platform ?? new TSLSurveyHelperAndroid();

    public void Show(string targetId, bool hasBonus, string urlString, string lang, TSLSurveyHelperDelegate helperDelegate) =>
        surveyHelper.Show(targetId, hasBonus, urlString, lang, helperDelegate);
}

/// <summary>The one that the game uses. On the desktop, <see cref="SurveyPanel"/> is its web view.</summary>
public sealed class TSLSurveyHelperAndroid : ITSLSurveyHelper
{
    private const string TAG = nameof(TSLSurveyHelperAndroid);

    /// <summary>Only the newest survey hears of results.</summary>
    private static TSLSurveyHelperDelegate? _helperDelegate;

    public static void OnResult(string? target, int status)
    {
        UniformLogger.Info(TAG, "TSLSurvey android onResult callback");
        if (target is not null) _helperDelegate?.Invoke(target, status);
    }

    public void Show(string targetId, bool hasBonus, string urlString, string lang, TSLSurveyHelperDelegate helperDelegate)
    {
        _helperDelegate = helperDelegate;
        var listener = new OnActionListenerListener(OnResult);
        SurveyPanel.Show(urlString, status => listener.onResult((int)status));
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _helperDelegate = null;

    /// <summary>What the web view reports to.</summary>
    public sealed class OnActionListenerListener(TSLSurveyHelperDelegate helperDelegate)
    {
        public void onResult(int status)
        {
            UniformLogger.Info(TAG, $"TSLSurvey android wrapper onResult callback:{status}");
            helperDelegate("", status);
        }
    }
}

/// <summary>Shows nothing by itself: the platform does, and reports through the static entry.</summary>
public sealed class TSLSurveyHelperIOS : ITSLSurveyHelper
{
    private static TSLSurveyHelperDelegate? helperDelegate;

    public static void SurveyHelperDelegate(string? target, int status)
    {
        UniformLogger.Info(target ?? "", "TSLSurvey ios callback");
        if (target is not null) helperDelegate?.Invoke(target, status);
    }

    public void Show(string targetId, bool hasBonus, string urlString, string lang, TSLSurveyHelperDelegate helperDelegate) =>
        TSLSurveyHelperIOS.helperDelegate = helperDelegate;

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => helperDelegate = null;
}
