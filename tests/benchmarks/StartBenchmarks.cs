using System.Diagnostics;
using System.Runtime.CompilerServices;
using LanternDrift.Engine;
using Raylib_cs;

namespace LanternDrift.Tests;

public static class StartBenchmarks
{
    private const string EmptyWindowVariable = "BENCHMARK_EMPTY_WINDOW";

    /// <summary>From the start of the process to its first frame: the real game against an empty window.</summary>
    [Benchmark]
    public static void FirstFrame()
    {
        // The build that ./play starts, which is compiled ahead. ./bench brings it up to date.
        // The best round counts, so this is a player's second start: the very first takes about an eighth longer.
        var played = Path.Combine(Folders.FindContent(), "..", "artifacts", "game", "LanternDrift.dll");
        var self = typeof(StartBenchmarks).Assembly.Location;
        using TempFolder home = new();
        var game = double.MaxValue;
        var empty = double.MaxValue;
        for (var round = 0; round < 7; round++)
        {
            string[] start = [played, "--size", "1280x720", "--seconds", "0.01", "--verbose"];
            game = Math.Min(game, Seconds(start, Folders.HomeVariable, home.Path));
            empty = Math.Min(empty, Seconds([self], EmptyWindowVariable, "1"));
        }

        Figure.AtMost($"start to first frame ({game:0.00} s) against an empty window", game / empty, 3, "times");
    }

    [ModuleInitializer]
    internal static void BeEmptyWindowIfAsked()
    {
        if (Environment.GetEnvironmentVariable(EmptyWindowVariable) is null) return;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(1280, 720, "Empty");
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        Raylib.EndDrawing();
        Console.WriteLine(Window.FirstFrameLine);
        Environment.Exit(0);
    }

    private static double Seconds(string[] arguments, string variable, string value)
    {
        ProcessStartInfo start = new("dotnet", arguments) { RedirectStandardOutput = true, Environment = { [variable] = value } };
        var watch = Stopwatch.StartNew();
        using var process = Process.Start(start)!;
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (line.Contains(Window.FirstFrameLine, StringComparison.Ordinal)) watch.Stop();
        }

        if (watch.IsRunning) throw new InvalidOperationException($"{arguments[0]} showed no frame.");
        return watch.Elapsed.TotalSeconds;
    }
}
