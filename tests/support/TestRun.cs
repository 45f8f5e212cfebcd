using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace LanternDrift.Tests;

/// <summary>
/// A run of the engine without a window, stepped by hand, with a home folder and a wall clock of its own. Disposing it
/// ends the run, and fails the test if the log holds an error that the test didn't expect.
/// </summary>
public class TestRun : IDisposable
{
    public const float FrameSeconds = 1 / 60f;

    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(60);

    private readonly List<(LogLevel Level, string Text)> _lines = [];
    private readonly List<string> _expectedErrors = [];
    private readonly TempFolder _home = new();
    private readonly RunOptions _options;

    /// <param name="game">The assembly with the components and hooks.</param>
    /// <param name="change">Gives other options: more assemblies, settings, another content folder.</param>
    public TestRun(Assembly game, Func<RunOptions, RunOptions>? change = null)
    {
        _options = new RunOptions { Assemblies = [game], Home = _home.Path, Clock = Clock };
        if (change is not null) _options = change(_options);
        Log.Written += Note;
        GameLoop.Begin(_options);
    }

    /// <summary>The wall clock. It moves with the frames.</summary>
    public TestClock Clock { get; } = new();

    public string Home => _options.Home!;

    public IReadOnlyList<(LogLevel Level, string Text)> LogLines
    {
        get
        {
            lock (_lines) return [.. _lines];
        }
    }

    public bool Logged(string text) => LogLines.Any(line => line.Text.Contains(text, StringComparison.Ordinal));

    /// <summary>Error lines with this text are welcome, and the test fails without one.</summary>
    public void ExpectError(string text) => _expectedErrors.Add(text);

    public void Step(int frames = 1, float seconds = FrameSeconds)
    {
        for (var i = 0; i < frames; i++)
        {
            AwaitOutside();
            Clock.Advance(TimeSpan.FromSeconds(seconds));
            GameLoop.Step(seconds);
        }
    }

    /// <summary>Waits for workers and servers, as each frame does before it begins.</summary>
    public void AwaitOutside()
    {
        var started = Stopwatch.GetTimestamp();
        for (var spin = new SpinWait(); !IsOutsideIdle(); spin.SpinOnce())
        {
            if (Stopwatch.GetElapsedTime(started) > _patience) throw Failure("The world outside the game never came to rest.");
        }
    }

    public void StepSeconds(float seconds) => Step((int)MathF.Ceiling(seconds / FrameSeconds));

    /// <summary>Steps until the condition holds, and fails when that takes more than so many seconds of game time.</summary>
    public void StepUntil(Func<bool> condition, float withinSeconds = 10, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var end = Time.UnscaledNow + withinSeconds; !condition(); Step())
        {
            if (Time.UnscaledNow > end) throw Failure($"Not within {withinSeconds} s: {what}");
        }
    }

    public T Await<T>(T operation) where T : IWait
    {
        StepUntil(() => operation.IsDone);
        return operation;
    }

    /// <summary>Quits and begins again with the same home folder, as a player who comes back.</summary>
    public virtual void Restart()
    {
        GameLoop.End();
        GameLoop.Begin(_options);
    }

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        GameLoop.End();
        Log.Written -= Note;
        _home.Dispose();

        var errors = LogLines.Where(line => line.Level == LogLevel.Error).Select(line => line.Text).ToList();
        string[] problems =
        [
            .. errors.Where(error => !_expectedErrors.Any(error.Contains)).Distinct().Take(10).Select(error => $"Unexpected error: {error}"),
            .. _expectedErrors.Where(text => !errors.Any(error => error.Contains(text))).Select(text => $"Missing error: {text}"),
        ];
        if (problems.Length > 0) throw new InvalidOperationException(string.Join('\n', problems));
    }

    /// <summary>A frame waits for this, so that a test sees the same frames on a fast and on a slow machine.</summary>
    protected virtual bool IsOutsideIdle() => Background.IsIdle;

    private TimeoutException Failure(string what) =>
        new($"{what}\nThe log ends:\n{string.Join('\n', LogLines.TakeLast(15).Select(line => $"  {line.Level} {line.Text}"))}");

    private void Note(LogLevel level, string text)
    {
        lock (_lines) _lines.Add((level, text));
    }
}
