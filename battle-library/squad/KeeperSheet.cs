namespace GameCenterPlugin;

/// <summary>How far a keeper has been raised, and the weapon that it wears.</summary>
internal sealed record KeeperSheet(int ActorId)
{
    public uint Level { get; init; } = 1;

    public uint Rank { get; init; }

    public uint Evolution { get; init; }

    public uint UltimateLevel { get; init; } = 1;

    public uint BattleSkillLevel { get; init; } = 1;

    public uint PassiveLevel { get; init; } = 1;

    /// <summary>0 for none.</summary>
    public int WeaponId { get; init; }

    public uint WeaponLevel { get; init; } = 1;

    public uint WeaponRank { get; init; }

    /// <summary>What is left from the last leg.</summary>
    public int Energy { get; init; }

    /// <summary>The values that the roster shows for this keeper, and those that only a battle needs.</summary>
    public Attributes Values(in CDatasetActorData actor, Rulebook rules)
    {
        var tables = rules.Tables;
        var values = Attributes.Of(rules.Row<CDatasetAttributesData>(actor.Attributes) ?? default);
        var weapon = tables.Find<CDatasetWeaponData>(WeaponId) ?? default;
        foreach (var attr in Enum.GetValues<GlobalEnum.eBattleAttr>())
        {
            values[CalculateCommon.ToUnitAttr(attr)] = Formulas.ActorValue(tables, attr, actor, Level, Rank, Evolution)
                + Formulas.WeaponValue(tables, attr, weapon, WeaponLevel, WeaponRank);
        }

        var rank = tables.Find<CDatasetActor_rankData>(GlobalDefine.ToActorRankId((uint)ActorId, Rank)) ?? default;
        var weaponLevel = tables.Find<CDatasetWeapon_lvData>(WeaponLevel) ?? default;
        var weaponRank = tables.Find<CDatasetWeapon_rankData>(GlobalDefine.ToWeaponRankId((uint)WeaponId, WeaponRank)) ?? default;
        values[UnitAttribute.Heal] += rank.Heal + weaponRank.Heal;
        values[UnitAttribute.Block] += rank.Block + weaponRank.Block + weaponLevel.Block * weapon.BlockTune / 100;
        values[UnitAttribute.DMReduced] += weaponLevel.DMReduced * weapon.DMReducedTune / 100;
        values[UnitAttribute.HPRecover] += rank.HPRecover + weaponRank.HPRecover
            + weaponLevel.HPRecover * weapon.HPRecoverTune / 100;
        return values;
    }

    /// <summary>A level of 0 counts as the first.</summary>
    public SkillRule? Skill(GlobalEnum.eSkillType type, Rulebook rules)
    {
        var level = type switch
        {
            GlobalEnum.eSkillType.Battle => BattleSkillLevel,
            GlobalEnum.eSkillType.Ultimate => UltimateLevel,
            _ => PassiveLevel,
        };
        var key = GlobalDefine.ToActorSkillId((uint)ActorId, type, Math.Max(1, level));
        return rules.Row<CDatasetActor_skillData>((int)key) is { } row ? rules.Skill(row.Skill) : null;
    }
}
