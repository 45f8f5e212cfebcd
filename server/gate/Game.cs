using Google.Protobuf;

namespace LanternDrift.Server;

/// <summary>Plays turns: lets time pass, does the request's work, saves, and tells what the client has to hear.</summary>
internal sealed class Game
{
    private readonly ServerOptions _options;
    private readonly ServerLog _log;
    private readonly PlayerStore _store;
    private readonly Random _random;
    private readonly Lazy<Routes> _routes = new();
    private readonly HashSet<ulong> _warnedOfOtherSaves = [];
    private Lazy<Tables> _tables;

    public Game(ServerOptions options, ServerLog log)
    {
        _options = options;
        _log = log;
        _tables = new Lazy<Tables>(() => Checked(options.LoadTables()));
        _store = new PlayerStore(options.SaveFolder, log, () => _tables.Value);
        _random = options.Seed is { } seed ? new Random(seed) : new Random();

        // A failure here shows again at the first login, where it is logged and answered.
        _ = Task.Run(() => (_tables.Value, _routes.Value, NewPlayers.Read(options)));
    }

    public Routes Routes => _routes.Value;

    public SavedPlayer CopyOfPlayer(ulong accountId) =>
        _store.Load(accountId) ?? throw new InvalidOperationException("This player has never logged in.");

    public void UseTables(Func<Tables> load) => _tables = new Lazy<Tables>(() => Checked(load()));

    /// <exception cref="Refusal">Once for a new account beside other saves, so that the client can ask the player.</exception>
    public void CreateIfNew(ulong accountId)
    {
        using var alone = _store.Lock(accountId);
        if (_store.Load(accountId) is not null) return;
        if (_store.HoldsOnlyUnplayedSaves && _warnedOfOtherSaves.Add(accountId)) throw new Refusal(eErrCode_Guid_Invalid);

        var turn = NewTurn(NewPlayers.Read(_options) with { AccountId = accountId });
        turn.Begin();
        turn.CatchUpWithCalendar();
        _options.PrepareNewPlayer?.Invoke(turn.Player);
        _store.Save(turn.Player);
        _log.About(accountId).Info("a new player");
    }

    /// <summary>Whatever is thrown leaves the player as they were.</summary>
    /// <param name="login">See <see cref="Turn.Login"/>.</param>
    /// <param name="onlyReads">The work changes nothing, so it doesn't matter if the player can't be saved just now.</param>
    public Outcome Play(ulong accountId, Func<Turn, IMessage?> work, string login = "", bool onlyReads = false)
    {
        using var alone = _store.Lock(accountId);

        // What another copy of the game has saved meanwhile is built on, and is pushed like this turn's own changes.
        var before = CopyOfPlayer(accountId);
        var turn = NewTurn(_store.LoadIfChanged(accountId) ?? CopyOfPlayer(accountId), login);
        turn.CatchUpWithCalendar();
        turn.RecoverEnergy();
        turn.UpdateTasks();

        var reply = work(turn);
        turn.RecoverEnergy();
        turn.UpdateTasks();

        var pushes = Pushes.Since(before, turn, asksForEnergy: reply is GetEnergyInfo_SC);
        var outcome = new Outcome(
            [.. pushes.Select(Frame.Of)], [.. turn.Extras.Append(reply).OfType<IMessage>().Select(Frame.Of)], turn.NextChange());
        try
        {
            _store.Save(turn.Player);
        }
        catch (Refusal) when (onlyReads && !turn.HasToBeSaved)
        {
            // What is lost is what time has brought, and the next turn works that out again.
        }

        return outcome;
    }

    private Turn NewTurn(SavedPlayer player, string login = "") =>
        new(player, _tables.Value, _options, _random) { Login = login };

    private Tables Checked(Tables tables)
    {
        foreach (var problem in tables.Problems)
            _log.Warn($"table refused: {problem}");

        foreach (var id in TaskConditions.TasksThatCannotAdvance(tables))
            _log.Warn($"task {id} has a condition that nothing counts");
        return tables;
    }

    /// <summary>The next change is the time at which a day or a round begins or ends.</summary>
    public sealed record Outcome(Frame[] Pushes, Frame[] Replies, long NextChange);
}
