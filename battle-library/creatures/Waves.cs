namespace GameCenterPlugin;

/// <summary>The spawner: the section's own chain of groups, and beside it those that triggers start.</summary>
internal sealed class Waves
{
    private const int MostChains = 8;

    private readonly Battle _battle;
    private readonly WaveChain[] _chains = new WaveChain[MostChains];

    /// <summary>The groups whose last creature has been born.</summary>
    private readonly HashSet<int> _sent = new(capacity: 64);

    public Waves(Battle battle)
    {
        _battle = battle;
        Places = new SpawnPlaces(battle);
        for (var i = 0; i < MostChains; i++)
            _chains[i] = new WaveChain(battle, Places, _sent);

        // A goal that is no clearing must never run out of creatures.
        _chains[0].Begin(battle.Plan.FirstGroup, repeatsLast: battle.Plan.Goal is Goal.Kills or Goal.Survive);
    }

    public SpawnPlaces Places { get; }

    public bool AreOver => Array.TrueForAll(_chains, static chain => chain.IsOver);

    public void Advance()
    {
        // A trigger may just have decided the fight.
        if (!_battle.Referee.IsFighting) return;

        foreach (var chain in _chains)
            chain.Advance();
    }

    public void Start(WaveGroupRule? group)
    {
        if (Array.Find(_chains, static chain => chain.IsOver) is { } free) free.Begin(group, repeatsLast: false);
        else _battle.Rules.Warn("A trigger's waves were left out: too many run already");
    }

    /// <summary>All of the group's creatures have come, and all are dead.</summary>
    public bool IsBeaten(int groupId)
    {
        if (!_sent.Contains(groupId)) return false;

        foreach (var creature in _battle.Creatures.All)
        {
            if (creature.Rule.IsFoe && creature.Origin.Group?.Id == groupId) return false;
        }

        return true;
    }
}
