namespace GameCenterPlugin;

/// <summary>Where creatures spawn: always where they can reach the leader, and never on top of the squad.</summary>
internal sealed class SpawnPlaces(Battle battle)
{
    private const float RingRadius = 7;
    private const float LineSpacing = 1.8f;

    /// <summary>How near to the leader a place on the rim may be.</summary>
    private const float NearestOnRim = 6;

    /// <summary>The same for a place that a wave asks for.</summary>
    private const float NearestAskedFor = 4.5f;

    /// <summary>How far inside the edge the rim runs.</summary>
    private const float RimInset = 0.6f;

    /// <summary>Where the coast takes the rim, each further try goes so much deeper.</summary>
    private const float InsetOfATry = 0.1f;

    private const int Tries = 24;

    /// <summary>How far from their caller the summoned may appear.</summary>
    private const float SummoningRadius = 2.5f;

    /// <param name="index">Which of the pack it is.</param>
    /// <param name="phase">From 0 to 1, the same for a whole wave: where its rings and lines begin.</param>
    public Vector2 InWave(WaveRule wave, Pack pack, int index, float phase)
    {
        var asked = pack.Formation switch
        {
            Formation.Ring => Leader + Geometry.Direction(360 * (phase + (float)index / pack.Count)) * RingRadius,
            _ when wave.BornIds.Length > 0 => battle.Plan.BornPoint(wave.BornIds[index % wave.BornIds.Length]),
            Formation.Line => OnRim(phase + (pack.PlaceInLine + index) * LineSpacing / RimLength, RimInset),
            _ => null,
        };
        return asked is { } place && IsFit(place, NearestAskedFor) ? place : AnywhereOnRim();
    }

    public Vector2 Around(Vector2 caller)
    {
        for (var i = 0; i < Tries; i++)
        {
            var place = caller + battle.Dice.Within(SummoningRadius);
            if (battle.Paths.IsReachable(place)) return place;
        }

        return AnywhereOnRim();
    }

    private Vector2 Leader => battle.Squad.Leader.Position;

    private float RimLength => 4 * (battle.Ground.HalfSize.X + battle.Ground.HalfSize.Y);

    public Vector2 AnywhereOnRim()
    {
        for (var i = 0; i < Tries; i++)
        {
            var place = OnRim(battle.Dice.Below(1f), RimInset + i * InsetOfATry);
            if (IsFit(place, NearestOnRim)) return place;
        }

        return battle.Paths.Farthest;
    }

    private bool IsFit(Vector2 place, float nearest) =>
        Vector2.Distance(place, Leader) >= nearest && battle.Paths.IsReachable(place);

    /// <param name="rounds">1 is once round the ground.</param>
    private Vector2 OnRim(float rounds, float inset)
    {
        const int Sides = 4;
        var sides = rounds % 1 * Sides;
        var along = sides % 1 * 2 - 1;
        var onSquare = (int)sides switch
        {
            0 => new Vector2(along, -1),
            1 => new Vector2(1, along),
            2 => new Vector2(-along, 1),
            _ => new Vector2(-1, -along),
        };
        return onSquare * (battle.Ground.HalfSize - new Vector2(inset));
    }
}
