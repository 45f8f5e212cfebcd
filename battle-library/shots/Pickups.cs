namespace GameCenterPlugin;

/// <summary>What lies on the ground, and the leader's gathering of it.</summary>
internal sealed class Pickups(Battle battle)
{
    /// <summary>A pickup lies at least so long, to be seen and to get a view: the HUD counts only light with one.</summary>
    public const int SettlingTicks = 9;

    private const float Reach = 2.5f;

    /// <summary>With more lying around, new light joins the nearest of its kind.</summary>
    private const int Crowded = 150;

    private const int Capacity = 256;
    private const int MostInATick = 20;

    /// <summary>A second support would replace the open choice of the first, so the client gets time to stop the fight.</summary>
    private const int TicksBetweenChoices = 15;

    /// <summary>Each level opens a choice, and a victory shouldn't lie under a pile of them.</summary>
    private const int MostLevelsAfterWin = 2;

    private readonly Pool<Pickup> _pool = new(Capacity);
    private int _nextChoiceAt;

    public ReadOnlySpan<Pickup> All => _pool.All;

    public int LastTakenAt { get; private set; }

    public void Drop(BulletRule rule, Vector2 place, float rate = 1)
    {
        if (!IsOfUse(rule)) return;

        if (_pool.Count >= Crowded && rule.Gifts.Length == 0 && NearestOfKind(rule, place) is { } heap) heap.Rate += rate;
        else _pool.Take()?.Fall(battle.NewUid(), rule, battle.Ground.Inside(place), rate);
    }

    /// <summary>After a win everything is in reach, and after a loss nothing.</summary>
    public void Gather()
    {
        var takesAll = battle.Referee.Phase == Phase.Gathering;
        if (!takesAll && !battle.Referee.IsFighting) return;

        var leader = battle.Squad.Leader.Position;
        var lightReach = Reach * Percent.More(WidestGathering());
        var taken = 0;
        foreach (var pickup in All)
        {
            pickup.IsGone = ++pickup.Age > pickup.Rule.Motion.Life || !IsOfUse(pickup.Rule);
            if (pickup.IsGone || taken == MostInATick || !IsReady(pickup)) continue;

            var reach = pickup.Rule.Light > 0 ? lightReach : Reach;
            if (!takesAll && Vector2.DistanceSquared(pickup.Position, leader) > reach * reach) continue;

            Take(pickup);
            taken++;
        }

        _pool.Sweep();
    }

    /// <summary>For a win, after which all light flies in at once.</summary>
    public void DimWhatIsLeft()
    {
        var left = 0f;
        foreach (var pickup in All)
            left += pickup.Rule.Light * pickup.Rate;

        // Just short of one level more, which the next leg then begins with.
        var enough = battle.Experience.LightFor(MostLevelsAfterWin + 1) - 1;
        if (left <= enough) return;

        foreach (var pickup in All)
            pickup.Rate *= enough / left;
    }

    private bool IsReady(Pickup pickup) =>
        pickup.Age >= SettlingTicks && (!pickup.Rule.OpensChoice || battle.Now >= _nextChoiceAt);

    private bool IsOfUse(BulletRule rule) => !rule.OffersSupport || battle.Squad.CanTakeSupports;

    private float WidestGathering()
    {
        var widest = 0f;
        foreach (var keeper in battle.Squad.Members)
        {
            if (!keeper.IsGone) widest = Math.Max(widest, keeper.Values[BuffKeys.GatheringReach]);
        }

        return widest;
    }

    private void Take(Pickup pickup)
    {
        pickup.IsGone = true;
        pickup.WasTaken = true;
        LastTakenAt = battle.Now;
        if (pickup.Rule.OpensChoice) _nextChoiceAt = battle.Now + TicksBetweenChoices;

        battle.Experience.Gain(pickup.Rule.Light, pickup.Rate);
        foreach (var gift in pickup.Rule.Gifts)
            Give(gift, pickup.Rule);
    }

    private void Give(Gift gift, BulletRule pickup)
    {
        if (gift.Kind == GiftKind.Box) battle.News.Raise(World.EventType.eOpenBox, (int)gift.Amount);
        if (gift.Kind == GiftKind.Support) battle.News.Raise(World.EventType.eSelectSupport);

        foreach (var keeper in battle.Squad.Members)
        {
            if (keeper.IsGone) continue;
            if (gift.Kind == GiftKind.Heal) battle.Hits.Heal(keeper, keeper.FullHealth * gift.Amount / 100, shownAs: pickup);
            if (gift.Kind == GiftKind.Energy) keeper.AddEnergy(gift.Amount);
        }
    }

    private Pickup? NearestOfKind(BulletRule rule, Vector2 place)
    {
        Pickup? nearest = null;
        var shortest = float.PositiveInfinity;
        foreach (var pickup in All)
        {
            var distance = Vector2.DistanceSquared(pickup.Position, place);
            if (pickup.Rule != rule || distance >= shortest) continue;

            nearest = pickup;
            shortest = distance;
        }

        return nearest;
    }
}
