namespace GameCenterPlugin;

/// <summary>A weapon as the client hands it over.</summary>
/// <param name="Guid">0 for one that the player doesn't own.</param>
/// <param name="Level">What the roster has raised it to, like rank and evolution.</param>
/// <param name="ArsenalLevel">What the cards of this voyage have raised it to.</param>
internal readonly record struct WeaponSheet(
    int Id, uint ArsenalLevel = 1, ulong Guid = 0, uint Level = 1, uint Rank = 0, uint Evolution = 0);

/// <summary>A weapon or a support that a keeper holds.</summary>
internal sealed class Weapon(Keeper keeper) : Ability(keeper, skill: null)
{
    private CDatasetWeaponData _row;

    public WeaponSheet Sheet { get; private set; }

    /// <summary>Its buff is for the whole squad.</summary>
    public bool IsSupport => _row.WeaponType == (int)GlobalEnum.eWeaponType.CommonSupport;

    public bool IsMerged { get; private set; }

    /// <summary>Added to the keeper's attack for this weapon's bullets.</summary>
    public float ExtraAttack { get; private set; }

    /// <summary>The skills of the evolutions that it has reached.</summary>
    public SkillRule?[] Evolutions { get; private set; } = [];

    /// <summary>In this battle, and no more than its targets had left.</summary>
    public float DamageDealt { get; set; }

    /// <summary>False when there is no such weapon or level. A merge outlasts this.</summary>
    public bool Become(WeaponSheet sheet, Rulebook rules)
    {
        if (rules.Row<CDatasetWeaponData>(sheet.Id) is not { } row) return false;
        if (rules.Row<CDatasetArsenalData>(row.Arsenal + (int)Math.Max(1, sheet.ArsenalLevel) - 1) is not { } level) return false;

        IsMerged &= sheet.Id == Sheet.Id;
        if (!IsMerged) Skill = rules.Skill(level.SkillID);
        _row = row;
        Sheet = sheet;
        Evolutions = [.. row.EvolutionSkill.Take((int)sheet.Evolution).Select(rules.Skill)];

        var grown = rules.Tables.Find<CDatasetWeapon_lvData>(sheet.Level) ?? default;
        var rank = rules.Tables.Find<CDatasetWeapon_rankData>(GlobalDefine.ToWeaponRankId((uint)sheet.Id, sheet.Rank)) ?? default;
        ExtraAttack = grown.WeaponAttack * row.WeaponAttackTune / 100 + rank.WeaponAttack;
        return true;
    }

    /// <summary>False when the table doesn't pair the two.</summary>
    public bool MergeWith(int partnerId, Rulebook rules)
    {
        if (rules.Row<CDatasetArsenalData>(_row.Arsenal) is not { } first) return false;

        var mergedId = first.CombineArsenal.ElementAtOrDefault(first.CombineWeapon.IndexOf(partnerId));
        if (mergedId == 0 || rules.Row<CDatasetArsenalData>(mergedId) is not { } merged) return false;

        Skill = rules.Skill(merged.SkillID);
        IsMerged = true;
        return true;
    }
}
