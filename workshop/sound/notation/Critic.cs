namespace LanternDrift.Workshop;

/// <summary>Prints a score as a musician reads it, tune over bass, and marks what breaks old rules.</summary>
public sealed class Critic
{
    /// <summary>In semitones. A larger step in the tune is hard to sing.</summary>
    private const int LargestLeap = 9;

    /// <summary>In steps of the metre. A shorter note may be foreign to its chord.</summary>
    private const double PassingNote = 1.9;

    /// <summary>In steps of the metre. Two notes may rub for less.</summary>
    private const double PassingRub = 1.1;

    private readonly Score _score;
    private readonly WrittenNote[] _tune;
    private readonly WrittenNote[] _bass;

    private WrittenNote? _lastOfTune;

    /// <summary>The last notes of tune and bass that stood together.</summary>
    private (WrittenNote Tune, WrittenNote Bass)? _lastPair;

    private Critic(Score score)
    {
        _score = score;
        WrittenNote[] leads = [.. score.Notes.Where(note => note.Player.Leads && !note.IsGrace)];
        _tune = [.. leads.Where(note => !leads.Any(other => Covers(other, note))).OrderBy(note => note.At)];
        _bass = [.. score.Notes.Where(note => note.Player.Name == "bass")];
    }

    public static void Read(Score score, TextWriter output)
    {
        var critic = new Critic(score);
        output.WriteLine($"{score.Title}: {score.Bars} bars, {score.Seconds:0.0} s");
        for (var bar = 0; bar < score.Bars; bar++)
        {
            if (score.Sections.FirstOrDefault(section => section.Start == bar) is { } begun)
                output.WriteLine($"-- {begun.Name}");

            output.WriteLine(critic.Describe(bar));
        }

        foreach (var player in score.Players)
        {
            int[] keys = [.. score.Notes.Where(note => note.Player == player).Select(note => note.Key)];
            if (keys.Length == 0) continue;

            output.WriteLine($"{player.Name}: {keys.Length} notes, {Pitch.Name(keys.Min())} to {Pitch.Name(keys.Max())}");
        }
    }

    private string Describe(int bar)
    {
        WrittenNote[] tune = [.. _tune.Where(note => IsWithin(note, bar)).DistinctBy(note => note.At)];
        WrittenNote[] bass = [.. _bass.Where(note => IsWithin(note, bar)).OrderBy(note => note.At).DistinctBy(note => note.At)];
        var chords = _score.Chords.Where(chord => chord.At >= bar && chord.At < bar + 1).Select(chord => chord.Chord.Name);
        var remarks = tune.SelectMany(Judge).Concat(Rubs(bar));
        var notes = $"{Row(tune),-44} {Row(bass),-30}";
        return $"{bar + 1,3}  {string.Join(' ', chords),-12} {notes} {string.Join("; ", remarks)}".TrimEnd();
    }

    private string Row(WrittenNote[] notes) =>
        string.Join(' ', notes.Select(note => $"{Pitch.Name(note.Key)}:{note.Length * _score.Steps:0.#}"));

    /// <summary>Remarks on a note of the tune. They compare it with the last one, so ask in the tune's order.</summary>
    private List<string> Judge(WrittenNote note)
    {
        List<string> remarks = [];
        if (_lastOfTune is { } last && Math.Abs(note.Key - last.Key) > LargestLeap)
            remarks.Add($"leap {Pitch.Name(last.Key)}-{Pitch.Name(note.Key)}");

        _lastOfTune = note;
        if (ForeignChord(note) is { } chord) remarks.Add($"{Pitch.Name(note.Key)} is foreign to {chord.Name}");
        if (_bass.LastOrDefault(low => low.SoundsAt(note.At)) is not { } bass) return remarks;

        if (_lastPair is { } before && Parallels(before, (note, bass)) is { } parallels) remarks.Add(parallels);
        _lastPair = (note, bass);
        return remarks;
    }

    /// <summary>The chord that a longer note doesn't belong to.</summary>
    private Chord? ForeignChord(WrittenNote note)
    {
        if (note.Length <= PassingNote / _score.Steps) return null;

        var chord = _score.Chords.LastOrDefault(chord => chord.At <= note.At + Score.SameTime).Chord;
        var name = note.Key % Pitch.Octave;
        return chord is null || chord.Notes.Contains(name) || chord.Bass == name ? null : chord;
    }

    /// <summary>Tune and bass that go the same way in fifths or octaves melt into one voice.</summary>
    private static string? Parallels((WrittenNote Tune, WrittenNote Bass) from, (WrittenNote Tune, WrittenNote Bass) to)
    {
        var distance = (to.Tune.Key - to.Bass.Key) % Pitch.Octave;
        var distanceBefore = (from.Tune.Key - from.Bass.Key) % Pitch.Octave;
        if (distance is not (0 or Pitch.Fifth) || distance != distanceBefore) return null;

        var tuneMoves = Math.Sign(to.Tune.Key - from.Tune.Key);
        var bassMoves = Math.Sign(to.Bass.Key - from.Bass.Key);
        if (tuneMoves == 0 || tuneMoves != bassMoves) return null;

        var kind = distance == 0 ? "octaves" : "fifths";
        return $"parallel {kind} {Pitch.Name(from.Tune.Key)}/{Pitch.Name(from.Bass.Key)}"
            + $"-{Pitch.Name(to.Tune.Key)}/{Pitch.Name(to.Bass.Key)}";
    }

    /// <summary>Notes a semitone apart that stand together for more than a passing moment.</summary>
    private IEnumerable<string> Rubs(int bar)
    {
        WrittenNote[] near =
        [
            .. _score.Notes.Where(note => note.At < bar + 1 && note.End > bar)
                .Where(note => note.Player.Instrument is not (Drum or Breath)),
        ];
        var rubs =
            from low in near
            from high in near
            where high.Key > low.Key && (high.Key - low.Key) % Pitch.Octave is 1 or Pitch.Octave - 1
            let start = Math.Max(low.At, high.At)
            where start >= bar && Math.Min(low.End, high.End) - start > PassingRub / _score.Steps
            select $"{low.Player.Name} {Pitch.Name(low.Key)} rubs {high.Player.Name} {Pitch.Name(high.Key)}";
        return rubs.Distinct();
    }

    /// <summary>Where two players lead, the ear follows the higher one.</summary>
    private static bool Covers(WrittenNote other, WrittenNote note) => other.Key > note.Key && other.SoundsAt(note.At);

    private static bool IsWithin(WrittenNote note, int bar) =>
        note.At > bar - Score.SameTime && note.At < bar + 1 - Score.SameTime;
}
