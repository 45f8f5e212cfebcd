namespace LanternDrift.Tests;

// All that a monkey can do with a mouse, a keyboard, a window and a cable.
internal sealed partial class Monkey
{
    private static readonly Key[] _keys = Enum.GetValues<Key>()[1..];
    private static readonly Key[] _walkingKeys = [Key.W, Key.A, Key.S, Key.D];
    private static readonly string[] _words = ["0", "7", "-1", "99999999999", " ", "Dawn", "<b>{0}", "灯火🏮", new('W', 200)];

    private static readonly (int Width, int Height)[] _windows =
        [(640, 360), (1024, 768), (1280, 720), (1920, 1080), (3840, 1080), (720, 1280)];

    /// <summary>How often each control was chosen, by its place in the tree.</summary>
    private readonly Dictionary<string, int> _tried = [];

    private Vector2 AnyPixel => Screen.Size * new Vector2(_random.NextSingle(), _random.NextSingle());

    private static List<SceneObject> ReachableControls() =>
        [.. Scenes.FindAll<Control>().Select(control => control.SceneObject).Where(Hand.CanReach)];

    /// <summary>What was seldom tried is likelier, which leads into the far corners.</summary>
    private Vector2 AnyControl(string deed)
    {
        const int glances = 4;
        var controls = ReachableControls();
        if (controls.Count == 0) return AnyPixel;

        var chosen = _random.GetItems([.. controls], glances).MinBy(control => _tried.GetValueOrDefault($"{control}"))!;
        _tried[$"{chosen}"] = _tried.GetValueOrDefault($"{chosen}") + 1;
        _minder.Note($"{deed} {chosen}");
        return Hand.MiddleOf(chosen);
    }

    private void ClickAControl() => _game.Click(AnyControl("click"));

    /// <summary>Faster than any screen can arrive: in one frame, or in two that follow each other.</summary>
    private void ClickTwoAtOnce()
    {
        var first = AnyControl("click first");
        var second = _random.Next(2) == 0 ? first : AnyControl("and at once");
        Input.Tap(first);
        Step(_random.Next(2));
        Input.Tap(second);
        Step();
    }

    private void ClickAnywhere()
    {
        var pixel = AnyPixel;
        _minder.Note($"click {pixel}, which is {Input.HitAt(pixel)}");
        _game.Click(pixel);
    }

    /// <summary>The other hand may go back meanwhile.</summary>
    private void PressLong()
    {
        _game.Press(AnyControl("hold"));
        Wait(2 * _random.NextSingle());
        if (_random.Next(3) == 0) PressEscape();
        _game.Release();
    }

    private void Drag()
    {
        var start = AnyControl("drag");
        _game.Drag(start, AnyPixel - start);
    }

    private void TurnTheWheel()
    {
        const int mostNotches = 8;
        Input.MovePointer(AnyControl("wheel over"));
        Input.TurnWheel(new Vector2(0, _random.Next(-mostNotches, mostNotches + 1)));
        Step();
    }

    private void PressEscape()
    {
        _minder.Note("Escape");
        _game.PressKeys(Key.Escape);
    }

    /// <summary>A key may stay down until the round ends.</summary>
    private void PressAKey()
    {
        var key = AnyOf(_random.Next(2) == 0 ? _walkingKeys : _keys);
        _minder.Note($"key {key}");
        if (Input.IsHeld(key)) Input.ReleaseKey(key);
        else Input.PressKey(key);
        Step();
    }

    private void Type()
    {
        var word = AnyOf(_words);
        _minder.Note($"type {word}");
        _game.Type(word);
    }

    private void Resize()
    {
        var window = AnyOf(_windows);
        _minder.Note($"resize to {window}");
        Screen.Resize(window.Width, window.Height);
        Step();
    }

    private void LookAway()
    {
        _minder.Note("lose the focus");
        Application.SetFocus(false);
        Wait(_random.NextSingle());
        Application.SetFocus(true);
    }

    /// <summary>Now, or in place of the next request or reply of a kind that has been seen before.</summary>
    private void CutTheConnection()
    {
        var request = AnyOf([.. _game.Requests.Distinct()]);
        var hasReply = Enum.TryParse<eMsgID>($"{request}".Replace("_CS", "_SC", StringComparison.Ordinal), out var reply);
        var message = hasReply && _random.Next(2) == 0 ? reply : request;
        var isNow = _random.Next(2) == 0;
        _minder.Note(isNow ? "cut" : $"cut at the next {message}");

        // What is on its way arrives first, or the machine's speed would decide what is lost.
        _game.AwaitOutside();
        if (isNow) _game.Faults.CutNow();
        else _game.Faults.CutAt(message);
    }

    /// <summary>A battle needs time to come to its cards, chests and end.</summary>
    private void Doze()
    {
        var longestSeconds = IsFighting ? 15 : 2;
        _minder.Note("doze");
        Wait(longestSeconds * _random.NextSingle());
    }
}
