/*
 * Plays the answers of the iOS platform by calling the static delegates it would call, and checks
 * which callbacks hear them.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class PlatformWrapperTests : IDisposable
{
    private readonly SdkRun _run = new();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Only_a_platform_that_answers_completes_a_deletion()
    {
        const int english = 10;
        List<TSLDeletionResult> results = [];
        // This manager has no platform wrapper, so the answer that follows finds no callback to
        // complete.
        new TSLAccountManager(english).DeletionAccount(results.Add);
        AccountManagerWrapperIOS.AccountManagerDeletionDelegate(0);
        Assert.Empty(results);

        new TSLAccountManager(english, new AccountManagerWrapperIOS()).DeletionAccount(results.Add);
        AccountManagerWrapperIOS.AccountManagerDeletionDelegate(2);
        Assert.Equal([TSLDeletionResult.RepeatSubmit], results);
    }

    [Fact]
    public void Only_the_newest_survey_hears_from_the_platform_and_only_with_a_target()
    {
        List<string> heard = [];
        var helper = new TSLSurveyHelper(new TSLSurveyHelperIOS());
        // The second Show takes the place of the first callback. The answer with a null target is
        // dropped, which leaves the one with status 3 for the new callback.
        helper.Show("", false, "", "en", (_, status) => heard.Add($"old {status}"));
        helper.Show("", false, "", "en", (_, status) => heard.Add($"new {status}"));

        TSLSurveyHelperIOS.SurveyHelperDelegate(null, 1);
        TSLSurveyHelperIOS.SurveyHelperDelegate("survey", 3);
        Assert.Equal(["new 3"], heard);
    }
}
