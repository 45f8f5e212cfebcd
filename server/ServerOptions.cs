namespace LanternDrift.Server;

/// <summary>What the local server is started with. The keys must be those that the client signs and logs in with.</summary>
public sealed record ServerOptions
{
    /// <summary>Called once, in the background. Usually <see cref="Tables.Load"/> of the folder with the table files.</summary>
    public required Func<Tables> LoadTables { get; init; }

    public required ServerKeys Keys { get; init; }

    /// <summary>Where players are saved. Without a folder they live as long as the server.</summary>
    public string? SaveFolder { get; init; }

    /// <summary>The port of the login and gate server; 0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>The port of the account and survey service; 0 takes a free one.</summary>
    public int HttpPort { get; init; }

    public FirstState FirstState { get; init; }

    /// <summary>A first state of one's own, or a saved player, to start new players from instead.</summary>
    public string? FirstStateFile { get; init; }

    /// <summary>Changes a new player before the first save, for instance to switch the tutorials off.</summary>
    public Action<SavedPlayer>? PrepareNewPlayer { get; init; }

    /// <summary>
    /// How long after midnight UTC a new day begins. Null: at midnight in the clock's time zone. A week begins with its Monday.
    /// </summary>
    public TimeSpan? DayBeginsAt { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Makes drops and draws repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>Called on the server's own threads.</summary>
    public Action<ServerLogLevel, string> Log { get; init; } = (_, _) => { };
}

/// <summary>Not a record, so that printing the options cannot give a key away.</summary>
public sealed class ServerKeys
{
    public required string SessionKey { get; init; }
    public required string GameId { get; init; }

    /// <summary>Signs the X-Sign header and the guest id.</summary>
    public required string AppSecret { get; init; }

    /// <summary>The credential name in the Authorization header.</summary>
    public required string GatewayName { get; init; }

    /// <summary>Signs the Authorization header.</summary>
    public required string GatewayKey { get; init; }
}

public enum ServerLogLevel
{
    Info,
    Warn,
    Error,
}
