namespace GameCenterPlugin;

/// <summary>Who fires, from where and in which direction.</summary>
internal readonly record struct Muzzle(Attacker Owner, Vector2 Position, Vector2 Aim)
{
    /// <summary>What later shots leave from. They stop when it is gone; without one they leave from this place.</summary>
    public Handle<Body>? Carrier { get; init; }

    /// <summary>How far <c>At</c> looks for targets. Without a range it means this place.</summary>
    public float? Range { get; init; }
}

/// <summary>Carries out firing commands: at once what is due at once, and later what has gaps between its shots.</summary>
internal sealed class Volleys(Battle battle)
{
    private readonly Volley[] _running = new Volley[battle.Plan.MostShots];
    private readonly List<Unit> _candidates = new(battle.Plan.MostCreatures + Squad.MostMembers);
    private int _count;

    /// <summary>A unit attacks or casts.</summary>
    public void Perform(Unit unit, BehaviorRule behavior, Weapon? weapon = null)
    {
        battle.News.Show(unit, behavior);
        var muzzle = new Muzzle(new Attacker(unit, weapon), unit.Position, unit.Aim);
        Fire(behavior.Firings, muzzle with { Carrier = new(unit), Range = behavior.Range });
    }

    public void Fire(Firing[] firings, in Muzzle muzzle)
    {
        if (!battle.Referee.IsFighting) return;

        foreach (var firing in firings)
        {
            var volley = new Volley { Firing = firing, Muzzle = muzzle, BeginsAt = battle.Now + Ticks.Of(firing.Delay) };
            if (FireThoseDue(ref volley) && _count < _running.Length) _running[_count++] = volley;
        }
    }

    public void Continue()
    {
        // From the end, since a shot may begin a volley of its own.
        for (var i = _count - 1; i >= 0; i--)
        {
            if (!FireThoseDue(ref _running[i])) _running[i] = _running[--_count];
        }
    }

    /// <summary>True while there is more to come.</summary>
    private bool FireThoseDue(ref Volley volley)
    {
        var firing = volley.Firing;
        var muzzle = volley.Muzzle;
        if (muzzle.Carrier is { } handle)
        {
            if (handle.Living is not { } carrier) return false;

            muzzle = muzzle with { Position = carrier.Position };

            // A fan keeps the aim that it began with; shots in a row aim anew.
            if (firing.AngleStep == 0) muzzle = muzzle with { Aim = carrier is Unit unit ? unit.Aim : carrier.Heading };
        }

        if (battle.Now < volley.BeginsAt) return true;

        switch (firing.Kind)
        {
            case FiringKind.At:
                LayDown(firing, muzzle);
                return false;
            case FiringKind.Summon:
                Summon(firing, muzzle);
                return false;
        }

        while (volley.Fired < firing.Count && battle.Now >= volley.BeginsAt + Ticks.Of(volley.Fired * firing.Gap))
        {
            var turn = Geometry.Direction(firing.FirstAngle + volley.Fired++ * firing.AngleStep);
            battle.Shots.Launch(firing.Bullet!, muzzle.Owner, muzzle.Position, Geometry.Turn(muzzle.Aim, turn));
        }

        return volley.Fired < firing.Count;
    }

    private void LayDown(Firing firing, in Muzzle muzzle)
    {
        var bullet = firing.Bullet!;
        if (muzzle.Range is not null) _candidates.Clear();

        for (var i = 0; i < firing.Count; i++)
        {
            var target = muzzle.Range is { } range ? NextTarget(bullet, muzzle, range)?.Position : null;
            var place = (target ?? muzzle.Position) + battle.Dice.Within(firing.Scatter);
            battle.Shots.Launch(bullet, muzzle.Owner, battle.Ground.Inside(place), muzzle.Aim);
        }
    }

    /// <summary>One after another, and from the first again when all have had their turn.</summary>
    private Unit? NextTarget(BulletRule bullet, in Muzzle muzzle, float range)
    {
        var side = bullet.Heals ? muzzle.Owner.Side : muzzle.Owner.EnemySide;
        if (_candidates.Count == 0) battle.Targets.Collect(side, muzzle.Position, range, _candidates);
        if (_candidates.Count == 0) return null;

        return bullet.Heals ? Targets.TakeMostWounded(_candidates) : Targets.TakeNearest(_candidates, muzzle.Position);
    }

    private void Summon(Firing firing, in Muzzle muzzle)
    {
        var origin = muzzle.Owner.Known is Creature caller ? caller.Origin : new SpawnOrigin(muzzle.Owner.Level, Group: null);
        for (var i = 0; i < firing.Count && battle.Creatures.HasRoom; i++)
            battle.Creatures.Spawn(firing.Creature!, origin, battle.Waves.Places.Around(muzzle.Position));
    }

    private struct Volley
    {
        public Firing Firing;
        public Muzzle Muzzle;
        public int BeginsAt;
        public int Fired;
    }
}
