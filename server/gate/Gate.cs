using System.Security.Cryptography;
using Google.Protobuf;

namespace LanternDrift.Server;

/// <summary>
/// Login server and gate server in one: lets players in, and passes their requests to the game. All of it runs at the
/// <see cref="Desk"/>, except the answer to a ping.
/// </summary>
internal sealed class Gate(
    ServerOptions options, int port, ServerLog log, Action<Connection, IEnumerable<Frame>> send, Action<Connection> hangUp)
{
    private const ulong ServerVersion = 1;
    private const int CheckCodeLength = 32;
    private const int SecondsBeforeRetry = 60;

    private readonly Game _game = new(options, log);
    private readonly Dictionary<ulong, string> _checkCodes = [];
    private readonly Dictionary<Connection, Session> _sessions = [];

    public ulong LastAccountId { get; private set; }

    public Frame PingReply => Frame.Of(new ClientPing_SC { TimeStamp = (ulong)Now, ClientHotNo = 0 });

    private long Now => options.Clock.GetUtcNow().ToUnixTimeSeconds();

    public SavedPlayer CopyOfPlayer(ulong accountId) => _game.CopyOfPlayer(accountId);

    public void UseTables(Func<Tables> load) => _game.UseTables(load);

    public void Receive(Connection connection, Frame request)
    {
        try
        {
            if (_sessions.TryGetValue(connection, out var session)) Serve(session, request);
            else if (request.Id == eMsgID.eMsg_AccountCheck_CS) CheckAccount(connection, request.Body);
            else if (request.Id == eMsgID.eMsg_PlayerLogin_CS) LogIn(connection, request.Body);
            else TurnAway(connection, request.Id);
        }
        catch (Exception failure)
        {
            var code = Report(request.Id.ToString(), failure, ofStranger: !connection.IsLoggedIn);
            var reply = Refusal.ReplyTo(request, code);
            if (reply is { } told) send(connection, [told]);

            // Where no reply can tell of the failure, the client learns of it by the lost connection and the next login.
            if (reply is null || !connection.IsLoggedIn) hangUp(connection);
        }
    }

    public void Forget(Connection connection) => _sessions.Remove(connection);

    /// <summary>Tells the players who are logged in of a new day, a new week, and rounds that began or ended.</summary>
    public void CatchUp()
    {
        foreach (var session in _sessions.Values)
        {
            if (!session.TakesPushes || session.Connection.IsClosing || !session.IsDue(Now)) continue;
            try
            {
                Play(session, _ => null, onlyReads: true);
            }
            catch (Exception failure)
            {
                Report("the change of day", failure);
                session.WaitUntil(Now + SecondsBeforeRetry, Now);
            }
        }
    }

    public void Change(ulong accountId, Action<SavedPlayer> change)
    {
        var outcome = _game.Play(accountId, turn =>
        {
            change(turn.Player);
            return null;
        });
        if (SessionOf(accountId) is { } session) Deliver(session, outcome);
    }

    private void TurnAway(Connection stranger, eMsgID request)
    {
        log.WarnOfStranger($"{request} before the login: the connection is closed");
        hangUp(stranger);
    }

    private void CheckAccount(Connection connection, byte[] body)
    {
        var request = AccountCheck_CS.Parser.ParseFrom(body);
        Refusal.Unless(Secret.Matches(request.SessionKey, options.Keys.SessionKey), eErrCode_Auth_Error);
        Refusal.Unless(request.GameId == options.Keys.GameId, eErrCode_Auth_Error);
        Refusal.Unless(request.KorrId != 0, eErrCode_KORRID_Invalid);
        _game.CreateIfNew(request.KorrId);

        var code = _checkCodes[request.KorrId] = RandomNumberGenerator.GetHexString(CheckCodeLength);
        var reply = new AccountCheck_SC { Ip = LocalServer.Host, Port = port, CheckCode = code, ServerVersion = ServerVersion };
        send(connection, [Frame.Of(reply)]);
    }

    private void LogIn(Connection connection, byte[] body)
    {
        var request = PlayerLogin_CS.Parser.ParseFrom(body);
        var accountId = request.KorrId;
        Refusal.Unless(request.GameId == options.Keys.GameId, eErrCode_Auth_Error);
        var hasCode = _checkCodes.TryGetValue(accountId, out var code) && Secret.Matches(request.CheckOutCode, code);
        Refusal.Unless(hasCode, eErrCode_CheckCode_Error);
        _checkCodes.Remove(accountId);

        // The time since the last visit passes here, where a save that fails can still refuse the login.
        _game.Play(accountId, turn =>
        {
            ProfileHandlers.NameCaptain(turn, (eLanguage_Type)request.Type);
            return null;
        });

        if (SessionOf(accountId) is { } older)
        {
            hangUp(older.Connection);
            Forget(older.Connection);
        }

        connection.IsLoggedIn = true;
        _sessions[connection] = new Session(connection, accountId, request.CheckOutCode);
        LastAccountId = accountId;
        log.About(accountId).Info("logged in");
        send(connection, [Frame.Of(new PlayerLogin_SC { Result = eErrCode_Success })]);
    }

    private void Serve(Session session, Frame request)
    {
        if (request.Id == eMsgID.eMsg_ClientPing_CS)
        {
            // It came behind the login in one piece. Later ones are answered before they get here.
            send(session.Connection, [PingReply]);
        }
        else if (request.Id == eMsgID.eMsg_Pm_CS)
        {
            log.About(session.AccountId).Info("a console command was not run: this server has none");
        }
        else if (_game.Routes.Find(request.Id) is { } route)
        {
            Play(session, turn => route.Answer(turn, request.Body), route.OnlyReads);
            session.TakesPushes |= request.Id == eMsgID.eMsg_LoginFinish_MainUI_CS;
        }
        else
        {
            log.About(session.AccountId).Warn($"no answer to {request.Id}");
        }
    }

    private void Play(Session session, Func<Turn, IMessage?> work, bool onlyReads) =>
        Deliver(session, _game.Play(session.AccountId, work, session.Login, onlyReads));

    /// <summary>Pushes first, reply last: screens redraw on the reply, and read the new amounts then.</summary>
    private void Deliver(Session session, Game.Outcome outcome)
    {
        session.WaitUntil(outcome.NextChange, Now);
        send(session.Connection, session.TakesPushes ? outcome.Pushes.Concat(outcome.Replies) : outcome.Replies);
    }

    private Session? SessionOf(ulong accountId) => _sessions.Values.FirstOrDefault(session => session.AccountId == accountId);

    /// <summary>Logs a failure, and gives the code that the client gets for it.</summary>
    private eErrCode Report(string what, Exception failure, bool ofStranger = false)
    {
        switch (failure)
        {
            case Refusal or InvalidProtocolBufferException when ofStranger:
                log.WarnOfStranger($"{what} refused: {failure.Message}");
                return (failure as Refusal)?.Code ?? eErrCode_Param;
            case Refusal refusal:
                log.Info($"{what} refused: {refusal.Code}");
                return refusal.Code;
            case InvalidProtocolBufferException:
                log.Warn($"{what} is malformed: {failure.Message}");
                return eErrCode_Param;
            default:
                log.Error($"{what} failed: {failure}");
                return eErrCode_Unknow;
        }
    }

    private sealed class Session(Connection connection, ulong accountId, string login)
    {
        private long _nextChange;
        private long _lastPlayed;

        public Connection Connection => connection;
        public ulong AccountId => accountId;
        public string Login => login;

        /// <summary>Not before the login has finished: the client then empties its stores and asks for everything.</summary>
        public bool TakesPushes { get; set; }

        /// <summary>Also after a clock that was ahead has been set back: the next change then seems to be far away.</summary>
        public bool IsDue(long now) => now >= _nextChange || now < _lastPlayed;

        public void WaitUntil(long nextChange, long now)
        {
            _nextChange = nextChange;
            _lastPlayed = now;
        }
    }
}
