namespace LanternDrift.Tests;

/// <summary>Prints the figures beside their targets. One that misses is marked with "!".</summary>
internal sealed class Report(VoyageLog[] logs)
{
    private const int NameWidth = 31;
    private const int RangeWidth = 8;
    private const int FigureWidth = 6;

    public int Missed { get; private set; }

    public void Print()
    {
        var aims = new Aims(logs);
        PrintTable(Course.Stages.Select(trial => trial.Stage).Intersect(logs.Select(log => log.Trial.Stage)), aims.ByStage);
        PrintTable(aims.WeaponShares.Figures.Select(figure => figure.Of), [aims.WeaponShares]);
        PrintTable(aims.KeeperShares.Figures.Select(figure => figure.Of), [aims.KeeperShares]);
        PrintLosses();
        Console.WriteLine(Missed == 0 ? "All targets are met." : $"{Missed} figures miss their targets.");
    }

    private void PrintTable(IEnumerable<int> columns, IEnumerable<Target> targets)
    {
        Console.WriteLine();
        PrintRow("", "target", columns.Select(column => $"{column} "));
        foreach (var target in targets)
        {
            Missed += target.Figures.Count(figure => !target.IsMetBy(figure.Value));
            PrintRow(target.Name, $"{target.Least}-{target.Most}", columns.Select(column => Cell(target, column)));
        }
    }

    private static string Cell(Target target, int column)
    {
        if (!Array.Exists(target.Figures, figure => figure.Of == column)) return "";

        var value = target.Figures.Single(figure => figure.Of == column).Value;
        return $"{Math.Round(value, Target.Digits(value))}{(target.IsMetBy(value) ? ' ' : '!')}";
    }

    private static void PrintRow(string name, string range, IEnumerable<string> cells)
    {
        var figures = string.Concat(cells.Select(cell => cell.PadLeft(FigureWidth)));
        Console.WriteLine($"{name,-NameWidth}{range,RangeWidth}{figures}".TrimEnd());
    }

    /// <summary>Tells whoever tunes which leg to look at.</summary>
    private void PrintLosses()
    {
        Console.WriteLine();
        foreach (var player in new[] { Player.Auto, Player.Person, Player.Clumsy })
        {
            var losses = logs.Where(log => log.Trial.Player == player && !log.IsWon).CountBy(log => log.Legs[^1].Section);
            Console.WriteLine($"{player} lost in: {string.Join(", ", losses.Select(loss => $"{loss.Key} ({loss.Value})"))}");
        }
    }
}
