namespace GameCenterPlugin;

/// <summary>A character of the player's, in the squad. One who has fallen stays in it, and is back in the next leg.</summary>
internal sealed class Keeper : Unit
{
    private const int UsualFullEnergy = 100;

    private readonly Battle _battle;

    public Keeper(Battle battle, KeeperSheet sheet, CDatasetActorData row, Vector2 position) : base(Side.Squad)
    {
        var rules = battle.Rules;
        _battle = battle;
        TableId = row.ID;
        DefaultWeapon = row.DefaultWeapon;
        Entrance = rules.Behavior(row.EnterBehavior);
        BattleSkill = new Ability(this, sheet.Skill(GlobalEnum.eSkillType.Battle, rules));
        Ultimate = new Ability(this, sheet.Skill(GlobalEnum.eSkillType.Ultimate, rules));
        Passives =
        [
            sheet.Skill(GlobalEnum.eSkillType.Passive, rules),
            .. row.EvolutionSkill.Take((int)sheet.Evolution).Select(rules.Skill),
        ];

        FullEnergy = Ultimate.Skill is { Energy: > 0 } ultimate ? ultimate.Energy : UsualFullEnergy;
        AddEnergy(sheet.Energy);

        BaseValues.CopyFrom(sheet.Values(row, rules));
        BeginLife(battle.NewUid(), (int)sheet.Level, position, Vector2.UnitY);
    }

    public override int TableId { get; }

    public int DefaultWeapon { get; }

    public BehaviorRule? Entrance { get; }

    /// <summary>In the order in which it got them.</summary>
    public List<Weapon> Weapons { get; } = [];

    public Ability BattleSkill { get; }

    public Ability Ultimate { get; }

    public SkillRule?[] Passives { get; }

    public float Energy { get; private set; }

    public float FullEnergy { get; }

    /// <summary>Where the player has it aim, of length 1; null while it aims by itself.</summary>
    public Vector2? OrderedAim { get; set; }

    /// <summary>
    /// Where it faced at the end of the last tick. Its steps change its heading first, and then its enemies do.
    /// </summary>
    public Vector2 Stance { get; set; }

    public bool IsInvulnerable { get; set; }

    /// <summary>Until then no creature's touch reaches it.</summary>
    public int UntouchableUntil { get; set; }

    /// <summary>With weapons and skills alike.</summary>
    public float DamageDealt { get; set; }

    /// <summary>The first that it fights with.</summary>
    public Weapon? MainWeapon => Weapons.Find(static weapon => !weapon.IsSupport);

    public void AddEnergy(float amount) => Energy = Math.Clamp(Energy + amount, 0, FullEnergy);

    /// <summary>The energy of a hit, which buffs can raise.</summary>
    public void EarnEnergy(float amount) => AddEnergy(amount * Percent.More(Values[UnitAttribute.BattleEnergyRate]));

    public override float? Value(UnitAttribute key, bool withBuffs) => key switch
    {
        UnitAttribute.Energy => Energy,
        UnitAttribute.EnergyMax => FullEnergy,
        UnitAttribute.SkillCD => BattleSkill.Waited(_battle.Now),
        UnitAttribute.SkillCDMax => BattleSkill.Wait,
        UnitAttribute.BurstCD => Ultimate.Waited(_battle.Now),
        UnitAttribute.BurstCDMax => Ultimate.Wait,
        _ => base.Value(key, withBuffs),
    };
}
