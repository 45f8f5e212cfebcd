using System.Reflection;

namespace LanternDrift.Engine;

/// <summary>What a run of the game needs from outside.</summary>
public sealed record RunOptions
{
    /// <summary>The content that came with the game.</summary>
    public string ContentFolder { get; init; } = Folders.FindContent();

    /// <summary>
    /// One folder for everything the game saves. Without it, each thing lies where the platform keeps its kind.
    /// </summary>
    public string? Home { get; init; } = Environment.GetEnvironmentVariable(Folders.HomeVariable);

    /// <summary>The game's own assemblies: where components, hooks, managers and handlers are looked for.</summary>
    public IReadOnlyList<Assembly> Assemblies { get; init; } = [];

    /// <summary>The window. Without one the game runs all the same, unseen.</summary>
    public IPlatform? Platform { get; init; }

    /// <summary>The log also goes to a file of this name in the logs folder, from the run's first line on.</summary>
    public string? LogFile { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Settings that hold over the files and the environment.</summary>
    public IReadOnlyDictionary<string, string> Settings { get; init; } = new Dictionary<string, string>();
}

/// <summary>The two moments of a frame at which the game meets the window.</summary>
public interface IPlatform
{
    /// <summary>Hands on what happened since the last frame: input, size, focus, the wish to close.</summary>
    void PollEvents();

    /// <summary>Draws and shows the frame, then waits until the next one is due.</summary>
    void Draw();
}
