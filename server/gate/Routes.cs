using Google.Protobuf;

namespace LanternDrift.Server;

/// <summary>Which handler answers which request of a player who is logged in.</summary>
internal sealed class Routes
{
    private readonly Dictionary<eMsgID, Func<Turn, byte[], IMessage>> _handlers = [];

    public Routes()
    {
        ProfileHandlers.AddTo(this);
        ActorHandlers.AddTo(this);
        WeaponHandlers.AddTo(this);
        TeamHandlers.AddTo(this);
        StageHandlers.AddTo(this);
        LotteryHandlers.AddTo(this);
        ItemHandlers.AddTo(this);
        TaskHandlers.AddTo(this);
        MailHandlers.AddTo(this);
        ActivityHandlers.AddTo(this);
    }

    public Func<Turn, byte[], IMessage>? HandlerOf(eMsgID id) => _handlers.GetValueOrDefault(id);

    public void On<TRequest>(Func<Turn, TRequest, IMessage> handler) where TRequest : IMessage, new() =>
        _handlers.Add(MessageIds.IdOf(typeof(TRequest))!.Value, (turn, body) =>
        {
            var request = new TRequest();
            request.MergeFrom(body);
            return handler(turn, request);
        });

    /// <summary>For requests that the client knows how to send, but no screen does.</summary>
    public void Refuse(params ReadOnlySpan<eMsgID> ids)
    {
        foreach (var id in ids)
            _handlers.Add(id, (_, _) => throw new Refusal(eErrCode_Fail));
    }
}
