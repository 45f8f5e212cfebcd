namespace LanternDrift.Workshop;

/// <summary>A written note. Times are in bars from the start of the piece.</summary>
public sealed record Written(Player Player, double At, double Length, int Key, double Accent, int Nth, bool Grace = false);

public sealed record Section(string Name, int Start, int Bars, double Louder);

public sealed class Score
{
    public required string Name { get; init; }
    public required string Title { get; init; }
    public required double BarSeconds { get; init; }
    /// <summary>The upper number of the metre.</summary>
    public required int Steps { get; init; }
    /// <summary>Bars in a phrase. A phrase swells to its middle, and its last bar takes a little more time.</summary>
    public required int Phrase { get; init; }
    public required double Slowing { get; init; }
    public required double RoomSeconds { get; init; }
    /// <summary>Decibels that the whole piece gets above 1.5 kHz.</summary>
    public required double Air { get; init; }
    public required IReadOnlyList<Player> Players { get; init; }
    public required IReadOnlyList<Section> Sections { get; init; }
    public required IReadOnlyList<(double At, Chord Chord)> Chords { get; init; }
    public required IReadOnlyList<Written> Notes { get; init; }

    public int Bars => Sections[^1].Start + Sections[^1].Bars;
    public double Seconds => SecondsAt(Bars);

    public double SecondsAt(double bar)
    {
        double time = 0;
        int whole = (int)Math.Floor(bar);
        for (int i = 0; i < whole; i++)
            time += LengthOf(i);
        return time + (bar - whole) * LengthOf(whole);
    }

    public Section SectionAt(double bar) => Sections.Last(section => section.Start <= bar || section.Start == 0);

    private double LengthOf(int bar) => BarSeconds * ((bar + 1) % Phrase == 0 ? 1 + Slowing : 1);
}
