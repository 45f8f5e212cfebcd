namespace GameCenterPlugin;

/// <summary>A row of the buff table, with the values of the skill that gives it filled in.</summary>
internal sealed class BuffRule
{
    public BuffRule(CDatasetBuffData row, ScriptValues values, Rulebook rules)
    {
        Id = row.ID;
        Group = row.PriorityGroup;
        Order = row.PriorityOrder;
        MostStacks = Math.Max(1, row.StackMax);
        Effect = row.FX;

        var commands = rules.Script(row.BehaviorScript, values, command => Read(command, rules));
        Bonuses = [.. commands.OfType<Bonus>()];
        Beats = [.. commands.OfType<Beat>()];
    }

    public int Id { get; }

    /// <summary>Of the buffs of a group only those of the highest <see cref="Order"/> work. 0 is no group.</summary>
    public int Group { get; }

    public int Order { get; }

    public int MostStacks { get; }

    /// <summary>What its bearer shows; 0 for nothing.</summary>
    public int Effect { get; }

    public Bonus[] Bonuses { get; }

    public Beat[] Beats { get; }

    public bool Outranks(BuffRule other) => Group != 0 && Group == other.Group && Order > other.Order;

    private static object? Read(Command command, Rulebook rules) => command switch
    {
        ("Add", [var key, var amount]) when BuffKeys.Contains((UnitAttribute)key) => new Bonus((UnitAttribute)key, amount),
        ("Tick", [var id, var seconds]) when rules.Bullet((int)id) is { } bullet =>
            new Beat(bullet, Math.Max(1, Ticks.Of(seconds))),
        _ => null,
    };

    public sealed record Bonus(UnitAttribute Key, float Amount);

    /// <summary>A bullet that is laid on the bearer again and again, so many ticks apart.</summary>
    public sealed record Beat(BulletRule Bullet, int Interval);
}
