namespace LanternDrift.Workshop;

/// <summary>Reads a score. The notation is explained at the head of scores/lobby.txt.</summary>
public sealed class ScoreReader
{
    /// <summary>The row that names the chords. All others are players.</summary>
    private const string ChordsRow = "chords";

    private readonly string _file;
    private readonly Dictionary<string, Player> _players = [];
    private readonly List<WrittenSection> _sections = [];

    // The head, as it is where a score says nothing else.
    private string _title = "";
    private int _steps = 4;
    private int _beats = 4;
    private double _beatsAMinute = 100;
    private int _phrase = 4;
    private double _slowing;
    private double _roomSeconds = 1.4;
    private double _air;

    private ScoreReader(string file) => _file = file;

    public static Score Read(string file)
    {
        var reader = new ScoreReader(file);
        foreach (var line in Line.Of(file))
            reader.Take(line);

        return reader.Build();
    }

    private void Take(Line line)
    {
        var word = line.Words[0];
        switch (word)
        {
            case "title":
                _title = line.Text[word.Length..].Trim();
                break;
            case "meter":
                (_steps, _beats) = ReadMeter(line);
                break;
            case "tempo":
                _beatsAMinute = line.Value(Argument(line, 1), least: 1);
                break;
            case "phrase":
                _phrase = (int)line.Value(Argument(line, 1), least: 1);
                _slowing = line.Value(Argument(line, 2)) / 100;
                break;
            case "room":
                _roomSeconds = line.Value(Argument(line, 1));
                break;
            case "air":
                _air = line.Value(Argument(line, 1));
                break;
            case "player":
                AddPlayer(line);
                break;
            case "section":
                BeginSection(line);
                break;
            default:
                AddRow(line, word);
                break;
        }
    }

    private static string Argument(Line line, int nth) =>
        line.Words.Length > nth ? line.Words[nth] : throw line.Wrong($"'{line.Words[0]}' needs {nth} or more values");

    private static (int Steps, int Beats) ReadMeter(Line line) => Argument(line, 1) switch
    {
        "2/4" => (2, 2),
        "3/4" => (3, 3),
        "4/4" => (4, 4),
        "6/8" => (6, 2),
        "12/8" => (12, 4),
        var other => throw line.Wrong($"meter {other} is none of 2/4 3/4 4/4 6/8 12/8"),
    };

    private void AddPlayer(Line line)
    {
        var player = new Player(line);
        if (!_players.TryAdd(player.Name, player)) throw line.Wrong($"there are two players called '{player.Name}'");
    }

    private void BeginSection(Line line)
    {
        var name = Argument(line, 1);
        var bars = (int)line.Value(Argument(line, 2), least: 1);
        double louder = 0;
        IReadOnlyList<Row> like = [];
        for (var i = 3; i < line.Words.Length; i += 2)
        {
            var value = Argument(line, i + 1);
            switch (line.Words[i])
            {
                case "louder":
                    louder = line.Value(value);
                    break;
                case "like":
                    var other = _sections.Find(section => section.Name == value);
                    like = other?.Rows ?? throw line.Wrong($"there is no section '{value}' above");
                    break;
                default:
                    throw line.Wrong($"a section has 'louder' and 'like', not '{line.Words[i]}'");
            }
        }

        _sections.Add(new WrittenSection(line, name, bars, louder, like));
    }

    private void AddRow(Line line, string who)
    {
        if (_sections.Count == 0) throw line.Wrong($"'{who}' is no word that a score's head knows");
        if (who != ChordsRow && !_players.ContainsKey(who)) throw line.Wrong($"nobody called '{who}' plays here");

        var text = line.Text[who.Length..].Trim();
        if (text == "rests")
        {
            _sections[^1].Silence(who);
            return;
        }

        if (!text.StartsWith('|')) throw line.Wrong("bars start with '|'");

        _sections[^1].Write(line, who, text.Trim('|').Split('|', StringSplitOptions.TrimEntries));
    }

    private Score Build()
    {
        if (_sections.Count == 0) throw new ReadingException($"{_file}: has no section");

        RequireWholeRows();
        var sections = PlaceSections();
        var chords = ReadChords(sections);
        return new Score
        {
            Name = Path.GetFileNameWithoutExtension(_file),
            Title = _title,
            BarSeconds = _beats * 60 / _beatsAMinute,
            Steps = _steps,
            Phrase = _phrase,
            Slowing = _slowing,
            RoomSeconds = _roomSeconds,
            Air = _air,
            Players = [.. _players.Values],
            Sections = sections,
            Chords = chords,
            Notes = [.. _players.Values.SelectMany(player => ReadNotes(player, sections, chords))],
        };
    }

    private void RequireWholeRows()
    {
        foreach (var section in _sections)
        {
            if (section.Rows.FirstOrDefault(row => row.Bars.Count != section.Bars) is not { } row) continue;

            throw row.Line.Wrong($"'{row.Who}' has {row.Bars.Count} bars in section '{section.Name}' of {section.Bars}");
        }
    }

    private List<Section> PlaceSections()
    {
        List<Section> placed = [];
        var start = 0;
        foreach (var section in _sections)
        {
            placed.Add(new Section(section.Name, start, section.Bars, section.Louder));
            start += section.Bars;
        }

        return placed;
    }

    /// <summary>The chords of a bar share its time equally.</summary>
    private List<(double At, Chord Chord)> ReadChords(List<Section> sections)
    {
        List<(double At, Chord Chord)> chords = [];
        foreach (var (written, section) in _sections.Zip(sections))
        {
            if (written.RowOf(ChordsRow) is not { } row) continue;

            foreach (var (bar, text) in row.Bars.Index())
            {
                var names = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                foreach (var (nth, name) in names.Index())
                    chords.Add((section.Start + bar + (double)nth / names.Length, new Chord(row.Line, name)));
            }
        }

        return chords;
    }

    private IReadOnlyList<WrittenNote> ReadNotes(
        Player player, List<Section> sections, List<(double At, Chord Chord)> chords)
    {
        var notes = new NoteReader(player, _steps, chords);
        foreach (var (written, section) in _sections.Zip(sections))
        {
            if (written.RowOf(player.Name) is { } row) notes.Read(row, section.Start);
        }

        return notes.Notes;
    }
}
