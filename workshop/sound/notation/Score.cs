namespace LanternDrift.Workshop;

/// <summary>A piece, read and ready to be played. All times are in bars from its start.</summary>
public sealed class Score
{
    /// <summary>In bars. What lies nearer together is at the same time.</summary>
    public const double SameTime = 1e-6;

    public required string Name { get; init; }

    public required string Title { get; init; }

    public required double BarSeconds { get; init; }

    /// <summary>The upper number of the metre.</summary>
    public required int Steps { get; init; }

    /// <summary>Bars in a phrase. A phrase swells to its middle, and its last bar takes a little more time.</summary>
    public required int Phrase { get; init; }

    /// <summary>How much more, as a share of a bar.</summary>
    public required double Slowing { get; init; }

    /// <summary>How long the room rings.</summary>
    public required double RoomSeconds { get; init; }

    /// <summary>Decibels that the whole piece gets above 1.5 kHz.</summary>
    public required double Air { get; init; }

    public required IReadOnlyList<Player> Players { get; init; }

    public required IReadOnlyList<Section> Sections { get; init; }

    public required IReadOnlyList<(double At, Chord Chord)> Chords { get; init; }

    public required IReadOnlyList<WrittenNote> Notes { get; init; }

    public int Bars => Sections[^1].Start + Sections[^1].Bars;

    public double Seconds => SecondsAt(Bars);

    public double SecondsAt(double bar)
    {
        double time = 0;
        var whole = (int)Math.Floor(bar);
        for (var i = 0; i < whole; i++)
            time += LengthOf(i);

        return time + (bar - whole) * LengthOf(whole);
    }

    public Section SectionAt(double bar) => Sections.Last(section => section.Start <= bar || section.Start == 0);

    private double LengthOf(int bar)
    {
        var endsPhrase = (bar + 1) % Phrase == 0;
        return BarSeconds * (endsPhrase ? 1 + Slowing : 1);
    }
}
