/*
 * Follows a survey from the countdown after login, through the panel and its buttons, to the
 * events posted and the page opened in a browser. The tests share one SDK run with a clock they
 * move by hand. Programs are not really started: the constructor replaces the launcher and notes
 * what would have been opened.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class SurveyTests : IDisposable
{
    private static readonly TimeSpan _halfHour = TimeSpan.FromMinutes(30);

    private readonly SdkRun _run = new();
    private readonly List<string> _opened = [];

    /// <summary>
    /// Keeps just the last argument, which is the file or address to open. The empty text is what
    /// the caller gets back as the outcome.
    /// </summary>
    public SurveyTests() => Desktop.Run = (_, arguments) =>
    {
        _opened.Add(arguments[^1]);
        return Task.FromResult<string?>("");
    };

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_survey_is_due_half_an_hour_after_the_first_login_if_there_is_one()
    {
        var account = _run.Identify().Account;
        // Time alone makes nothing due, as no countdown is running yet.
        _run.Clock.Advance(_halfHour);
        Assert.False(account.IsAutoOpenAppSurvey());

        account.CountdownAutoOpenAppSurvey(force: false);
        _run.Clock.Advance(TimeSpan.FromSeconds(1799));
        // Asking again one second before the end must not restart the countdown. If it did, the
        // survey would not be due at 1800 seconds.
        account.CountdownAutoOpenAppSurvey(force: false);
        Assert.False(account.IsAutoOpenAppSurvey());
        _run.Clock.Advance(TimeSpan.FromSeconds(1));
        Assert.True(account.IsAutoOpenAppSurvey());

        Settings.Set("sdk.survey-key", "");
        Assert.False(account.IsAutoOpenAppSurvey());
    }

    [Theory]
    [InlineData("Later", "nextTime start", true)]
    [InlineData("Escape", "nextTime start", true)]
    [InlineData("Open Escape", "close open start", true)]
    [InlineData("Quit", "quit start", true)]
    [InlineData("Open Close", "close open start", true)]
    [InlineData("Open Done", "close complete open start", false)]
    public void Every_way_out_of_the_panel_is_posted_and_only_finishing_ends_the_asking(
        string buttons, string posted, bool asksAgain)
    {
        var account = _run.Identify().Account;
        account.CountdownAutoOpenAppSurvey(force: false);
        _run.Clock.Advance(_halfHour);
        account.RequestAppSurvey();
        foreach (var button in buttons.Split(' '))
            Click(button);

        _run.Step(20);

        // The lines are sorted by name and not by time, so the expected words stand in
        // alphabetical order: opening and then closing reads "close open start".
        Assert.Equal(posted.Split(' '), _run.Lines("server: survey event ").Order());
        Assert.Null(Scenes.Find<SurveyPanel>());
        // Right after the panel closes nothing is due, whatever the answer was. Only after another
        // half hour do the cases differ.
        Assert.False(account.IsAutoOpenAppSurvey());
        _run.Clock.Advance(_halfHour);
        Assert.Equal(asksAgain, account.IsAutoOpenAppSurvey());

        // A restart shows that a finished survey is remembered beyond the running program.
        _run.Restart();
        _run.Identify().Account.CountdownAutoOpenAppSurvey(force: false);
        _run.Clock.Advance(_halfHour);
        Assert.Equal(asksAgain, _run.Account.IsAutoOpenAppSurvey());
    }

    [Fact]
    public void The_browser_gets_a_private_file_that_leads_to_the_page_with_its_values_escaped()
    {
        _run.Identify();
        // The account carries an ampersand and a parameter of its own. Unescaped, it would add a
        // second bonus to the query.
        new TSLSurvey(new TSLSurveyConfiguration("1&bonus=1", "a b")).Show("k", false, 41, null);
        Click("Open");

        var device = UDIDManager.SharedInstance().GetUDID();
        var query = $"key=k&account=1%26bonus%3D1&project=a%20b&lang=zh-TW&device_code={device}&bonus=0";
        var page = $"{_run.Server.HttpAddress}/tessel/answer/index.html?{query}";
        var file = new Uri(Assert.Single(_opened)).LocalPath;
        // The address stands in an attribute of the HTML file, so its ampersands are escaped once
        // more there.
        Assert.Contains($"url={page.Replace("&", "&amp;")}\"", File.ReadAllText(file));
        // File modes of this kind can't be read on Windows, where the call throws.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        Assert.Equal(200, _run.Await(new WebCall(HttpMethod.Get, page).Send()).Result?.Status);
    }

    [Fact]
    public void An_address_that_is_no_web_page_starts_no_program_and_leaves_a_way_out()
    {
        _run.ExpectRefusedRequest();
        _run.Identify();
        Settings.Set("survey.address", "file:///usr/bin");
        _run.Account.RequestAppSurvey();
        Click("Open");
        Click("GiveUp");
        // Two things are awaited, the panel's quit and the failed post, because the bad address
        // spoils the sending as well as the page.
        _run.StepUntil(() => _run.Logged("RequestAppSurvey Quit") && _run.Logged("TSLSurvey send failed"));
        Assert.Empty(_opened);
    }

    private void Click(string button)
    {
        // One frame first, so that a panel requested or changed by the step before is there to be
        // clicked.
        _run.Step();
        if (button == "Escape") _run.PressKeys(Key.Escape);
        else _run.Click(button);
    }
}
