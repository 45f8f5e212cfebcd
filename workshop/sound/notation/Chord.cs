namespace LanternDrift.Workshop;

/// <summary>A chord symbol such as Bm7 or A/C#.</summary>
public sealed class Chord
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 10, 7], ["m7"] = [0, 3, 10, 7], ["maj7"] = [0, 4, 11, 7],
        ["add9"] = [0, 4, 2, 7], ["madd9"] = [0, 3, 2, 7],
        ["sus4"] = [0, 5, 7], ["sus2"] = [0, 2, 7], ["7sus4"] = [0, 5, 10, 7], ["dim"] = [0, 3, 6], ["m7b5"] = [0, 3, 10, 6],
    };

    private readonly Line _line;

    public string Name { get; }
    public int Bass { get; }
    /// <summary>The chord's notes without octave; a fifth that can be spared stands last.</summary>
    public int[] Notes { get; }

    public Chord(Line line, string name)
    {
        _line = line;
        Name = name;
        string[] halves = name.Split('/');
        int rootLength = halves[0].Length > 1 && halves[0][1] is '#' or 'b' ? 2 : 1;
        if (halves.Length > 2 || halves[0].Length < rootLength || !Pitch.TryReadClass(halves[0][..rootLength], out int root))
            throw line.Wrong($"'{name}' is no chord such as Bm7 or A/C#");
        if (!Kinds.TryGetValue(halves[0][rootLength..], out int[]? steps))
            throw line.Wrong(
                $"chord '{name}': nobody knows the kind '{halves[0][rootLength..]}', only{string.Join(" ", Kinds.Keys)}");
        int bass = root;
        if (halves.Length == 2 && !Pitch.TryReadClass(halves[1], out bass))
            throw line.Wrong($"chord '{name}' stands on '{halves[1]}', which is no note");
        Bass = bass;
        Notes = [.. steps.Select(step => (root + step) % 12)];
    }

    /// <summary>
    /// Spreads the chord over some voices near a middle key so that each voice moves as little as it can
    /// from where it was, the way a player's hand would.
    /// </summary>
    public int[] Voice(int voices, int middle, int[]? before)
    {
        int[] candidates = [.. Enumerable.Range(middle - 10, 21).Where(key => Notes.Contains(key % 12))];
        int[] needed = Notes.Length > voices ? Notes[..voices] : Notes;
        int[]? best = null;
        double least = double.MaxValue;
        foreach (int[] hand in Choose(candidates, voices))
        {
            if (!needed.All(note => hand.Any(key => key % 12 == note)))
                continue;
            double cost = 0.6 * Math.Abs(hand.Average() - middle) + 0.2 * Math.Max(0, hand[^1] - hand[0] - 12);
            for (int i = 0; i < voices; i++)
            {
                if (i > 0 && hand[i] - hand[i - 1] < 2)
                    cost += 4;
                if (before == null)
                    continue;
                cost += Math.Abs(hand[i] - before[i]);
                for (int j = 0; j < i; j++)
                    if (hand[i] != before[i] && (hand[i] - hand[j]) % 12 is 0 or 7
                        && (hand[i] - hand[j]) == before[i] - before[j])
                        cost += 3; // parallel fifths and octaves make the voices melt into one
            }
            if (cost < least)
            {
                least = cost;
                best = hand;
            }
        }
        return best ?? throw _line.Wrong($"chord '{Name}' doesn't fit into {voices} voices around {Pitch.Name(middle)}");
    }

    private static IEnumerable<int[]> Choose(int[] from, int count)
    {
        if (count == 0)
            return [[]];
        return Enumerable.Range(0, from.Length)
            .SelectMany(i => Choose(from[(i + 1)..], count - 1).Select(rest => (int[])[from[i], .. rest]));
    }
}
