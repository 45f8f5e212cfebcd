namespace LanternDrift.Workshop;

/// <summary>The pieces and sounds that one run of the workshop works on.</summary>
public sealed record Repertoire(List<Score> Scores, List<Sound> Sounds)
{
    // In LUFS, and in decibels below the loudest that a file can hold.
    private const double MusicLoudness = -16;
    private const double MusicCeiling = -1.5;

    // From 0 to 1. More sounds truer and makes larger files; 0.4 is about 128 kbit/s in stereo.
    private const float MusicQuality = 0.45f;
    private const float SoundQuality = 0.5f;

    /// <summary>Reads those with the given names, or all of them if none is given.</summary>
    public static Repertoire Read(string[] names)
    {
        var files = Directory.GetFiles("scores", "*.txt").Order(StringComparer.Ordinal);
        List<Score> scores = [.. files.Select(ScoreReader.Read)];
        var sounds = SoundReader.Read("sounds.txt");
        var known = scores.Select(score => score.Name).Concat(sounds.Select(sound => sound.Name));
        if (names.Except(known).FirstOrDefault() is { } unknown)
            throw new ReadingException($"nothing is called '{unknown}'");

        return new(scores.FindAll(score => IsWanted(score.Name)), sounds.FindAll(sound => IsWanted(sound.Name)));

        bool IsWanted(string name) => names.Length == 0 || names.Contains(name);
    }

    /// <summary>Writes them into a folder, and a line about each into the report.</summary>
    public void Render(string folder, TextWriter report)
    {
        var music = Directory.CreateDirectory(Path.Combine(folder, "Music")).FullName;
        var sounds = Directory.CreateDirectory(Path.Combine(folder, "Sounds")).FullName;
        report.WriteLine("name             seconds    LUFS    peak     kB");
        foreach (var line in Scores.AsParallel().AsOrdered().Select(score => Write(score, music)))
            report.WriteLine(line);

        foreach (var line in Sounds.AsParallel().AsOrdered().Select(sound => Write(sound, sounds)))
            report.WriteLine(line);
    }

    private static string Write(Score score, string folder)
    {
        var piece = Performance.Of(score);
        Mastering.Finish(piece, LoudnessMeter.OfPiece, MusicLoudness, MusicCeiling);
        if (!LoudnessMeter.IsAudible(piece))
            throw new ReadingException($"'{score.Name}' can't be heard; look for a player with a setting of 0");

        var bytes = OggFile.Write(FileOf(score.Name, folder), score.Title, piece, MusicQuality, loops: true);
        return ReportLine(score.Name, piece, LoudnessMeter.OfPiece(piece), bytes);
    }

    private static string Write(Sound sound, string folder)
    {
        var samples = sound.Render();
        var bytes = OggFile.Write(FileOf(sound.Name, folder), sound.Name, samples, SoundQuality, sound.Loops);
        return ReportLine(sound.Name, samples, LoudnessMeter.OfSound(samples), bytes);
    }

    private static string FileOf(string name, string folder) => Path.Combine(folder, name + ".ogg");

    private static string ReportLine(string name, float[][] sound, double loudness, long bytes)
    {
        var seconds = (double)sound[0].Length / Instrument.Rate;
        return $"{name,-16} {seconds,7:0.000} {loudness,7:0.0} {Mastering.Peak(sound),7:0.0} {bytes / 1024.0,6:0.0}";
    }
}
