namespace GameCenterPlugin;

internal enum Phase
{
    /// <summary>Set up, and not started yet.</summary>
    Waiting,
    Fighting,

    /// <summary>The goal is reached, and what lies around flies in.</summary>
    Gathering,

    /// <summary>The last keeper is going down.</summary>
    Falling,
    Won,
    Lost,
}

/// <summary>Starts the fight, keeps its time and says how it ends.</summary>
internal sealed class Referee(Battle battle)
{
    /// <summary>For the last keeper to fall, or for the last light to be on its way to the HUD.</summary>
    private const int ClosingTicks = Ticks.PerSecond;

    /// <summary>After a hunt for a boss the player sees it fall apart before anything covers the field.</summary>
    private const int BossFallTicks = 2 * Ticks.PerSecond;

    /// <summary>A battle that ends with the death of a boss.</summary>
    private readonly bool _isBossHunt =
        battle.Plan is { Goal: Goal.Kills, GoalMob: not 0 } plan && battle.Rules.Creature(plan.GoalMob) is { IsBoss: true };

    private int _decidedAt;

    public Phase Phase { get; private set; }

    public bool IsFighting => Phase == Phase.Fighting;

    /// <summary>How long the fight has lasted. It stands still once the fight is decided.</summary>
    public float Seconds => Ticks.ToSeconds(IsFighting ? battle.Now : _decidedAt);

    public void Start()
    {
        Phase = Phase.Fighting;
        battle.News.Raise(World.EventType.eStart);
    }

    public void Judge()
    {
        switch (Phase)
        {
            case Phase.Fighting:
                JudgeFight();
                break;
            case Phase.Gathering when HasGathered():
                End(Phase.Won, World.EventType.eSuccessEnd);
                break;
            case Phase.Falling when HasClosed(_decidedAt):
                End(Phase.Lost, World.EventType.eFailEnd, World.eFailType.ePlayerDead);
                break;
        }
    }

    public void Win()
    {
        if (!IsFighting) return;

        Decide(Phase.Gathering);
        battle.Creatures.SendAway();
        battle.Pickups.DimWhatIsLeft();
        battle.Shots.EndThoseOf(Side.Creatures);
        battle.News.Raise(World.EventType.eReadySuccessEnd);
    }

    public void Lose(World.eFailType reason)
    {
        if (IsFighting) End(Phase.Lost, World.EventType.eFailEnd, reason);
    }

    private void JudgeFight()
    {
        if (battle.Plan.Goal == Goal.Talk) End(Phase.Won, World.EventType.eSuccessEnd);
        else if (IsGoalReached()) Win();
        else if (battle.Squad.Leader.IsGone) Decide(Phase.Falling);
        else if (battle.Now >= battle.Plan.TimeLimit) Lose(World.eFailType.eTimeout);
    }

    private bool IsGoalReached()
    {
        var plan = battle.Plan;

        // Without a wave to repeat, a number of kills could never be reached.
        var isFieldCleared = battle.Waves.AreOver && battle.Creatures.Foes == 0;
        return plan.Goal switch
        {
            Goal.Kills => battle.Creatures.Kills(plan.GoalMob) >= plan.GoalAmount || isFieldCleared,
            Goal.Survive => battle.Now >= Ticks.Of(plan.GoalAmount),
            Goal.Trigger => isFieldCleared && !battle.Triggers.CanWin,
            _ => isFieldCleared,
        };
    }

    private bool HasGathered()
    {
        if (!battle.Pickups.All.IsEmpty || !HasClosed(battle.Pickups.LastTakenAt)) return false;

        return battle.Now >= _decidedAt + (_isBossHunt ? BossFallTicks : ClosingTicks);
    }

    private bool HasClosed(int since) => battle.Now >= since + ClosingTicks;

    private void Decide(Phase phase)
    {
        if (IsFighting) _decidedAt = battle.Now;
        Phase = phase;
    }

    private void End(Phase phase, World.EventType type, World.eFailType reason = default)
    {
        Decide(phase);
        battle.News.Raise(type, (int)reason);
    }
}
