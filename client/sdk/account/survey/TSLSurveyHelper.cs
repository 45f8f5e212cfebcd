namespace LanternDrift.Client;

/// <summary>Hands the survey page to the system's browser, which tells nothing of what the player does there.</summary>
public sealed class TSLSurveyHelper : ITSLSurveyHelper
{
    public void Show(string urlString, Action<TSLSurveyWrapperStatus> report)
    {
        if (Desktop.OpenWebPage(urlString)) report(TSLSurveyWrapperStatus.Open);
        report(TSLSurveyWrapperStatus.Close);
    }
}
