namespace LanternDrift.Tests;

/// <summary>Watches a monkey's game frame by frame. A failure tells the last deeds and warnings in their order.</summary>
internal sealed class Minder : IDisposable
{
    /// <summary>Enough for a load with a new login in it, and short of the time-outs that would hide a fault.</summary>
    private const float PatienceSeconds = 12;

    private const int LinesTold = 25;

    private readonly TestGame _game;
    private readonly List<string> _diary = [];
    private readonly Dictionary<string, double> _sinceWhen = [];
    private string? _firstError;

    public Minder(TestGame game)
    {
        _game = game;
        Log.Written += NoteLogLine;
    }

    private static bool IsPauseExplained =>
        UIScreenBlock.IsLock() || UIManager.IsOpen<UIGuide>() || UIManager.IsOpen<UISweepResult>()
        || UIManager.GetTopPanel() is UIDialogBase
        || (UIBattle.Instance is { } hud && (hud.IsPauseBattle() || !hud._OnTop));

    public void Dispose() => Log.Written -= NoteLogLine;

    public void Note(string deed)
    {
        lock (_diary) _diary.Add($"{Time.UnscaledNow:0.00} {deed}");
    }

    public void Watch() => Check(() =>
    {
        Assert.True(_firstError is null, $"An error was logged: {_firstError}");
        Assert.False(Application.IsQuitting, "The game quits.");
        MustPass("The screen's lock", UIScreenBlock.IsLock());
        MustPass("The loading screen", UILoading._state != UILoading.eState.None);
        MustPass("A pause that nothing shows", World.IsPause() && !IsPauseExplained);
    });

    public void Check(Action assertion)
    {
        try
        {
            assertion();
        }
        catch (Xunit.Sdk.XunitException failure)
        {
            Fail(failure.Message);
        }
    }

    public void Fail(string reason)
    {
        // Or the game's own complaint at its end would take the place of this one, which tells more.
        if (_firstError is not null) _game.ExpectError("");
        lock (_diary) Assert.Fail($"{reason}\nBefore that:\n{string.Join('\n', _diary.TakeLast(LinesTold))}");
    }

    private void MustPass(string what, bool isThere)
    {
        if (!isThere) _sinceWhen.Remove(what);
        else if (!_sinceWhen.TryAdd(what, Time.UnscaledNow))
            Assert.True(Time.UnscaledNow - _sinceWhen[what] < PatienceSeconds, $"{what} stays.");
    }

    private void NoteLogLine(LogLevel level, string text)
    {
        if (level == LogLevel.Error) _firstError ??= text;
        if (level != LogLevel.Info) Note($"    {level}: {text}");
    }
}
