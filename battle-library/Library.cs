using Msg;

namespace GameCenterPlugin;

/// <summary>All that the library holds during one run. Ending the run is letting go of this object.</summary>
internal sealed class Library
{
    public Log Log { get; } = new();

    public Client Client { get; } = new();

    public TwinTable Twins { get; } = new();

    public Tables Tables { get; } = new();

    /// <summary>The server's last accepted stage start: the squad's levels, weapons and energy for the next battle.</summary>
    public Stage_Start_SC? StageStart { get; set; }

    /// <summary>The newest world. The one before it may live on for a moment.</summary>
    public WorldTwin? World { get; set; }

    /// <summary>The player's switch, which keeps its position from battle to battle.</summary>
    public bool WantsAutoPlay { get; set; }
}
