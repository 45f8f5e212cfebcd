namespace GameCenterPlugin;

/// <summary>Works through a group's waves, round by round, and then through the groups that follow it.</summary>
/// <param name="sent">Where it notes the groups that it has finished.</param>
internal sealed class WaveChain(Battle battle, SpawnPlaces places, HashSet<int> sent)
{
    /// <summary>A scattered pack is born one by one over so many ticks.</summary>
    private const int ScatterTicks = 3 * Ticks.PerSecond;

    /// <summary>With no more than these alive, a timed wave doesn't wait for its time.</summary>
    private const int FewEnough = 10;

    /// <summary>For each pack of the wave, how many are born.</summary>
    private readonly List<int> _spawned = new(capacity: 16);

    private WaveGroupRule? _group;
    private bool _repeatsLast;
    private int _extraLevels;
    private int _round;

    /// <summary>Null before the group's first.</summary>
    private WaveRule? _wave;

    private int _nextWave;
    private int _waveBeganAt;
    private float _phase;

    public bool IsOver => _group is null;

    public void Begin(WaveGroupRule? group, bool repeatsLast)
    {
        _repeatsLast = repeatsLast;
        _extraLevels = 0;
        Enter(group);
    }

    public void Advance()
    {
        if (_wave is not null && !(SpawnThoseDue(_wave) && IsTimeForNext(_wave))) return;
        if (_group is null) return;

        if (_nextWave < _group.Waves.Length) BeginWave(_group);
        else EndRound(_group);
    }

    private void Enter(WaveGroupRule? group)
    {
        _group = group;
        _wave = null;
        _round = 0;
        _nextWave = 0;
    }

    private void BeginWave(WaveGroupRule group)
    {
        if (_wave is null && group.Hint != 0) battle.News.Raise(World.EventType.eBattleHint, group.Hint);

        _wave = group.Waves[_nextWave++];
        _waveBeganAt = battle.Now;
        _phase = battle.Dice.Below(1f);
        _spawned.Clear();
        foreach (var _ in _wave.Packs)
            _spawned.Add(0);
    }

    private void EndRound(WaveGroupRule group)
    {
        _nextWave = 0;
        var hasWaves = group.Waves.Length > 0;
        if (hasWaves && ++_round < group.Rounds) return;

        sent.Add(group.Id);
        if (hasWaves && group.Next is null && _repeatsLast) return;

        _extraLevels += group.LevelsForNext;
        Enter(group.Next);
    }

    /// <summary>True once all are born. While the field is full, the rest wait.</summary>
    private bool SpawnThoseDue(WaveRule wave)
    {
        var areAllBorn = true;
        for (var i = 0; i < wave.Packs.Length; i++)
        {
            var pack = wave.Packs[i];
            var origin = new SpawnOrigin(Math.Max(1, battle.Plan.MobLevel + _extraLevels + pack.ExtraLevels), _group);
            for (; _spawned[i] < Due(pack) && battle.Creatures.HasRoom; _spawned[i]++)
                battle.Creatures.Spawn(pack.Creature, origin, places.InWave(wave, pack, _spawned[i], _phase));

            areAllBorn &= _spawned[i] >= pack.Count;
        }

        return areAllBorn;
    }

    private int Due(Pack pack)
    {
        var elapsed = battle.Now - _waveBeganAt;
        if (pack.Formation != Formation.Scattered || elapsed >= ScatterTicks) return pack.Count;

        return (int)MathF.Ceiling((float)pack.Count * elapsed / ScatterTicks);
    }

    private bool IsTimeForNext(WaveRule wave) => wave.Interval is { } interval
        ? battle.Now >= _waveBeganAt + interval || battle.Creatures.Foes <= FewEnough
        : battle.Creatures.Foes == 0;
}
