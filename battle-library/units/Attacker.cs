namespace GameCenterPlugin;

/// <summary>Whose a shot or a buff is. It outlasts its unit: a blast still hurts when the buoy has burst.</summary>
/// <param name="weapon">The one that the damage counts for; null for skills and for creatures.</param>
internal readonly struct Attacker(Unit unit, Weapon? weapon = null)
{
    private readonly Handle<Unit> _unit = new(unit);
    private readonly float _lastAttack = unit.Values[UnitAttribute.Attack];

    public Side Side { get; } = unit.Side;

    public Side EnemySide { get; } = unit.EnemySide;

    public int Level { get; } = unit.Level;

    public Weapon? Weapon { get; } = weapon;

    public Unit? Living => _unit.Living;

    /// <summary>Alive or dead; null once a creature is forgotten.</summary>
    public Unit? Known => _unit.Known;

    /// <summary>Of a creature that is forgotten only the attack is left.</summary>
    public Attributes Values => Known?.Values ?? Attributes.Nothing;

    public float Attack => (Known?.Values[UnitAttribute.Attack] ?? _lastAttack) + (Weapon?.ExtraAttack ?? 0);
}
