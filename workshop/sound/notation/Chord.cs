namespace LanternDrift.Workshop;

/// <summary>A chord symbol such as Bm7 or A/C#.</summary>
public sealed class Chord
{
    // What a hand avoids, against moving one finger by a semitone, which costs 1.
    private const double OffMiddle = 0.6; // for each semitone that the whole hand lies from its middle
    private const double Stretched = 0.2; // for each semitone that it reaches beyond an octave
    private const double Rubbing = 4; // for each two voices a semitone apart
    private const double Parallel = 3; // for each two that move in fifths or octaves: they melt into one voice

    /// <summary>In semitones: how far from its middle a hand looks for notes.</summary>
    private const int Reach = 10;

    /// <summary>The notes of each kind, in semitones above its root. A fifth that can be spared stands last.</summary>
    private static readonly Dictionary<string, int[]> _kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["5"] = [0, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 10, 7],
        ["m7"] = [0, 3, 10, 7],
        ["maj7"] = [0, 4, 11, 7],
        ["add9"] = [0, 4, 2, 7],
        ["madd9"] = [0, 3, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["sus2"] = [0, 2, 7],
        ["7sus4"] = [0, 5, 10, 7],
        ["dim"] = [0, 3, 6],
        ["m7b5"] = [0, 3, 10, 6],
    };

    private readonly Line _line;

    public Chord(Line line, string name)
    {
        _line = line;
        Name = name;
        var (symbol, bass) = name.Split('/') switch
        {
            [var alone] => (alone, null),
            [var above, var below] => (above, below),
            _ => throw NoChord(),
        };

        var rootLength = symbol is [_, '#' or 'b', ..] ? 2 : 1;
        if (symbol.Length < rootLength || !Pitch.TryReadName(symbol[..rootLength], out var root)) throw NoChord();

        var kind = symbol[rootLength..];
        if (!_kinds.TryGetValue(kind, out var steps))
            throw line.Wrong($"chord '{name}': nobody knows the kind '{kind}', only{string.Join(" ", _kinds.Keys)}");

        Notes = [.. steps.Select(step => (root + step) % Pitch.Octave)];
        Bass = root;
        if (bass is null) return;
        if (!Pitch.TryReadName(bass, out var note)) throw line.Wrong($"chord '{name}' stands on '{bass}', which is no note");

        Bass = note;
    }

    public string Name { get; }

    /// <summary>Its lowest note, without octave.</summary>
    public int Bass { get; }

    /// <summary>The chord's notes without octave; a fifth that can be spared stands last.</summary>
    public int[] Notes { get; }

    /// <summary>
    /// Spreads the chord over some voices near a middle key so that each voice moves as little as it can
    /// from where it was, the way a player's hand would.
    /// </summary>
    public int[] Voice(int voices, int middle, int[]? before)
    {
        int[] keys = [.. Enumerable.Range(middle - Reach, 2 * Reach + 1).Where(key => Notes.Contains(key % Pitch.Octave))];
        var needed = Notes.Take(voices);
        return Choose(keys, voices)
            .Where(hand => needed.All(note => hand.Any(key => key % Pitch.Octave == note)))
            .MinBy(hand => Cost(hand, middle, before))
            ?? throw _line.Wrong($"chord '{Name}' doesn't fit into {voices} voices around {Pitch.Name(middle)}");
    }

    private static double Cost(int[] hand, int middle, int[]? before)
    {
        var beyondOctave = Math.Max(0, hand[^1] - hand[0] - Pitch.Octave);
        var cost = OffMiddle * Math.Abs(hand.Average() - middle) + Stretched * beyondOctave;
        cost += Rubbing * hand.Zip(hand[1..]).Count(pair => pair.Second - pair.First < 2);
        if (before is null) return cost;

        for (var i = 0; i < hand.Length; i++)
        {
            cost += Math.Abs(hand[i] - before[i]);
            cost += Parallel * Enumerable.Range(0, i).Count(lower => MoveInParallel(hand, before, lower, i));
        }

        return cost;
    }

    private static bool MoveInParallel(int[] hand, int[] before, int lower, int upper)
    {
        var distance = hand[upper] - hand[lower];
        return hand[upper] != before[upper]
            && distance == before[upper] - before[lower]
            && distance % Pitch.Octave is 0 or Pitch.Fifth;
    }

    /// <summary>All ways to take so many of the keys, each from low to high.</summary>
    private static IEnumerable<int[]> Choose(int[] keys, int count)
    {
        if (count == 0) return [[]];

        return keys.SelectMany((key, i) => Choose(keys[(i + 1)..], count - 1).Select(rest => (int[])[key, .. rest]));
    }

    private ReadingException NoChord() => _line.Wrong($"'{Name}' is no chord such as Bm7 or A/C#");
}
