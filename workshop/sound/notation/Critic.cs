namespace LanternDrift.Workshop;

/// <summary>Prints a score as a musician reads it, tune over bass, and marks what breaks old rules.</summary>
public static class Critic
{
    public static void Read(Score score, TextWriter output)
    {
        output.WriteLine($"{score.Title}: {score.Bars} bars, {score.Seconds:0.0} s");
        List<Written> leads = [.. score.Notes.Where(note => note.Player.Lead && !note.Grace)];
        Written? tuneBefore = null;
        Written? bassBefore = null;
        Written? tuneLast = null;
        for (int bar = 0; bar < score.Bars; bar++)
        {
            if (score.Sections.FirstOrDefault(section => section.Start == bar) is { } start)
                output.WriteLine($"-- {start.Name}");
            List<string> remarks = [];
            List<Written> tune =
                [.. leads.Where(note => Within(note, bar) && !leads.Any(other => Covers(other, note))).OrderBy(note => note.At)];
            List<Written> bass = [.. Bass(score).Where(note => Within(note, bar)).OrderBy(note => note.At)];
            string chords = string.Join(' ', score.Chords.Where(chord => chord.At >= bar && chord.At < bar + 1)
                .Select(chord => chord.Chord.Name));

            foreach (Written note in tune.DistinctBy(note => note.At))
            {
                if (tuneLast != null && Math.Abs(note.Key - tuneLast.Key) > 9)
                    remarks.Add($"leap {Pitch.Name(tuneLast.Key)}-{Pitch.Name(note.Key)}");
                tuneLast = note;
                Chord? chord = score.Chords.LastOrDefault(chord => chord.At <= note.At + 1e-6).Chord;
                if (chord != null && note.Length > 1.9 / score.Steps && !chord.Notes.Contains(note.Key % 12)
                    && chord.Bass != note.Key % 12)
                    remarks.Add($"{Pitch.Name(note.Key)} is foreign to {chord.Name}");
                // The bass note that sounds under it.
                Written? under = Bass(score)
                    .LastOrDefault(low => low.At <= note.At + 1e-6 && low.At + low.Length > note.At + 1e-6);
                if (under == null)
                    continue;
                if (tuneBefore != null && bassBefore != null && note.Key != tuneBefore.Key && under.Key != bassBefore.Key
                    && (note.Key - under.Key) % 12 is 0 or 7
                    && (note.Key - under.Key) % 12 == (tuneBefore.Key - bassBefore.Key) % 12
                    && Math.Sign(note.Key - tuneBefore.Key) == Math.Sign(under.Key - bassBefore.Key))
                    remarks.Add($"parallel {((note.Key - under.Key) % 12 == 0 ? "octaves" : "fifths")} "
                        + $"{Pitch.Name(tuneBefore.Key)}/{Pitch.Name(bassBefore.Key)}-"
                        + $"{Pitch.Name(note.Key)}/{Pitch.Name(under.Key)}");
                tuneBefore = note;
                bassBefore = under;
            }
            remarks.AddRange(Rubs(score, bar));
            string voices = $"{Row(tune, score),-44} {Row(bass, score),-30}";
            output.WriteLine($"{bar + 1,3}  {chords,-12} {voices} {string.Join("; ", remarks)}".TrimEnd());
        }
        foreach (Player player in score.Players)
            if (score.Notes.Where(note => note.Player == player).Select(note => note.Key).ToArray() is { Length: > 0 } keys)
                output.WriteLine($"{player.Name}: {keys.Length} notes, {Pitch.Name(keys.Min())} to {Pitch.Name(keys.Max())}");
    }

    /// <summary>Notes a semitone apart that stand together for more than a passing moment.</summary>
    private static IEnumerable<string> Rubs(Score score, int bar)
    {
        List<Written> near =
        [
            .. score.Notes.Where(note => note.At < bar + 1 && note.At + note.Length > bar)
                .Where(note => note.Player.Instrument is not (Drum or Breath)),
        ];
        return (from low in near
                from high in near
                where high.Key > low.Key && (high.Key - low.Key) % 12 is 1 or 11 && Math.Max(low.At, high.At) >= bar
                where Math.Min(low.At + low.Length, high.At + high.Length) - Math.Max(low.At, high.At) > 1.1 / score.Steps
                select $"{low.Player.Name} {Pitch.Name(low.Key)} rubs {high.Player.Name} {Pitch.Name(high.Key)}").Distinct();
    }

    /// <summary>Where two players lead, the ear follows the higher one.</summary>
    private static bool Covers(Written other, Written note) =>
        other.Key > note.Key && other.At <= note.At + 1e-6 && other.At + other.Length > note.At + 1e-6;

    private static IEnumerable<Written> Bass(Score score) => score.Notes.Where(note => note.Player.Name == "bass");

    private static bool Within(Written note, int bar) => note.At > bar - 1e-6 && note.At < bar + 1 - 1e-6;

    private static string Row(List<Written> notes, Score score) =>
        string.Join(' ', notes.DistinctBy(note => note.At)
            .Select(note => $"{Pitch.Name(note.Key)}:{note.Length * score.Steps:0.#}"));
}
