namespace GameCenterPlugin;

internal enum ConditionKind { Enter, Time, Kill, Group, State }

/// <param name="Amount">Ticks, kills, or the count of a state.</param>
internal sealed record Condition(ConditionKind Kind, int Id = 0, int Amount = 0);

internal enum DeedKind { Start, State, Portal, Dialogue, Guide, Tip, Drop, Win, Lose }

/// <param name="Amount">What is added to a state, or the born point that a portal leads to.</param>
internal sealed record Deed(DeedKind Kind, int Id = 0, int Amount = 0)
{
    public WaveGroupRule? Group { get; init; }

    public BulletRule? Bullet { get; init; }

    public string? Text { get; init; }
}

/// <summary>A trigger with the circle that a scene gives it.</summary>
internal sealed record PlacedTrigger(TriggerRule Rule, Vector2 Position, float Radius);

/// <summary>A row of the trigger table: when all conditions hold, the deeds are done.</summary>
internal sealed class TriggerRule(CDatasetTriggerData row, Rulebook rules)
{
    public int Id { get; } = row.ID;

    public bool Repeats { get; } = row.Type == 1;

    public Condition[] Conditions { get; } = rules.Script(row.ConditionScript, default, ReadCondition);

    public Deed[] Deeds { get; } = rules.Script(row.BehaviorScript, default, command => ReadDeed(command, rules));

    private static Condition? ReadCondition(Command command) => command switch
    {
        ("Enter", []) => new Condition(ConditionKind.Enter),
        ("Time", [var seconds]) => new Condition(ConditionKind.Time, Amount: Ticks.Of(seconds)),
        ("Kill", [var mob, var count]) => new Condition(ConditionKind.Kill, (int)mob, (int)count),
        ("Group", [var group]) => new Condition(ConditionKind.Group, (int)group),
        ("State", [var id, var count]) => new Condition(ConditionKind.State, (int)id, (int)count),
        _ => null,
    };

    private static Deed? ReadDeed(Command command, Rulebook rules) => command switch
    {
        ("Start", [var id]) when rules.WaveGroup((int)id) is { } group => new Deed(DeedKind.Start) { Group = group },
        ("State", [var id, var amount]) => new Deed(DeedKind.State, (int)id, (int)amount),
        ("Portal", [var effect, var point]) => new Deed(DeedKind.Portal, (int)effect, (int)point),
        ("Dialogue", [var group]) => new Deed(DeedKind.Dialogue, (int)group),
        ("Guide", [var group]) => new Deed(DeedKind.Guide, (int)group),
        { Name: "Tip", Text: { } key } => new Deed(DeedKind.Tip) { Text = key },
        ("Drop", [var id]) when rules.Bullet((int)id) is { } bullet => new Deed(DeedKind.Drop) { Bullet = bullet },
        ("Win", []) => new Deed(DeedKind.Win),
        ("Lose", []) => new Deed(DeedKind.Lose),
        _ => null,
    };
}
