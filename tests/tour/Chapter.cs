namespace LanternDrift.Tests.Tour;

/// <summary>A part of the tour: who plays, and the way from the first scene on.</summary>
internal sealed record Chapter(string Name, Action<Visit> Walk)
{
    public FirstState FirstState { get; init; } = FirstState.Full;

    public bool HasTutorials { get; init; }

    /// <summary>Otherwise the game is as in a player's build.</summary>
    public bool HasDeveloperTools { get; init; }

    /// <summary>Changes the player before the first login.</summary>
    public Action<SavedPlayer>? Prepare { get; init; }
}
