namespace LanternDrift.Workshop;

/// <summary>Reads a score. The notation is explained at the head of scores/lobby.txt.</summary>
public sealed class ScoreReader
{
    private sealed record Row(Line Line, string Who, List<string> Bars);
    private sealed record Part(Line Line, string Name, int Bars, double Louder, List<Row> Rows);

    private readonly string _file;
    private readonly Dictionary<string, Player> _players = [];
    private readonly List<Part> _parts = [];
    private string _title = "";
    private int _upper = 4;
    private int _beats = 4;
    private int _phrase = 4;
    private double _tempo = 100;
    private double _slowing;
    private double _room = 1.4;
    private double _air;

    private ScoreReader(string file) => _file = file;

    public static Score Read(string file)
    {
        var reader = new ScoreReader(file);
        foreach (Line line in Line.Of(file))
            reader.Take(line);
        return reader.Build();
    }

    private void Take(Line line)
    {
        string[] words = line.Words;
        switch (words[0])
        {
            case "title":
                _title = line.Text["title".Length..].Trim();
                break;
            case "meter":
                (_upper, _beats) = Argument(line, 1) switch
                {
                    "6/8" => (6, 2), "12/8" => (12, 4), "4/4" => (4, 4), "3/4" => (3, 3), "2/4" => (2, 2),
                    string other => throw line.Wrong($"meter {other} is none of 2/4 3/4 4/4 6/8 12/8"),
                };
                break;
            case "tempo":
                _tempo = line.Value(Argument(line, 1), least: 1);
                break;
            case "phrase":
                _phrase = (int)line.Value(Argument(line, 1), least: 1);
                _slowing = line.Value(Argument(line, 2)) / 100;
                break;
            case "room":
                _room = line.Value(Argument(line, 1));
                break;
            case "air":
                _air = line.Value(Argument(line, 1));
                break;
            case "player":
                var player = new Player(line, words);
                if (!_players.TryAdd(player.Name, player))
                    throw line.Wrong($"there are two players called '{player.Name}'");
                break;
            case "section":
                Open(line, words);
                break;
            default:
                AddRow(line, words[0]);
                break;
        }
    }

    private static string Argument(Line line, int nth) =>
        line.Words.Length > nth ? line.Words[nth] : throw line.Wrong($"'{line.Words[0]}' needs {nth} or more values");

    private void Open(Line line, string[] words)
    {
        string name = Argument(line, 1);
        int bars = (int)line.Value(Argument(line, 2), least: 1);
        double louder = 0;
        List<Row> rows = [];
        for (int i = 3; i < words.Length; i += 2)
        {
            string value = Argument(line, i + 1);
            if (words[i] == "louder")
                louder = line.Value(value);
            else if (words[i] == "like")
                rows = [.. (_parts.Find(part => part.Name == value)
                    ?? throw line.Wrong($"there is no section '{value}' above")).Rows];
            else
                throw line.Wrong($"a section has 'louder' and 'like', not '{words[i]}'");
        }
        _parts.Add(new Part(line, name, bars, louder, rows));
    }

    private void AddRow(Line line, string who)
    {
        if (_parts.Count == 0)
            throw line.Wrong($"'{who}' is no word that a score's head knows");
        if (who != "chords" && !_players.ContainsKey(who))
            throw line.Wrong($"nobody called '{who}' plays here");
        string text = line.Text[who.Length..].Trim();
        Part part = _parts[^1];
        if (text == "rests")
        {
            part.Rows.RemoveAll(row => row.Who == who);
            return;
        }
        if (!text.StartsWith('|'))
            throw line.Wrong("bars start with '|'");
        string[] cells = text.Trim('|').Split('|', StringSplitOptions.TrimEntries);
        // A second row of the same player goes on where the first ended; one taken over from another section gives way.
        Row? row = part.Rows.Find(row => row.Who == who && row.Line.Number > part.Line.Number);
        if (row == null)
        {
            part.Rows.RemoveAll(old => old.Who == who);
            part.Rows.Add(row = new Row(line, who, []));
        }
        foreach (string cell in cells)
        {
            if (cell is "..." or "%" && row.Bars.Count == 0)
                throw line.Wrong($"'{cell}' repeats what stands before it, but this is the first bar");
            if (cell == "...")
                for (int i = 0, given = row.Bars.Count; row.Bars.Count < part.Bars; i++)
                    row.Bars.Add(row.Bars[i % given]);
            else if (cell == "%")
                row.Bars.Add(row.Bars[^1]);
            else if (cell.Length == 0)
                throw line.Wrong("a bar is empty; a silent one is written '.'");
            else
                row.Bars.Add(cell);
        }
    }

