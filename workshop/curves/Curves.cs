namespace LanternDrift.Workshop;

/// <summary>The tables that nobody types, because they follow from a formula and from the keepers and weapons.</summary>
public static class Curves
{
    /// <summary>The tables whose rows are not what the curves say, as they should be.</summary>
    public static IEnumerable<Table> Outdated(Tables tables) =>
        from table in Derive(tables)
        where tables[table.Type] is not { } present || TableWriter.Format(present) != TableWriter.Format(table)
        select table;

    private static Table[] Derive(Tables tables)
    {
        var actors = tables.All<CDatasetActorData>();
        var weapons = tables.All<CDatasetWeaponData>()
            .Where(weapon => weapon.WeaponType < (int)GlobalEnum.eWeaponType.CommonWeapon);
        var (skills, bullets) = SkillLevels.Derive(tables);
        return
        [
            Table.Of([.. Levels.Actor()]),
            Table.Of([.. Levels.ActorEvolution()]),
            Table.Of([.. Levels.Weapon()]),
            Table.Of([.. Levels.Mob()]),
            Table.Of([.. Levels.Player()]),
            Table.Of([.. Levels.Battle()]),
            Table.Of([.. actors.SelectMany(Costs.ActorRanks)]),
            Table.Of([.. actors.SelectMany(Costs.ActorSkills)]),
            Table.Of([.. weapons.SelectMany(Costs.WeaponRanks)]),
            skills,
            bullets,
        ];
    }
}
