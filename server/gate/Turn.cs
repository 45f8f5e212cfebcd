using Google.Protobuf;

namespace LanternDrift.Server;

/// <summary>One request's work on a copy of the player. All of it is saved, or none.</summary>
internal sealed class Turn(SavedPlayer player, Tables tables, ServerOptions options, Random random)
{
    public SavedPlayer Player => player;
    public Tables Tables => tables;
    public ServerOptions Options => options;
    public Random Random => random;

    /// <summary>Tells the connections of a player apart, also those of earlier days. Empty where no connection asks.</summary>
    public string Login { get; init; } = "";

    public long Now { get; } = options.Clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Goes out behind the pushes and before the reply.</summary>
    public List<IMessage> Extras { get; } = [];

    /// <summary>Set by a question that has changed more than time would anyway. Its answer must not go out unsaved.</summary>
    public bool HasToBeSaved { get; set; }

    /// <summary>An integer variable; the fallback where it is missing or 0.</summary>
    public int Variable(eVarIntKey key, int fallback = 0) =>
        tables.Find<CDatasetVar_intData>((int)key) is { Value: not 0 and var value } ? value : fallback;

    /// <summary>Counts a deed towards the tasks of the day, the week, the running activities and the whole life.</summary>
    public void Count(Deed deed, int subject = 0, long count = 1)
    {
        foreach (var period in player.Activities.Select(round => round.Period).Concat([player.Day, player.Week, player.Life]))
            period.Add(deed, subject, count);
    }

    /// <summary>Spreads a list over as many replies as the size of a frame needs, and returns the last.</summary>
    public TReply InPackets<T, TReply>(IEnumerable<T> entries, int perPacket, Func<T[], bool, bool, TReply> packet)
        where TReply : IMessage
    {
        var parts = entries.Chunk(perPacket).DefaultIfEmpty([]).ToList();
        for (var i = 0; i < parts.Count - 1; i++)
            Extras.Add(packet(parts[i], i == 0, false));

        return packet(parts[^1], parts.Count == 1, true);
    }
}
