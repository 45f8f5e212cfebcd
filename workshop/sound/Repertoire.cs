namespace LanternDrift.Workshop;

/// <summary>The pieces and sounds that one run of the workshop works on.</summary>
public sealed record Repertoire(List<Score> Scores, List<Sound> Sounds)
{
    /// <summary>Reads those with the given names, or all of them if none is given.</summary>
    public static Repertoire Read(string[] names)
    {
        List<Score> scores = [.. Directory.GetFiles("scores", "*.txt").Order(StringComparer.Ordinal).Select(ScoreReader.Read)];
        List<Sound> sounds = Sound.ReadAll("sounds.txt");
        IEnumerable<string> known = scores.Select(score => score.Name).Concat(sounds.Select(sound => sound.Name));
        if (names.Except(known).FirstOrDefault() is { } unknown)
            throw new ReadingException($"nothing is called '{unknown}'");
        return new(scores.FindAll(score => Wanted(score.Name)), sounds.FindAll(sound => Wanted(sound.Name)));

        bool Wanted(string name) => names.Length == 0 || names.Contains(name);
    }

    public void Render(string folder, TextWriter report)
    {
        string music = Directory.CreateDirectory(Path.Combine(folder, "Music")).FullName;
        string sounds = Directory.CreateDirectory(Path.Combine(folder, "Sounds")).FullName;
        report.WriteLine("name             seconds    LUFS    peak     kB");
        foreach (string line in Scores.AsParallel().AsOrdered().Select(score => Write(score, music)))
            report.WriteLine(line);
        foreach (string line in Sounds.AsParallel().AsOrdered().Select(sound => Write(sound, sounds)))
            report.WriteLine(line);
    }

    private static string Write(Score score, string folder)
    {
        float[][] piece = Performance.Of(score);
        Mastering.Finish(piece, Mastering.Integrated, wanted: -16, ceiling: -1.5);
        if (!Mastering.CanBeHeard(piece))
            throw new ReadingException($"'{score.Name}' can't be heard; look for a player with a setting of 0");
        long bytes = OggFile.Write(Path.Combine(folder, score.Name + ".ogg"), score.Title, piece, quality: 0.45f, loops: true);
        return ReportLine(score.Name, piece, Mastering.Integrated(piece), bytes);
    }

    private static string Write(Sound sound, string folder)
    {
        float[][] samples = sound.Render();
        long bytes = OggFile.Write(Path.Combine(folder, sound.Name + ".ogg"), sound.Name, samples, quality: 0.5f, sound.Loops);
        return ReportLine(sound.Name, samples, Mastering.Loudest(samples), bytes);
    }

    private static string ReportLine(string name, float[][] sound, double loudness, long bytes)
    {
        double seconds = (double)sound[0].Length / Instrument.Rate;
        return $"{name,-16} {seconds,7:0.000} {loudness,7:0.0} {Mastering.Peak(sound),7:0.0} {bytes / 1024.0,6:0.0}";
    }
}
