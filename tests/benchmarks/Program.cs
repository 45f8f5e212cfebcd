/*
 * Finds the benchmarks by reflection and runs them one after another in order of name. The exit
 * code is 0 when all limits were met, 1 when one was missed and 2 when no name matched.
 */
using System.Reflection;
using LanternDrift.Tests;

// Runs every [Benchmark] method, or those whose "Class.Method" name holds one of the arguments.
var benchmarks = typeof(Figure).Assembly.GetTypes()
    .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
    .Where(method => method.IsDefined(typeof(BenchmarkAttribute)))
    .Select(method => (Name: $"{method.DeclaringType!.Name}.{method.Name}", Run: method.CreateDelegate<Action>()))
    .Where(benchmark => args.Length == 0 || args.Any(word => benchmark.Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
    .OrderBy(benchmark => benchmark.Name, StringComparer.Ordinal)
    .ToArray();

if (benchmarks.Length == 0)
{
    Console.Error.WriteLine($"No benchmark's name holds \"{string.Join("\" or \"", args)}\".");
    return 2;
}

foreach (var (name, run) in benchmarks)
{
    Console.WriteLine(name);
    run();
}

// Missed adds up over all benchmarks of the run.
return Figure.Missed == 0 ? 0 : 1;
