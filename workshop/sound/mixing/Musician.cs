namespace LanternDrift.Workshop;

/// <summary>Plays one player's notes the way people do: never quite on the beat, never twice alike.</summary>
public sealed class Musician(Score score, Player player)
{
    // How loud a usual note is, from 0 to 1, and what is added to that. More of the others makes the playing livelier.
    private const double UsualLoudness = 0.62;
    private const double PhraseSwell = 0.16;
    private const double OnFirstBeat = 0.07;
    private const double OnHalfBar = 0.03;
    private const double OffBeat = -0.03;
    private const double Unevenness = 0.1;

    /// <summary>
    /// How much of the last note's way off the beat the next one keeps, from 0 to 1. People don't miss the beat by dice:
    /// they run ahead a while, then lie back.
    /// </summary>
    private const double KeptDrift = 0.7;

    /// <summary>How far each note strays anew, as a multiple of the player's "loose".</summary>
    private const double NewDrift = 1.7;

    // A grace note comes before its beat.
    private const double GraceMilliseconds = 85;
    private const double GraceSeconds = 0.1;

    // A player's "wide" moves notes aside by all that it says when they lie so many semitones from the middle key.
    private const double FullWidth = 24;
    private const int MiddleKey = 64;

    /// <summary>Keeps players whose names are alike from straying alike.</summary>
    private const int SeedStep = 7919;

    /// <summary>How far the last note was off the beat, as a multiple of the player's "loose".</summary>
    private double _drift;

    /// <summary>Adds all notes to two channels that close to a loop.</summary>
    public void Play(float[][] part)
    {
        foreach (var (nth, note) in score.Notes.Where(note => note.Player == player).Index())
        {
            var chance = Chance.Of(score.Name + player.Name, (nth + 1) * SeedStep);
            var start = StartOf(note, chance);
            var loudness = LoudnessOf(note, chance);
            var sound = player.Instrument.Play(new Note(Pitch.Hertz(note.Key), SecondsOf(note), loudness, chance));
            Place(sound, start, GainsOf(note), part);
        }
    }

    private double StartOf(WrittenNote note, Random chance)
    {
        _drift = KeptDrift * _drift + NewDrift * (chance.NextDouble() + chance.NextDouble() - 1);
        var late = player.Loose * _drift + player.Strum * note.Nth - (note.IsGrace ? GraceMilliseconds : 0);
        return score.SecondsAt(note.At) + late / 1000;
    }

    private double SecondsOf(WrittenNote note) =>
        note.IsGrace ? GraceSeconds : (score.SecondsAt(note.End) - score.SecondsAt(note.At)) * player.Hold;

    private double LoudnessOf(WrittenNote note, Random chance)
    {
        var phrases = note.At / score.Phrase;
        var swell = PhraseSwell * Math.Sin(Math.PI * (phrases - Math.Floor(phrases)));
        var loudness = UsualLoudness + swell + Unevenness * (chance.NextDouble() - 0.5) + BeatOf(note);
        return Math.Clamp(loudness * note.Accent, 0.05, 1);
    }

    private static double BeatOf(WrittenNote note)
    {
        var inBar = note.At - Math.Floor(note.At + Score.SameTime);
        if (inBar < Score.SameTime) return OnFirstBeat;

        return Math.Abs(inBar - 0.5) < Score.SameTime ? OnHalfBar : OffBeat;
    }

    /// <summary>How loud a note is on either side.</summary>
    private (float Left, float Right) GainsOf(WrittenNote note)
    {
        var pan = Math.Clamp(player.Pan + player.Wide * (note.Key - MiddleKey) / FullWidth, -1, 1);
        var angle = (pan + 1) * Math.PI / 4;
        var gain = player.Gain * Acoustics.Gain(score.SectionAt(note.At).Louder);
        return ((float)(gain * Math.Cos(angle)), (float)(gain * Math.Sin(angle)));
    }

    /// <summary>What rings past the end goes on in the beginning: there is no seam.</summary>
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
