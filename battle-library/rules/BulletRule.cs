namespace GameCenterPlugin;

/// <summary>The numbers of a bullet's <c>DMMath</c>.</summary>
internal enum DamageMath { Attack, Fixed, PercentOfHealth, Healing }

internal enum GiftKind { Box, Support, Heal, Energy }

/// <summary>What a pickup gives beside light.</summary>
/// <param name="Amount">The box's id, percent of health, or energy.</param>
internal sealed record Gift(GiftKind Kind, float Amount = 0);

/// <summary>A buff and for how many ticks it is given.</summary>
internal readonly record struct TimedBuff(BuffRule Buff, int Duration);

/// <summary>A row of the bullet table: a shot, an area, a fuse or a pickup.</summary>
internal sealed class BulletRule
{
    private const int Enemies = 1;
    private const int OwnSide = 2;

    public BulletRule(CDatasetBulletData row, Rulebook rules)
    {
        Id = row.ID;
        HasModel = !row.Model.IsEmpty;
        Motion = Motion.Read(row.MovementScript, rules);
        AtBirth = Firing.ReadAll(row.BulletScript, default, rules);
        AtEnd = Firing.ReadAll(row.EndBulletScript, default, rules);

        Radius = Math.Max(0, row.Radius);
        HalfFan = row.FanAngle is > 0 and < 360 ? Geometry.Direction(row.FanAngle / 2) : null;
        HitsEnemies = (row.TargetFaction & Enemies) != 0;
        HitsOwnSide = (row.TargetFaction & OwnSide) != 0;
        MostTargets = Math.Max(0, row.MaxTarget);
        Jumps = Math.Max(0, row.BounceTarget);
        WallBounces = row.BounceCollision;
        Pulse = row.Pulse > 0 ? Math.Max(1, Ticks.OfMilliseconds(row.Pulse)) : 0;

        DamageMath = (DamageMath)row.DMMath;
        Power = row.BulletAttack;
        Formula = ReadFormula(row.Damage, rules);
        Element = row.DMType;
        Class = row.DMClass;
        Push = row.BackType == 1 ? row.Break : 0;
        Energy = row.BattleEnergy;
        Buffs = [.. ReadBuffs(row, rules)];

        Light = row.BattleEXP;
        Gifts = rules.Script(row.DropItemEvent, default, ReadGift);
        OffersSupport = Gifts.Any(gift => gift.Kind == GiftKind.Support);
        OpensChoice = OffersSupport || Gifts.Any(gift => gift.Kind == GiftKind.Box);
    }

    public int Id { get; }

    public bool HasModel { get; }

    public Motion Motion { get; }

    public Firing[] AtBirth { get; }

    public Firing[] AtEnd { get; }

    public float Radius { get; }

    /// <summary>The turn from its heading to the edge of its sector; null for a full circle.</summary>
    public Vector2? HalfFan { get; }

    public bool HitsEnemies { get; }

    public bool HitsOwnSide { get; }

    /// <summary>0 for no limit.</summary>
    public int MostTargets { get; }

    /// <summary>How often it goes on to another enemy once it has had its fill.</summary>
    public int Jumps { get; }

    public int WallBounces { get; }

    /// <summary>Ticks before it can hit the same target again; 0 for never.</summary>
    public int Pulse { get; }

    public DamageMath DamageMath { get; }

    /// <summary>Percent of the attack, unless <see cref="DamageMath"/> says otherwise.</summary>
    public float Power { get; }

    /// <summary>Arithmetic that takes the place of attack × power; null for most.</summary>
    public string? Formula { get; }

    /// <summary>1 to 6, or none.</summary>
    public int Element { get; }

    /// <summary>1 to 6, or none.</summary>
    public int Class { get; }

    /// <summary>How far it throws a target back. Below 0 it pulls.</summary>
    public float Push { get; }

    /// <summary>For its shooter, with each hit.</summary>
    public int Energy { get; }

    public TimedBuff[] Buffs { get; }

    /// <summary>The experience that it is worth as a pickup.</summary>
    public int Light { get; }

    public Gift[] Gifts { get; }

    public bool OffersSupport { get; }

    /// <summary>A chest or a support: the fight stops when it is taken.</summary>
    public bool OpensChoice { get; }

    public bool IsPickup => Light > 0 || Gifts.Length > 0;

    public bool Heals => DamageMath == DamageMath.Healing;

    private static IEnumerable<TimedBuff> ReadBuffs(CDatasetBulletData row, Rulebook rules)
    {
        foreach (var (id, seconds) in row.HitBuffID.Zip(row.HitBuffTime))
        {
            if (rules.Buff(id) is { } buff) yield return new TimedBuff(buff, Ticks.Of(seconds));
        }
    }

    private static Gift? ReadGift(Command command) => command switch
    {
        ("Box", [var id]) => new Gift(GiftKind.Box, id),
        ("Support", []) => new Gift(GiftKind.Support),
        ("Heal", [var percent]) => new Gift(GiftKind.Heal, percent),
        ("Energy", [var amount]) => new Gift(GiftKind.Energy, amount),
        _ => null,
    };

    private static string? ReadFormula(string text, Rulebook rules)
    {
        if (text == "") return null;
        try
        {
            Arithmetic.Evaluate(text);
            return text;
        }
        catch (FormatException unreadable)
        {
            rules.Warn($"A damage formula was ignored: {unreadable.Message}");
            return null;
        }
    }
}
