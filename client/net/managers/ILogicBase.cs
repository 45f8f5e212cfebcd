using System.Collections;

namespace LanternDrift.Client;

/// <summary>A state manager: the client's copy of one feature of the player's state. See <see cref="LogicBase{T}"/>.</summary>
public interface ILogicBase : IProtoReceiver
{
    /// <summary>Runs once at the start, before the tables are loaded. The next manager waits for the routine, if any.</summary>
    IEnumerator? Init()
    {
        ProtoEventManager.RegistEventObject(this);
        return null;
    }

    /// <summary>The highest is the first to start, to be reset and to ask for its data.</summary>
    int InitPriority() => 0;

    void Update() { }

    void ResetLogicData() { }

    /// <summary>After every login: drops the data of the session before.</summary>
    void ResetData() { }

    /// <summary>When another account logs in, before the reset: drops what outlasts a reconnect.</summary>
    void ResetAccountData() { }

    /// <summary>After every login, once all managers are reset: asks the server for this manager's data.</summary>
    void RequestNetMsg() { }
}
