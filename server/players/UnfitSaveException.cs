namespace LanternDrift.Server;

/// <summary>A save is sound, but not for this copy of the game. It stays as it is until another can play it.</summary>
internal sealed class UnfitSaveException(eErrCode code, string reason) : Exception(reason)
{
    /// <summary>What the client is told.</summary>
    public eErrCode Code => code;
}
