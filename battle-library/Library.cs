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
}
