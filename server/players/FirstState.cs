namespace LanternDrift.Server;

/// <summary>What a new player starts with: the file of this name in first-states/.</summary>
public enum FirstState
{
    /// <summary>The true beginning. The belongings come from the table player_default.</summary>
    Beginning,

    /// <summary>Some way into the game, so that no screen is empty: for tests and pictures.</summary>
    Full,
}
