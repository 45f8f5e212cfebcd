using System.Collections.Concurrent;
using LanternDrift.Tests;

// Plays the stages many times with several kinds of player, and holds what comes out against the targets.
int[] allStages = [.. Course.Stages.Select(trial => trial.Stage)];
var numbers = args.Select(text => int.TryParse(text, out var number) ? number : -1).ToArray();
var seed = numbers is [var first, ..] ? first : 1;
int[] stages = numbers is [_, _, ..] ? numbers[1..] : allStages;
if (seed < 0 || stages.Except(allStages).Any())
{
    Console.Error.WriteLine("Usage: ./balance [SEED [STAGE...]]");
    return 2;
}

var tables = Tables.Load(Path.Combine(Folders.FindContent(), "AddressableBundle/GameData"));
var islands = new Islands(tables);
var seeds = new Random(seed);
var orders =
    from trial in Course.Trials
    from _ in Enumerable.Range(0, trial.Voyages)
    select (Trial: trial, Seed: seeds.Next());

var warnings = new ConcurrentDictionary<string, bool>();
using var rulebooks = new ThreadLocal<Rulebook>(() => new Rulebook(tables, warning => warnings[warning] = true));

// Voyages take very different times, so each thread gets its next one when it is free.
var voyages = orders.ToArray().Where(order => stages.Contains(order.Trial.Stage)).ToArray();
var logs = Partitioner.Create(voyages, loadBalance: true).AsParallel().AsOrdered()
    .Select(order => new Voyage(order.Trial, rulebooks.Value!, islands, order.Seed).Sail())
    .ToArray();

var report = new Report(logs);
Console.WriteLine($"Seed {seed}, {logs.Length} voyages. Figures are medians, and of auto-play unless they say otherwise.");
report.Print();
foreach (var warning in warnings.Keys)
    Console.WriteLine($"The battle warns: {warning}");

return report.Missed == 0 && warnings.IsEmpty ? 0 : 1;
