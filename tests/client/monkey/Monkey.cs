namespace LanternDrift.Tests;

/// <summary>
/// Plays at random, in rounds. A round begins in the lobby or in a battle, and ends with the walk home that any player would
/// find. One seed gives one game.
/// </summary>
internal sealed partial class Monkey : IDisposable
{
    private const float FrameSeconds = 1 / 20f;
    private const int ShortestRoundSeconds = 10;
    private const int LongestRoundSeconds = 80;

    private readonly TestGame _game;
    private readonly Random _random;
    private readonly Minder _minder;

    /// <summary>Each deed as often as its share of the turns.</summary>
    private readonly Action[] _deeds;

    public Monkey(TestGame game, int seed)
    {
        _game = game;
        _random = new Random(seed);
        _minder = new Minder(game);

        (Action Deed, int Share)[] habits =
        [
            (ClickAControl, 60), (ClickTwoAtOnce, 8), (ClickAnywhere, 6), (PressLong, 2), (Drag, 5), (TurnTheWheel, 3),
            (PressEscape, 5), (PressAKey, 4), (Type, 2), (Resize, 2), (LookAway, 1), (CutTheConnection, 1), (Doze, 6),
        ];
        _deeds = [.. habits.SelectMany(habit => Enumerable.Repeat(habit.Deed, habit.Share))];
    }

    public void Dispose() => _minder.Dispose();

    /// <param name="length">Of the random play in game time, without the walks home.</param>
    public void Play(TimeSpan length)
    {
        var left = length.TotalSeconds;
        for (var round = 0; left > 0; round++)
        {
            var seconds = Math.Min(left, _random.Next(ShortestRoundSeconds, LongestRoundSeconds));
            left -= seconds;

            if (round % 2 == 1) SetOut();
            Romp(seconds);
            WalkHome();
            _minder.Check(_game.AssertAgreement);
        }
    }

    private void Romp(double seconds)
    {
        const int longestRestFrames = 10;
        var end = Time.UnscaledNow + seconds;
        while (Time.UnscaledNow < end)
        {
            AnyOf(_deeds)();
            Step(_random.Next(longestRestFrames));
        }

        Input.ReleaseAll();
    }

    private void Step(int frames = 1)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            _game.Step(seconds: FrameSeconds);
            _minder.Watch();
        }
    }

    private void Wait(float seconds) => Step((int)(seconds / FrameSeconds));

    private T AnyOf<T>(IReadOnlyList<T> choices) => choices[_random.Next(choices.Count)];
}
