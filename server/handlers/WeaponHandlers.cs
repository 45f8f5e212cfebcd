/*
 * Lists the player's weapons and lets them level up, rank up, evolve, be locked or be taken apart.
 * Each change starts from Owned, which turns a guid into the player's weapon or refuses. RowOf and
 * NextRank then supply the table rows that set limits, costs and yields. Evolve and Disassemble
 * both give weapons up through UseUp, so the same protections hold for a material and for a weapon
 * taken apart.
 */
namespace LanternDrift.Server;

internal static class WeaponHandlers
{
    private const int WeaponsPerPacket = 800;

    public static void AddTo(Routes routes)
    {
        routes.Read<Weapon_GetInfo_CS>((turn, _) => List(turn));
        routes.On<Weapon_Upgrade_CS>(LevelUp);
        routes.On<Weapon_RankUp_CS>(RankUp);
        routes.On<Weapon_Evolution_CS>(Evolve);
        routes.On<Weapon_Lock_CS>(Lock);
        routes.On<Weapon_Disassemble_CS>(Disassemble);
        routes.Refuse(eMsgID.eMsg_Weapon_Create_CS);
    }

    private static Weapon_GetInfo_SC List(Turn turn) =>
        turn.InPackets(turn.Player.Weapons.Select(Messages.ToMessage), WeaponsPerPacket, (weapons, _, _) =>
            new Weapon_GetInfo_SC { ErrCode = eErrCode_Success, WeaponData = { weapons } });

    private static Weapon_Upgrade_SC LevelUp(Turn turn, Weapon_Upgrade_CS request)
    {
        var weapon = Owned(turn, request.Guid);
        Item?[] slots = [request.UseItem1, request.UseItem2, request.UseItem3, request.UseItem4, request.UseItem5];
        var experience = turn.SpendExperienceItems(slots, GlobalDefine.WeaponExpItems, eErrCode_Weapon_ItemError);
        Refusal.Unless(experience > 0, eErrCode_Weapon_NoAddExp);

        // Gives null where the table has no row for the level. The need depends on the weapon's
        // own row as well as on the level's, so it is worked out per weapon.
        long? NeedAt(uint level) =>
            turn.Tables.Find<CDatasetWeapon_lvData>(level) is { } row ? Formulas.WeaponNeedExp(RowOf(turn, weapon), row) : null;
        // The next rank's LV goes in as the limit; it is null when the weapon has no further rank.
        weapon.AddExperience(experience, NextRank(turn, weapon)?.LV, NeedAt, eErrCode_Weapon_LvTop);
        turn.Count(Deed.WeaponRaised);
        return new Weapon_Upgrade_SC { ErrCode = eErrCode_Success, WeaponData = weapon.ToMessage() };
    }

    private static Weapon_RankUp_SC RankUp(Turn turn, Weapon_RankUp_CS request)
    {
        var weapon = Owned(turn, request.Guid);
        // The row of the rank to be reached holds the price and the level: a weapon of rank 2
        // reads the row for rank 3.
        var next = NextRank(turn, weapon) ?? throw new Refusal(eErrCode_Weapon_RankTableNotFound);
        turn.RankUp(weapon, next.LV, next.CostItem, next.CostCount, GoldPrices.OfWeaponRank(turn.Tables, weapon.Rank + 1));
        return new Weapon_RankUp_SC { ErrCode = eErrCode_Success, WeaponData = weapon.ToMessage() };
    }

    private static Weapon_Evolution_SC Evolve(Turn turn, Weapon_Evolution_CS request)
    {
        var weapon = Owned(turn, request.Guid);
        var material = Owned(turn, request.GuidDelete);
        // A weapon used as its own material would be removed from the player and then evolved.
        Refusal.Unless(material.Guid != weapon.Guid, eErrCode_Weapon_SelfInvalid);
        Refusal.Unless(material.BaseId == weapon.BaseId, eErrCode_Weapon_ItemError);
        // The number of evolution skills is the limit: with 5 entries, a weapon at 4 can still
        // evolve and one at 5 is refused.
        Refusal.Unless(weapon.Evolution < RowOf(turn, weapon).EvolutionSkill.Count, eErrCode_Weapon_LvTop);

        // Only the material is tested for being locked or worn; the weapon that evolves may be
        // either. It gains one step, whatever the material's own evolution.
        UseUp(turn, material);
        weapon.Evolution++;
        return new Weapon_Evolution_SC
        {
            ErrCode = eErrCode_Success,
            Guid = weapon.Guid,
            GuidDelete = material.Guid,
            WeaponData = weapon.ToMessage(),
        };
    }

    private static Weapon_Lock_SC Lock(Turn turn, Weapon_Lock_CS request)
    {
        Owned(turn, request.Guid).Locked = request.Locked;
        return new Weapon_Lock_SC { ErrCode = eErrCode_Success, Guid = request.Guid, Locked = request.Locked };
    }

    private static Weapon_Disassemble_SC Disassemble(Turn turn, Weapon_Disassemble_CS request)
    {
        Refusal.Unless(request.Guid.Count > 0, eErrCode_Param);
        List<Reward> parts = [];
        foreach (var guid in request.Guid)
        {
            var weapon = Owned(turn, guid);
            var row = RowOf(turn, weapon);
            // The row is read first and the weapon removed within the loop, while the parts are
            // granted together after the last weapon has passed.
            UseUp(turn, weapon);
            parts.AddRange(Inventory.Pairs(row.TransformItem, row.TransformCount));
        }

        turn.Count(Deed.WeaponTakenApart, count: request.Guid.Count);
        return new Weapon_Disassemble_SC
        {
            ErrCode = eErrCode_Success,
            Guid = { request.Guid },
            ToItems = { turn.Grant(parts).ToPlainMessages() },
        };
    }

    private static void UseUp(Turn turn, SavedWeapon weapon)
    {
        Refusal.Unless(!weapon.Locked, eErrCode_Weapon_EvoLocked);
        // Removing a worn weapon would leave its actor's WeaponGuid pointing at nothing, which
        // SaveCheck.FindBrokenLink reports as damage when the save is read.
        Refusal.Unless(turn.Player.WearerOf(weapon.Guid) is null, eErrCode_Weapon_InTeam);
        // Records are compared by value, so it is the unique guid that makes Remove hit this
        // weapon and not a similar one.
        turn.Player.Weapons.Remove(weapon);
    }

    private static SavedWeapon Owned(Turn turn, ulong guid) =>
        turn.Player.WeaponOf(guid) ?? throw new Refusal(eErrCode_Weapon_ObjNotFound);

    private static CDatasetWeaponData RowOf(Turn turn, SavedWeapon weapon) => turn.Tables.Get<CDatasetWeaponData>(weapon.BaseId);

    /// <summary>
    /// Null means that there is no higher rank, and callers decide what follows: LevelUp goes on
    /// without a rank limit, RankUp refuses.
    /// </summary>
    private static CDatasetWeapon_rankData? NextRank(Turn turn, SavedWeapon weapon) =>
        turn.Tables.Find<CDatasetWeapon_rankData>(GlobalDefine.ToWeaponRankId(weapon.BaseId, weapon.Rank + 1));
}
