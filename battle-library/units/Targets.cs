namespace GameCenterPlugin;

/// <summary>Finds units of either side. Reaches go to a unit's edge; who is dead or still rising is never found.</summary>
internal sealed class Targets(Battle battle)
{
    /// <summary>Where the search for the nearest creature begins. It doubles until there is one.</summary>
    private const float FirstReach = 2;

    /// <summary>Adds all within reach to the list.</summary>
    public void Collect(Side side, Vector2 point, float reach, List<Unit> found)
    {
        if (side == Side.Creatures)
        {
            battle.Crowd.Collect(point, reach, found);
            return;
        }

        foreach (var keeper in battle.Squad.Members)
        {
            if (!keeper.IsGone && keeper.GapTo(point) <= reach) found.Add(keeper);
        }
    }

    public Unit? Nearest(Side side, Vector2 point)
    {
        if (side == Side.Squad) return battle.Squad.Nearest(point);
        if (battle.Creatures.Foes == 0) return null;

        var wholeGround = battle.Ground.HalfSize.Length() + point.Length();
        for (var reach = FirstReach; reach < wholeGround; reach *= 2)
        {
            if (battle.Crowd.Nearest(point, reach) is { } creature) return creature;
        }

        return battle.Crowd.Nearest(point, wholeGround);
    }

    /// <summary>Takes the unit whose centre is nearest out of a list that isn't empty.</summary>
    public static Unit TakeNearest(List<Unit> units, Vector2 point)
    {
        float Distance(int index) => Vector2.DistanceSquared(units[index].Position, point);

        var nearest = 0;
        for (var i = 1; i < units.Count; i++)
        {
            if (Distance(i) < Distance(nearest)) nearest = i;
        }

        return TakeAt(units, nearest);
    }

    /// <summary>Takes the unit with the smallest share of its health out of a list that isn't empty.</summary>
    public static Unit TakeMostWounded(List<Unit> units)
    {
        var worst = 0;
        for (var i = 1; i < units.Count; i++)
        {
            if (units[i].HealthShare < units[worst].HealthShare) worst = i;
        }

        return TakeAt(units, worst);
    }

    private static Unit TakeAt(List<Unit> units, int index)
    {
        var unit = units[index];
        units[index] = units[^1];
        units.RemoveAt(units.Count - 1);
        return unit;
    }
}
