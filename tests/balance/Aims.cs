namespace LanternDrift.Tests;

/// <summary>A figure, the range in which it should lie, and what it was measured as for each stage, weapon or keeper.</summary>
internal sealed record Target(string Name, double Least, double Most, (int Of, double Value)[] Figures)
{
    /// <summary>As it is printed, so that no figure misses by a digit that nobody sees.</summary>
    public bool IsMetBy(double value) => Math.Round(value, Digits(value)) is var shown && shown >= Least && shown <= Most;

    public static int Digits(double value) => value < 10 ? 1 : 0;
}

/// <summary>What the stages are tuned to: the player grows fast, is hemmed in now and then, and wins by playing.</summary>
internal sealed class Aims(VoyageLog[] logs)
{
    private static readonly int[] _all = [.. Course.Stages.Select(trial => trial.Stage)];
    private static readonly int[] _story = [101, 102, 103, 104, 105];
    private static readonly int[] _gentle = [101, 102, 103];
    private static readonly int[] _hard = [104, 105, 201, 202, 203, 204, 205];

    public IEnumerable<Target> ByStage =>
    [
        Median("leg, s", 55, 90, _all, log => log.Seconds / log.Legs.Count),
        Median("first kill, s", 0, 2, _all, log => log.Legs[0].FirstKill),
        Median("first level-up, s", 5, 10, _all, log => log.Legs[0].FirstLevelUp),
        Median("s a level-up", 8, 20, _all, log => log.Seconds / log.Legs.Sum(leg => leg.LevelUps)),
        Median("alive, mean", 20, 40, _story, log => log.Legs.Sum(leg => leg.CreatureTicks) / (log.Seconds * Ticks.PerSecond)),
        Median("alive, peak", 40, 130, _story, log => log.Legs.Max(leg => leg.MostCreatures)),
        Median("boss, s", 40, 70, Course.WithBoss, log => log.IsWon ? log.Legs[^1].Seconds - log.Legs[^1].BossArrival : null),
        Median("leader's ultimates a leg", 1, 4, _all, log => log.Legs.Average(leg => leg.Ultimates)),
        Median("chests a leg", 1, 2, _all, log => log.Legs.Average(leg => leg.Chests)),
        Median("supports a leg", 1, 2, _all, log => log.Legs.Average(leg => leg.Supports)),
        Share("merge when picked for, %", 70, 100, [102], Player.Collector, log => log.HasMerged),
        Share("merge by chance, %", 90, 100, [105], Player.Auto, log => log.HasMerged),
        Share("auto-play wins, %", 85, 100, _all, Player.Auto, log => log.IsWon),
        Share("standing still wins, %", 90, 100, [101], Player.Still, log => log.IsWon),
        Share("standing still wins, %", 0, 50, [102, 103, 301, 302, 303], Player.Still, log => log.IsWon),
        Share("standing still wins, %", 0, 10, _hard, Player.Still, log => log.IsWon),
        .. Team.All.Select(PersonWins),
        PersonsHardestLeg,
        Median("circling at boss, health, %", 40, 85, Course.WithBoss, log => 100 * log.Legs[^1].LowestHealth, Player.Circler),
        Share("circling at boss wins, %", 50, 100, Course.WithBoss, Player.Circler, log => log.IsWon),
        Share("clumsy wins, %", 80, 100, _all, Player.Clumsy, log => log.IsWon),
        Median("clumsy, lowest health, %", 70, 100, _gentle, LowestHealth, Player.Clumsy),
        Median("clumsy, lowest health, %", 40, 80, _hard, LowestHealth, Player.Clumsy),
        Share("clumsy at level 1 wins, %", 50, 100, [102], Player.Novice, log => log.IsWon),
        new("stuck, any player", 0, 0, [.. Sailed(_all).Select(stage => (stage, Stuck(stage)))]),
    ];

    /// <summary>Over all stages, for the voyages in which it was held.</summary>
    public Target WeaponShares => DamageShares("a weapon's share of damage, %", 7, 25, log => log.DamageByWeapon);

    public Target KeeperShares => DamageShares("a keeper's share of damage, %", 22, 45, log => log.DamageByKeeper);

    private IEnumerable<VoyageLog> Persons => logs.Where(log => log.Trial.Player == Player.Person);

    /// <summary>Of those who set out on a leg, with whatever team, how many it beats.</summary>
    private Target PersonsHardestLeg => new("person's hardest leg beats, %", 0, 10,
    [
        .. from log in Persons
           from leg in log.Legs
           group leg by (log.Trial.Stage, leg.Section) into sailed
           group Percent(sailed, leg => leg.End != Phase.Won) by sailed.Key.Stage into legs
           select (legs.Key, legs.Max()),
    ]);

    private Target PersonWins(Team team) => new($"person: {team.Name}, %", 80, 100,
    [
        .. from log in Persons
           where log.Trial.Team == team
           group log by log.Trial.Stage into voyages
           select (voyages.Key, Percent(voyages, log => log.IsWon)),
    ]);

    private static double? LowestHealth(VoyageLog log) => 100 * log.Legs.Min(leg => leg.LowestHealth);

    private static double Percent<T>(IEnumerable<T> all, Func<T, bool> holds) => all.Average(each => holds(each) ? 100.0 : 0);

    private static double MedianOf(IEnumerable<double> values)
    {
        var sorted = values.Order().ToArray();
        return sorted.Length > 0 ? sorted[sorted.Length / 2] : double.NaN;
    }

    /// <summary>Those of the stages that were sailed.</summary>
    private int[] Sailed(int[] stages) => [.. stages.Where(stage => Array.Exists(logs, log => log.Trial.Stage == stage))];

    private int Stuck(int stage) => logs.Count(log => log.Trial.Stage == stage && log.IsStuck);

    private IEnumerable<VoyageLog> Of(int stage, Player player) =>
        logs.Where(log => log.Trial.Stage == stage && log.Trial.Player == player);

    private Target Median(
        string name, double least, double most, int[] stages, Func<VoyageLog, double?> figure, Player player = Player.Auto) =>
        new(name, least, most, [.. Sailed(stages).Select(stage => (stage, MedianOf(Of(stage, player).Select(figure).OfType<double>())))]);

    private Target Share(string name, double least, double most, int[] stages, Player player, Func<VoyageLog, bool> holds) =>
        new(name, least, most, [.. Sailed(stages).Select(stage => (stage, Percent(Of(stage, player), holds)))]);

    private Target DamageShares(string name, double least, double most, Func<VoyageLog, Dictionary<int, float>> damage)
    {
        var figures =
            from log in logs
            where log.Trial.Player == Player.Auto
            from dealt in damage(log)
            group 100.0 * dealt.Value / log.DamageByKeeper.Values.Sum() by dealt.Key into shares
            orderby shares.Key
            select (shares.Key, MedianOf(shares));
        return new Target(name, least, most, [.. figures]);
    }
}
