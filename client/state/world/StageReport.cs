/*
 * Builds the completion message that LogicWorld keeps and sends after a section is swept or
 * fought. Both entry points copy the accepted start through Heading; a sweep then returns the
 * start's own weapon lists, while a battle reads its figures from the live World, the actors and
 * the arsenals in LogicWorld. OfBattle therefore has to run before the battle scene is torn down.
 */
namespace LanternDrift.Client;

/// <summary>Writes the report of a won section.</summary>
internal static class StageReport
{
    private const int AllMobs = 0;

    /// <summary>A sweep hands back what the start carried. The server knows it by the missing battle level.</summary>
    public static Stage_Complete_CS OfSweep(Stage_Start_SC start) => new(Heading(start))
    {
        KillCount = 0,
        TimeSpend = 0,
        ArsenalActorId = { start.ArsenalActorId },
        ArsenalGuid = { start.ArsenalGuid },
        ArsenalLv = { start.ArsenalLv },
        ArsenalDamage = { start.ArsenalDamage },
        DefaultActorId = { start.DefaultActorId },
        DefaultId = { start.DefaultId },
        DefaultLv = { start.DefaultLv },
        DefaultDamage = { start.DefaultDamage },
        ArsenalMerge = { start.ArsenalMerge },
        LeaderActorId = start.LeaderActorId,
    };

    public static Stage_Complete_CS OfBattle(Stage_Start_SC start, LogicWorld state, World world)
    {
        var level = World.GetBattleLevelC.DoOut(world);
        var report = new Stage_Complete_CS(Heading(start))
        {
            BattleLv = (uint)level.v0,
            BattleExp = (uint)level.v1,
            KillCount = (uint)World.GetMobKillCountC.DoInOut(world, AllMobs, 0).v1,
            TimeSpend = (uint)World.GetUpdateTimeC.DoOut(world).v0,
            Others = { start.ActorFixData.Select(EnergyOf) },
        };
        if (Actor.MyActor is { } leader) report.LeaderActorId = (uint)leader._ID;

        foreach (var (actorID, arsenal) in state._ActorArsenals)
        {
            foreach (var weapon in arsenal.Select(box => box.Value))
                AddWeapon(report, actorID, weapon, DamageOf(state, world, actorID, weapon));
        }

        // Each merge becomes three consecutive numbers in one flat list, so two merges give six
        // entries and the order inside a triple matters.
        foreach (var merge in state._WeaponCombineData.Select(box => box.Value))
            report.ArsenalMerge.AddRange([merge.ActorID, merge.WeaponID, merge.CombineWeaponID]);
        return report;
    }

    private static Stage_Complete_CS Heading(Stage_Start_SC start) => new()
    {
        TeamId = start.TeamId,
        BlockId = start.BlockId,
        StageId = start.StageId,
        OrderId = start.OrderId,
        Passed = 1,
        AddExp = 0,
    };

    /// <summary>
    /// An actor that can't be found reports 0 instead of being skipped, which keeps one entry per
    /// ActorFixData row, in the same order.
    /// </summary>
    private static int EnergyOf(ActorObj actor) =>
        (int)(Actor.FindByID((int)actor.Baseid)?.Value(UnitAttribute.Energy) ?? 0);

    /// <summary>Over the whole run: the earlier sections and this one.</summary>
    private static int DamageOf(LogicWorld state, World world, int actorID, LogicWorld.ArsenalWeaponData weapon)
    {
        var now = world.DamageOf(actorID, weapon);
        // Adding as long and then saturating stops a wrap to negative: 2,000,000,000 before plus
        // 500,000,000 now reports 2,147,483,647.
        return int.CreateSaturating((long)state.GetPreDamage(actorID, weapon.baseid, weapon.weaponGUID) + (int)now);
    }

    private static void AddWeapon(Stage_Complete_CS report, int actorID, LogicWorld.ArsenalWeaponData weapon, int damage)
    {
        var owned = weapon.weaponGUID != 0;
        // The four lists are parallel, one index per weapon, so every add below must happen
        // together. A weapon with GUID 0 goes to the default lists under its baseid.
        var (actors, ids, levels, damages) = owned
            ? (report.ArsenalActorId, report.ArsenalGuid, report.ArsenalLv, report.ArsenalDamage)
            : (report.DefaultActorId, report.DefaultId, report.DefaultLv, report.DefaultDamage);
        actors.Add((uint)actorID);
        ids.Add(owned ? weapon.weaponGUID : (ulong)weapon.baseid);
        levels.Add(weapon.arsenalLV);
        damages.Add(damage);
    }
}
