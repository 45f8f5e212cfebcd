namespace LanternDrift.Workshop;

/// <summary>Turns the rows of one player into notes.</summary>
public sealed class NoteReader
{
    // What a note's loudness is multiplied with.
    private const double Loud = 1.25;
    private const double Soft = 0.62;
    private const double Grace = 0.7;

    private readonly Player _player;
    private readonly int _stepsInBar;
    private readonly List<WrittenNote> _notes = [];
    private readonly List<(double At, Chord Chord)> _chords;

    /// <summary>The keys under the player's fingers in each of the chords.</summary>
    private readonly List<int[]> _hands = [];

    /// <summary>How many of the last notes a '-' makes longer.</summary>
    private int _sounding;

    /// <param name="stepsInBar">The upper number of the metre.</param>
    public NoteReader(Player player, int stepsInBar, List<(double At, Chord Chord)> chords)
    {
        _player = player;
        _stepsInBar = stepsInBar;
        _chords = chords;
        foreach (var (_, chord) in chords)
            _hands.Add(chord.Voice(player.Voices, player.Middle, before: _hands.LastOrDefault()));
    }

    public IReadOnlyList<WrittenNote> Notes => _notes;

    /// <param name="start">The bar at which the row's section begins.</param>
    public void Read(Row row, int start)
    {
        _sounding = 0;
        for (var bar = 0; bar < row.Bars.Count; bar++)
        {
            var place = new Place(row, bar);
            var steps = row.Bars[bar].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (_stepsInBar % steps.Length != 0 && steps.Length % _stepsInBar != 0)
                throw place.Wrong($"{steps.Length} steps don't fit a bar of {_stepsInBar}");

            var length = 1.0 / steps.Length;
            foreach (var (nth, step) in steps.Index())
                ReadStep(place, step, start + bar + nth * length, length);
        }
    }

    private void ReadStep(Place place, string step, double at, double length)
    {
        switch (step)
        {
            case "-":
                Hold(length);
                break;
            case ".":
                _sounding = 0;
                break;
            default:
                _sounding = 0;
                Strike(place, step, at, length);
                break;
        }
    }

    private void Hold(double length)
    {
        for (var i = _notes.Count - _sounding; i < _notes.Count; i++)
            _notes[i] = _notes[i] with { Length = _notes[i].Length + length };
    }

    private void Strike(Place place, string step, double at, double length)
    {
        var accent = step[^1] switch
        {
            '!' => Loud,
            '?' => Soft,
            _ => 1,
        };
        step = step.TrimEnd('!', '?');

        if (step.StartsWith('(') && step.IndexOf(')') is > 0 and var close)
        {
            var grace = KeyOf(place, step[1..close]);
            _notes.Add(new WrittenNote(_player, at, length / 2, grace, accent * Grace, Nth: 0, IsGrace: true));
            step = step[(close + 1)..];
        }

        foreach (var key in KeysOf(place, step, at))
        {
            _notes.Add(new WrittenNote(_player, at, length, key, accent, _sounding));
            _sounding++;
        }
    }

    private IEnumerable<int> KeysOf(Place place, string step, double at)
    {
        if (step == "x") return [_player.Stroke];

        var namesVoices = step == "*" || step.All(char.IsAsciiDigit);
        if (!namesVoices) return step.Split('+').Select(note => KeyOf(place, note));

        var chord = _chords.FindLastIndex(chord => chord.At <= at + Score.SameTime);
        if (chord < 0) throw place.Row.Line.Wrong($"'{step}' needs chords, but the section has none");

        return step switch
        {
            "*" => _hands[chord],
            "0" => [Pitch.From(_player.Middle - Pitch.Octave / 2, _chords[chord].Chord.Bass)],
            _ => step.Select(digit => VoiceOf(place, _hands[chord], digit)),
        };
    }

    private int VoiceOf(Place place, int[] hand, char digit)
    {
        var voice = digit - '1';
        if (voice < 0 || voice >= hand.Length)
            throw place.Row.Line.Wrong($"'{_player.Name}' has voices 1 to {hand.Length}, not {digit}");

        return hand[voice];
    }

    private static int KeyOf(Place place, string note) =>
        Pitch.TryRead(note, out var key) ? key : throw place.Wrong($"'{note}' is no note such as F#4");

    /// <summary>Where a complaint belongs.</summary>
    private sealed record Place(Row Row, int Bar)
    {
        public ReadingException Wrong(string reason) => Row.Line.Wrong($"'{Row.Who}', bar {Bar + 1}: {reason}");
    }
}
