using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Records;

/// <summary>
/// Attributes and experience of actors and weapons. Roster, server and battle must get the same bits, so the order of the
/// operations matters, and × 0.01f is not ÷ 100.
/// </summary>
public static class Formulas
{
    /// <summary>Attack, defence and health: they grow with the level, and a weapon's share is shown apart.</summary>
    public static bool IsMain(eBattleAttr attr) => attr is eBattleAttr.Attack or eBattleAttr.Defend or eBattleAttr.HPMax;

    /// <summary>What an actor or a creature starts from, before any level or rank.</summary>
    public static float BaseValue(eBattleAttr attr, in CDatasetAttributesData attributes) => attributes.Of(attr);

    /// <summary>An actor's own share of any attribute. Add <see cref="WeaponValue"/> of its weapon for the whole.</summary>
    public static float ActorValue(
        IRecordSource tables, eBattleAttr attr, in CDatasetActorData actor, uint level, uint rank, uint evolution)
    {
        if (tables.Find<CDatasetAttributesData>(actor.Attributes) is not { } attributes) return 0;
        var rankBonus = ActorRank(tables, (uint)actor.ID, rank).Of(attr);
        if (!IsMain(attr)) return rankBonus + attributes.Of(attr);

        var levelId = GlobalDefine.ToActorLvId((uint)attributes.GrowingType, level);
        if (tables.Find<CDatasetActor_lvData>((int)levelId) is not { } levelRow) return 0;
        var evolutionRow = tables.Find<CDatasetActor_lv_evolutionData>((int)evolution) ?? default;
        var grown = attributes.Of(attr) * (levelRow.Of(attr) * 0.01f);
        return rankBonus + (evolutionRow.Of(attr) * 0.01f + 1) * grown;
    }

    /// <summary>The attributes to which that rank gives a bonus.</summary>
    public static HashSet<eBattleAttr> RankAttributes(IRecordSource tables, uint actorBaseId, uint rank)
    {
        var row = ActorRank(tables, actorBaseId, rank);
        return [.. Enum.GetValues<eBattleAttr>().Where(attr => row.Of(attr) != 0)];
    }

    /// <summary>0 for a level that has no row, whatever the rank gives.</summary>
    public static float WeaponValue(IRecordSource tables, eBattleAttr attr, in CDatasetWeaponData weapon, uint level, uint rank)
    {
        if (tables.Find<CDatasetWeapon_lvData>((int)level) is not { } levelRow) return 0;
        var rankRow = tables.Find<CDatasetWeapon_rankData>((int)GlobalDefine.ToWeaponRankId((uint)weapon.ID, rank)) ?? default;
        return rankRow.Of(attr) + levelRow.Of(attr) * (weapon.Of(attr) * 0.01f);
    }

    /// <summary>The experience that completes a level of this weapon.</summary>
    public static uint WeaponNeedExp(in CDatasetWeaponData weapon, in CDatasetWeapon_lvData level) =>
        (uint)MathF.Floor(weapon.EXPTune / 100f * level.EXP);

    /// <summary>0 when the weapon or the level has no row.</summary>
    public static uint WeaponNeedExp(IRecordSource tables, uint weaponBaseId, uint level) =>
        tables.Find<CDatasetWeaponData>((int)weaponBaseId) is { } weapon
        && tables.Find<CDatasetWeapon_lvData>((int)level) is { } row
            ? WeaponNeedExp(weapon, row)
            : 0;

    private static CDatasetActor_rankData ActorRank(IRecordSource tables, uint actorBaseId, uint rank) =>
        tables.Find<CDatasetActor_rankData>((int)GlobalDefine.ToActorRankId(actorBaseId, rank)) ?? default;
}
