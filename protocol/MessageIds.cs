using System.Collections.Concurrent;
using Google.Protobuf;

namespace Msg;

/// <summary>Which class is the body of which message id. Many ids have no class, and records have no id.</summary>
/// <remarks>Works on names, so that a start loads only the classes it asks for. Safe on any thread.</remarks>
public static class MessageIds
{
    private const string Prefix = "eMsg_";

    private static readonly Dictionary<string, eMsgID> _idsByClassName = Enum.GetValues<eMsgID>().ToDictionary(ClassName);
    private static readonly ConcurrentDictionary<eMsgID, MessageParser?> _parsers = new();

    public static Type? ClassOf(eMsgID id) =>
        Enum.IsDefined(id) ? typeof(MessageIds).Assembly.GetType($"{nameof(Msg)}.{ClassName(id)}") : null;

    public static MessageParser? ParserOf(eMsgID id) =>
        _parsers.GetOrAdd(id, static id => (MessageParser?)ClassOf(id)?.GetProperty(nameof(Item.Parser))!.GetValue(null));

    public static eMsgID? IdOf(Type messageClass) => _idsByClassName.TryGetValue(messageClass.Name, out var id) ? id : null;

    /// <summary>The id under which this message travels. Throws for a record, which only travels inside others.</summary>
    public static eMsgID IdOf(IMessage message) =>
        IdOf(message.GetType()) ?? throw new ArgumentException($"{message.GetType().Name} has no message id", nameof(message));

    private static string ClassName(eMsgID id)
    {
        var name = id.ToString()[Prefix.Length..];
        return id switch
        {
            eMsgID.eMsg_PuzzleGetRankFriend_CS or eMsgID.eMsg_PuzzleGetRankFriend_SC
                or eMsgID.eMsg_PuzzleGetRankWorld_CS or eMsgID.eMsg_PuzzleGetRankWorld_SC
                or eMsgID.eMsg_PuzzleGetMyRank_CS or eMsgID.eMsg_PuzzleGetMyRank_SC
                or eMsgID.eMsg_PuzzleGetTarotDonateFriend_CS or eMsgID.eMsg_PuzzleGetTarotDonateFriend_SC
                => name["Puzzle".Length..],
            >= eMsgID.eMsg_MapEnterMapCS and <= eMsgID.eMsg_NpcInfoS => "PMsg" + name.Replace("_", ""),
            eMsgID.eMsg_OperationBindInvitation_gw => nameof(OperationBindInvitation_GW),
            _ => name,
        };
    }
}
