using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace LanternDrift.Tests;

/// <summary>
/// Plays in real time and notes what each frame takes. Unlike a test's steps, its frames wait neither for the server nor
/// for the worker threads.
/// </summary>
internal sealed class TimedPlayer(TestGame game)
{
    private const float MostSecondsToWait = 60;

    private List<Usage> _frames = [];
    private long _lastFrame = Stopwatch.GetTimestamp();

    /// <summary>The frames since the last call.</summary>
    public List<Usage> TakeFrames()
    {
        var frames = _frames;
        _frames = [];
        return frames;
    }

    /// <summary>Presses and lets go. The frame that the release is delivered in is the last one that this plays.</summary>
    public void Click(string path) => Click(Hand.Find(path));

    /// <inheritdoc cref="Click(string)"/>
    public void Click(SceneObject target)
    {
        WaitUntil(() => Input.HitAt(Hand.MiddleOf(target))?.IsInside(target) == true && Hand.IsNoticed(target), $"{target} can be clicked");
        Input.MovePointer(Hand.MiddleOf(target));
        Input.PressPointer();
        Frame();
        Input.ReleasePointer();
        Frame();
    }

    public void Watch(float seconds)
    {
        var end = Time.UnscaledNow + seconds;
        while (Time.UnscaledNow < end)
            Frame();
    }

    public void WaitUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        var end = Time.UnscaledNow + MostSecondsToWait;
        while (!condition())
        {
            if (Time.UnscaledNow > end) throw new TimeoutException($"Not within {MostSecondsToWait} s: {what}");

            Frame();
        }
    }

    private void Frame()
    {
        var passed = Stopwatch.GetElapsedTime(_lastFrame);
        _lastFrame = Stopwatch.GetTimestamp();
        game.Clock.Advance(passed);
        _frames.Add(Usage.Of(() => GameLoop.Step((float)passed.TotalSeconds)));
    }
}