    private Score Build()
    {
        if (_parts.Count == 0)
            throw new ReadingException($"{_file}: has no section");
        List<(double At, Chord Chord)> chords = [];
        List<Section> sections = [];
        int start = 0;
        foreach (Part part in _parts)
        {
            foreach (Row row in part.Rows)
            {
                if (row.Bars.Count != part.Bars)
                    throw row.Line.Wrong($"'{row.Who}' has {row.Bars.Count} bars in section '{part.Name}' of {part.Bars}");
                for (int bar = 0; row.Who == "chords" && bar < part.Bars; bar++)
                {
                    string[] names = row.Bars[bar].Split(' ', StringSplitOptions.RemoveEmptyEntries);
                    for (int i = 0; i < names.Length; i++)
                        chords.Add((start + bar + (double)i / names.Length, new Chord(row.Line, names[i])));
                }
            }
            sections.Add(new Section(part.Name, start, part.Bars, part.Louder));
            start += part.Bars;
        }

        List<Written> notes = [];
        foreach (Player player in _players.Values)
        {
            int[]?[] hands = Hands(player, chords);
            for (int i = 0; i < _parts.Count; i++)
                if (_parts[i].Rows.Find(row => row.Who == player.Name) is { } row)
                    Unfold(player, row, sections[i].Start, chords, hands, notes);
        }

        return new Score
        {
            Name = Path.GetFileNameWithoutExtension(_file), Title = _title, BarSeconds = _beats * 60 / _tempo, Steps = _upper,
            Phrase = _phrase, Slowing = _slowing, RoomSeconds = _room, Air = _air,
            Players = [.. _players.Values], Sections = sections, Chords = chords, Notes = notes,
        };
    }

    private static int[]?[] Hands(Player player, List<(double At, Chord Chord)> chords)
    {
        int[]? hand = null;
        return [.. chords.Select(chord => hand = chord.Chord.Voice(player.Voices, player.Middle, hand))];
    }

    private void Unfold(
        Player player, Row row, int start, List<(double At, Chord Chord)> chords, int[]?[] hands, List<Written> notes)
    {
        int sounding = 0; // how many of the last notes a '-' makes longer
        for (int bar = 0; bar < row.Bars.Count; bar++)
        {
            string[] steps = row.Bars[bar].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (_upper % steps.Length != 0 && steps.Length % _upper != 0)
                throw row.Line.Wrong($"'{row.Who}', bar {bar + 1}: {steps.Length} steps don't fit a bar of {_upper}");
            for (int i = 0; i < steps.Length; i++)
            {
                double length = 1.0 / steps.Length;
                double at = start + bar + i * length;
                string step = steps[i];
                if (step == "-")
                {
                    for (int n = notes.Count - sounding; n < notes.Count; n++)
                        notes[n] = notes[n] with { Length = notes[n].Length + length };
                    continue;
                }
                sounding = 0;
                if (step == ".")
                    continue;
                double accent = step[^1] switch { '!' => 1.25, '?' => 0.62, _ => 1 };
                step = step.TrimEnd('!', '?');
                if (step.StartsWith('(') && step.IndexOf(')') is > 0 and int close)
                {
                    notes.Add(new Written(player, at, length / 2, Key(step[1..close]), accent * 0.7, 0, Grace: true));
                    step = step[(close + 1)..];
                }
                foreach (int key in Keys(step, at))
                    notes.Add(new Written(player, at, length, key, accent, sounding++));
            }

            IEnumerable<int> Keys(string step, double at)
            {
                if (step == "x")
                    return [player.Stroke];
                if (step != "*" && !step.All(char.IsAsciiDigit))
                    return step.Split('+').Select(Key);
                int chord = chords.FindLastIndex(chord => chord.At <= at + 1e-6);
                int[] hand = chord >= 0 ? hands[chord]!
                    : throw row.Line.Wrong($"'{step}' needs chords, but the section has none");
                if (step == "*")
                    return hand;
                if (step == "0") // the chord's bass, in the octave around the player's middle
                    return [player.Middle - 6 + (chords[chord].Chord.Bass - player.Middle + 126) % 12];
                return step.Select(digit => digit - '1' is var voice and >= 0 && voice < hand.Length
                    ? hand[voice]
                    : throw row.Line.Wrong($"'{player.Name}' has voices 1 to {hand.Length}, not {digit}"));
            }

            int Key(string text) => Pitch.TryRead(text, out int key)
                ? key
                : throw row.Line.Wrong($"'{row.Who}', bar {bar + 1}: '{text}' is no note such as F#4");
        }
    }
}
