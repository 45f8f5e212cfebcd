namespace LanternDrift.Workshop;

/// <summary>Plays a score the way people do, and closes it to a loop.</summary>
public static class Performance
{
    // How loud notes are, from 0 to 1, and what is added to that. More of the others makes the playing livelier.
    private const double Middling = 0.62;
    private const double PhraseSwell = 0.16;
    private const double OnFirstBeat = 0.07;
    private const double OnHalfBar = 0.03;
    private const double OffBeat = -0.03;
    private const double Unevenness = 0.1;

    // People don't miss the beat by dice: they run ahead a while, then lie back. A note keeps a share of the last one's
    // way off the beat, and strays by a multiple of the player's "loose".
    private const double KeptDrift = 0.7;
    private const double NewDrift = 1.7;

    // A grace note comes before its beat.
    private const double GraceMilliseconds = 85;
    private const double GraceSeconds = 0.1;

    /// <summary>Semitones from the middle of the keyboard at which a "wide" player reaches as far as that setting says.</summary>
    private const double FullWidth = 24;

    private const int MiddleKey = 64;

    /// <summary>Keeps the notes of players whose names are alike from straying alike.</summary>
    private const int SeedStep = 7919;

    public static float[][] Of(Score score)
    {
        var length = (int)Math.Round(score.Seconds * Instrument.Rate);
        var parts = score.Players.AsParallel().AsOrdered().Select(player => Play(score, player, length)).ToArray();
        var piece = Silence(length);
        var sentToRoom = Silence(length);
        foreach (var (player, part) in score.Players.Zip(parts))
        {
            Add(part, gain: 1, piece);
            Add(part, player.Room, sentToRoom);
        }

        new Room(score.RoomSeconds).AddAnswer(sentToRoom, piece);
        foreach (var channel in piece)
            Mastering.AddAir(channel, score.Air);

        var start = QuietStart(piece);
        return [.. piece.Select(channel => (float[])[.. channel[start..], .. channel[..start]])];
    }

    /// <summary>Two channels, left and right.</summary>
    private static float[][] Silence(int length) => [new float[length], new float[length]];

    private static void Add(float[][] part, double gain, float[][] to)
    {
        for (var channel = 0; channel < to.Length; channel++)
        {
            for (var i = 0; i < to[channel].Length; i++)
                to[channel][i] += (float)(gain * part[channel][i]);
        }
    }

    /// <summary>
    /// The end rings on in the beginning, which would click when the loop starts from silence.
    /// So the file starts just before the first beat, 41 to 18 ms, where the wave passes nearest to zero.
    /// </summary>
    private static int QuietStart(float[][] piece) =>
        Enumerable.Range(piece[0].Length - 1800, 1000).MinBy(i => Math.Abs(piece[0][i]) + Math.Abs(piece[1][i]));

    private static float[][] Play(Score score, Player player, int length)
    {
        var part = Silence(length);
        double drift = 0;
        foreach (var (nth, note) in score.Notes.Where(note => note.Player == player).Index())
        {
            var chance = Chance.Of(score.Name + player.Name, (nth + 1) * SeedStep);
            drift = KeptDrift * drift + NewDrift * (chance.NextDouble() + chance.NextDouble() - 1);
            var late = player.Loose * drift + player.Strum * note.Nth - (note.IsGrace ? GraceMilliseconds : 0);
            var start = score.SecondsAt(note.At) + late / 1000;
            var sound = player.Instrument.Play(
                new Note(Pitch.Hertz(note.Key), SecondsOf(score, note), LoudnessOf(score, note, chance), chance));

            Place(sound, start, GainsOf(score, note), part);
        }

        return part;
    }

    private static double SecondsOf(Score score, WrittenNote note)
    {
        if (note.IsGrace) return GraceSeconds;

        return (score.SecondsAt(note.At + note.Length) - score.SecondsAt(note.At)) * note.Player.Hold;
    }

    private static double LoudnessOf(Score score, WrittenNote note, Random chance)
    {
        var inPhrase = note.At / score.Phrase - Math.Floor(note.At / score.Phrase);
        var swell = PhraseSwell * Math.Sin(Math.PI * inPhrase);
        var loudness = Middling + swell + Unevenness * (chance.NextDouble() - 0.5) + BeatOf(note);
        return Math.Clamp(loudness * note.Accent, 0.05, 1);
    }

    private static double BeatOf(WrittenNote note)
    {
        var inBar = note.At - Math.Floor(note.At + Score.SameTime);
        if (inBar < Score.SameTime) return OnFirstBeat;

        return Math.Abs(inBar - 0.5) < Score.SameTime ? OnHalfBar : OffBeat;
    }

    /// <summary>How loud a note is on either side.</summary>
    private static (float Left, float Right) GainsOf(Score score, WrittenNote note)
    {
        var player = note.Player;
        var pan = Math.Clamp(player.Pan + player.Wide * (note.Key - MiddleKey) / FullWidth, -1, 1);
        var angle = (pan + 1) * Math.PI / 4;
        var gain = player.Gain * Acoustics.Gain(score.SectionAt(note.At).Louder);
        return ((float)(gain * Math.Cos(angle)), (float)(gain * Math.Sin(angle)));
    }

    /// <summary>Adds a sound to a part. What rings past the end goes on in the beginning: there is no seam.</summary>
    private static void Place(float[] sound, double start, (float Left, float Right) gains, float[][] part)
    {
        var length = part[0].Length;
        var at = (int)(((long)Math.Round(start * Instrument.Rate) + length) % length);
        foreach (var sample in sound)
        {
            part[0][at] += gains.Left * sample;
            part[1][at] += gains.Right * sample;
            at = (at + 1) % length;
        }
    }
}
