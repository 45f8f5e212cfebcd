namespace GameCenterPlugin;

/// <summary>How well a pilot plays. The game's auto-play is the careful one; the balance run has others.</summary>
/// <param name="TicksBetweenDecisions">Until the next it keeps its direction.</param>
/// <param name="Noise">The most that chance adds to the score of a direction.</param>
/// <param name="Dodges">It sees flying shots and charges coming.</param>
/// <param name="CastsForAll">It uses the followers' ultimates too.</param>
internal sealed record PilotHabits(int TicksBetweenDecisions, float Noise, bool Dodges, bool CastsForAll)
{
    public static readonly PilotHabits Careful = new(TicksBetweenDecisions: 6, Noise: 0, Dodges: true, CastsForAll: true);
}

/// <summary>
/// Auto-play, the squad's AI. Several times a second it weighs eight directions and standing still, and casts what is
/// ready.
/// </summary>
internal sealed class Pilot(Battle battle, PilotHabits habits)
{
    private const int Directions = 8;

    /// <summary>A direction that is blocked so far ahead is not considered.</summary>
    private const float ClearAhead = 0.7f;

    /// <summary>What it is worth to keep a direction. Without it the leader dithers between equal ones.</summary>
    private const float Steadiness = 0.3f;

    private const float HealsBelow = 0.8f;

    private static readonly Vector2[] _choices =
        [Vector2.Zero, .. Enumerable.Range(0, Directions).Select(i => Geometry.Direction(360f * i / Directions))];

    private readonly Outlook _outlook = new(battle, habits.Dodges);
    private Vector2 _direction;

    /// <summary>The player's wish. A section may forbid it.</summary>
    public bool IsWanted { get; set; }

    public bool IsOn => IsWanted && battle.Plan.AllowsAutoPlay;

    /// <summary>What it does with the stick while the player doesn't.</summary>
    public Vector2 Steering => IsOn && battle.Referee.IsFighting ? _direction : Vector2.Zero;

    public void Decide()
    {
        if (!IsOn || battle.Now % habits.TicksBetweenDecisions != 0) return;

        _direction = BestDirection();
        foreach (var keeper in battle.Squad.Members)
        {
            if (habits.CastsForAll || keeper == battle.Squad.Leader) CastIfWorthIt(keeper);
        }
    }

    private Vector2 BestDirection()
    {
        var leader = battle.Squad.Leader;
        var reach = leader.Stride * Ticks.PerSecond * Outlook.Seconds;
        _outlook.Survey();

        var best = Vector2.Zero;
        var bestScore = float.NegativeInfinity;
        foreach (var direction in _choices)
        {
            if (!battle.Ground.IsFree(leader.Position + direction * ClearAhead)) continue;

            var score = _outlook.Score(leader.Position + direction * reach) + Steadiness * Vector2.Dot(direction, _direction);
            if (habits.Noise > 0) score += battle.Dice.Below(habits.Noise);
            if (score <= bestScore) continue;

            best = direction;
            bestScore = score;
        }

        return best;
    }

    private void CastIfWorthIt(Keeper keeper)
    {
        if (keeper.Energy < keeper.FullEnergy) return;

        var gap = battle.Targets.Nearest(Side.Creatures, keeper.Position)?.GapTo(keeper.Position) ?? float.PositiveInfinity;
        if (battle.Arms.IsWorthUsing(keeper.Ultimate, gap, HealsBelow)) battle.Arms.CastUltimate(keeper);
    }
}
