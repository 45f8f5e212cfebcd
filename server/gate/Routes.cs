using Google.Protobuf;

namespace LanternDrift.Server;

/// <summary>Which handler answers which request of a player who is logged in.</summary>
internal sealed class Routes
{
    private readonly Dictionary<eMsgID, Route> _routes = [];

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

    public Route? Find(eMsgID id) => _routes.GetValueOrDefault(id);

    /// <summary>For a request that changes the player.</summary>
    public void On<TRequest>(Func<Turn, TRequest, IMessage> handler) where TRequest : IMessage, new() =>
        Add(handler, onlyReads: false);

    /// <summary>For a request that only asks. It is answered even when the disk is full.</summary>
    public void Read<TRequest>(Func<Turn, TRequest, IMessage> handler) where TRequest : IMessage, new() =>
        Add(handler, onlyReads: true);

    /// <summary>For requests that the client knows how to send, but no screen does.</summary>
    public void Refuse(params ReadOnlySpan<eMsgID> ids)
    {
        foreach (var id in ids)
            _routes.Add(id, new Route((_, _) => throw new Refusal(eErrCode_Fail), OnlyReads: true));
    }

    private void Add<TRequest>(Func<Turn, TRequest, IMessage> handler, bool onlyReads) where TRequest : IMessage, new()
    {
        _routes.Add(MessageIds.IdOf(typeof(TRequest))!.Value, new Route(Answer, onlyReads));

        IMessage Answer(Turn turn, byte[] body)
        {
            var request = new TRequest();
            request.MergeFrom(body);
            return handler(turn, request);
        }
    }

    public sealed record Route(Func<Turn, byte[], IMessage> Answer, bool OnlyReads);
}
