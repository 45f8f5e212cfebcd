namespace GameCenterPlugin;

/// <summary>The numbers of a creature's <c>AI</c>.</summary>
internal enum Tactic { Chase, KeepDistance, Charge, Stand }

/// <summary>A row of the mob table, with its attributes and its growth.</summary>
internal sealed class CreatureRule
{
    private readonly Attributes _values;

    /// <summary>From level 1 on.</summary>
    private readonly List<CDatasetMob_lvData> _growth = [];

    private CreatureRule(CDatasetMobData row, CDatasetAttributesData attributes, Rulebook rules)
    {
        Id = row.ID;
        MobType = row.MobType;
        IsBoss = row.HPBarOrder > 0;
        Tactic = (Tactic)row.AI;
        PassesThrough = row.MoveThrough != 0;
        IsFoe = row.Untarget == 0;

        Behavior = rules.Behavior(row.Behavior);
        Entrance = rules.Behavior(row.EnterBehavior);
        Touch = rules.Bullet(row.EverBullets.ElementAtOrDefault(0));
        BornBuffs = [.. ReadBuffs(row, rules)];

        var heirs = row.EndSummon.Select(id => Firing.Summon(rules.Creature(id), count: 1)).OfType<Firing>();
        AtDeath = [.. Firing.ReadAll(row.EndBulletScript, default, rules), .. heirs];

        _values = Attributes.Of(attributes);
        Tune(_values, row.AttackTune, row.DefendTune, row.HPMaxTune, row.MoveSpeedTune);

        // A creature that is drawn larger is also hit sooner.
        var scale = (row.RandomMini + row.RandomMax) / 2;
        if (scale > 0) _values[UnitAttribute.Radius] *= scale;

        while (rules.Tables.Find<CDatasetMob_lvData>(NextLevelId(attributes.GrowingType)) is { } level)
            _growth.Add(level);
    }

    public int Id { get; }

    /// <summary>0 common, 1 elite, 2 boss. It chooses the light that is left.</summary>
    public int MobType { get; }

    public bool IsBoss { get; }

    public Tactic Tactic { get; }

    /// <summary>Neither scenery nor other creatures are in its way.</summary>
    public bool PassesThrough { get; }

    /// <summary>It can be hit, and the field isn't clear while it lives.</summary>
    public bool IsFoe { get; }

    public BehaviorRule? Behavior { get; }

    public BehaviorRule? Entrance { get; }

    /// <summary>What touching it does to a keeper.</summary>
    public BulletRule? Touch { get; }

    public TimedBuff[] BornBuffs { get; }

    public Firing[] AtDeath { get; }

    /// <summary>None without attributes: it would stand out of reach for ever, and its wave never end.</summary>
    public static CreatureRule? Read(CDatasetMobData row, Rulebook rules) =>
        rules.Row<CDatasetAttributesData>(row.Attributes) is { } attributes ? new CreatureRule(row, attributes, rules) : null;

    /// <summary>Levels beyond the table's last count as the last.</summary>
    public void WriteValues(Attributes values, int level)
    {
        values.CopyFrom(_values);
        if (_growth.Count == 0) return;

        var growth = _growth[Math.Clamp(level, 1, _growth.Count) - 1];
        Tune(values, growth.AttackTune, growth.DefendTune, growth.HPMaxTune, growth.MoveSpeedTune);
    }

    private uint NextLevelId(int curve) => GlobalDefine.ToActorLvId((uint)curve, (uint)_growth.Count + 1);

    private static void Tune(Attributes values, float attack, float defence, float health, float speed)
    {
        values[UnitAttribute.Attack] *= Percent.Tune(attack);
        values[UnitAttribute.Defend] *= Percent.Tune(defence);
        values[UnitAttribute.HPMax] *= Percent.Tune(health);
        values[UnitAttribute.MoveSpeed] *= Percent.Tune(speed);
    }

    private static IEnumerable<TimedBuff> ReadBuffs(CDatasetMobData row, Rulebook rules)
    {
        foreach (var (index, id) in row.BornBuff.Index())
        {
            if (rules.Buff(id) is not { } buff) continue;

            var milliseconds = row.BornBuffTime.ElementAtOrDefault(index);
            yield return new TimedBuff(buff, milliseconds > 0 ? Ticks.OfMilliseconds(milliseconds) : Ticks.Forever);
        }
    }
}
