namespace GameCenterPlugin;

/// <summary>The scene's triggers, the counters that they raise, and the props that come and go with those.</summary>
internal sealed class Triggers
{
    private readonly Battle _battle;
    private readonly Dictionary<int, int> _states = new(capacity: 32);

    /// <summary>For each trigger: it has fired, and may not again yet.</summary>
    private readonly bool[] _isSpent;

    private readonly bool[] _isPropShown;

    public Triggers(Battle battle)
    {
        _battle = battle;
        _isSpent = new bool[battle.Plan.Triggers.Length];
        _isPropShown = new bool[battle.Plan.Props.Length];
        CanWin = battle.Plan.Triggers.Any(trigger => trigger.Rule.Deeds.Any(deed => deed.Kind == DeedKind.Win));
        UpdateProps();
    }

    public bool CanWin { get; }

    public int State(int id) => _states.GetValueOrDefault(id);

    /// <summary>A trigger that repeats fires each time its conditions come to hold, not for as long as they do.</summary>
    public void Check()
    {
        for (var i = 0; i < _isSpent.Length && _battle.Referee.IsFighting; i++)
        {
            var trigger = _battle.Plan.Triggers[i];
            if (_isSpent[i] && !trigger.Rule.Repeats) continue;

            var holds = Holds(trigger);
            if (holds && !_isSpent[i]) Fire(trigger);
            _isSpent[i] = holds;
        }
    }

    public void RemoveProps()
    {
        for (var i = 0; i < _isPropShown.Length; i++)
            ShowProp(i, false);
    }

    private bool Holds(PlacedTrigger trigger)
    {
        foreach (var condition in trigger.Rule.Conditions)
        {
            var holds = condition.Kind switch
            {
                ConditionKind.Enter => HasVisitor(trigger),
                ConditionKind.Time => _battle.Now >= condition.Amount,
                ConditionKind.Kill => _battle.Creatures.Kills(condition.Id) >= condition.Amount,
                ConditionKind.Group => _battle.Waves.IsBeaten(condition.Id),
                ConditionKind.State => State(condition.Id) >= condition.Amount,
                _ => false,
            };
            if (!holds) return false;
        }

        return true;
    }

    /// <summary>Whoever stands on the ring's edge has come.</summary>
    private bool HasVisitor(PlacedTrigger trigger) =>
        _battle.Squad.Nearest(trigger.Position) is { } keeper
        && Vector2.Distance(keeper.Position, trigger.Position) <= trigger.Radius + keeper.Radius;

    private void Fire(PlacedTrigger trigger)
    {
        AddToState(trigger.Rule.Id, 1);
        foreach (var deed in trigger.Rule.Deeds)
        {
            switch (deed.Kind)
            {
                case DeedKind.Start: _battle.Waves.Start(deed.Group); break;
                case DeedKind.State: AddToState(deed.Id, deed.Amount); break;
                case DeedKind.Portal: Portal(effect: deed.Id, point: deed.Amount); break;
                case DeedKind.Dialogue: _battle.News.Raise(World.EventType.eDialogue, deed.Id); break;
                case DeedKind.Guide: _battle.News.Raise(World.EventType.eGuide, deed.Id); break;
                case DeedKind.Tip: _battle.News.Raise(World.EventType.eTip, text: deed.Text); break;
                case DeedKind.Drop: Drop(deed.Bullet!, trigger.Position); break;
                case DeedKind.Win: _battle.Referee.Win(); break;
                case DeedKind.Lose: _battle.Referee.Lose(World.eFailType.eOther); break;
            }
        }
    }

    private void Portal(int effect, int point)
    {
        if (_battle.Plan.BornPoint(point) is { } place) _battle.March.PutAt(place);
        _battle.News.Raise(World.EventType.ePortal, effect);
    }

    private void Drop(BulletRule bullet, Vector2 place) =>
        _battle.Shots.Launch(bullet, new Attacker(_battle.Squad.Leader), place, Vector2.UnitX);

    private void AddToState(int id, int amount)
    {
        _states[id] = State(id) + amount;
        UpdateProps();
    }

    private void UpdateProps()
    {
        for (var i = 0; i < _isPropShown.Length; i++)
        {
            var prop = _battle.Plan.Props[i];
            ShowProp(i, prop.IsShownAt(State(prop.StateId)));
        }
    }

    private void ShowProp(int index, bool shown)
    {
        if (_isPropShown[index] == shown) return;

        _isPropShown[index] = shown;
        var footprint = _battle.Plan.Props[index].Footprint;
        if (shown) _battle.Ground.Occupy(footprint);
        else _battle.Ground.Vacate(footprint);
    }
}
