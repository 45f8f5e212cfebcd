namespace LanternDrift.Client;

/// <summary>The ways in which the battle's panels use a weapon's icon.</summary>
internal static class ArsenalIcons
{
    /// <summary>The weapon at a level of its arsenal, without stars and without its level outside the battle.</summary>
    public static void ShowPlain(this WeaponIconItem icon, ulong guid, int weaponID, uint arsenalLv)
    {
        icon.SetActive(true);
        icon.SetDataArsenal(guid, (uint)weaponID, arsenalLv);
        icon.SetRarity(0);
        icon.SetLV(0);
    }

    /// <summary>What the member carries now: a merged weapon in place of the one that it was made of.</summary>
    public static void ShowCarried(this WeaponIconItem icon, int actorID, LogicWorld.ArsenalWeaponData entry)
    {
        icon.ShowPlain(entry.weaponGUID, entry.baseid, entry.arsenalLV);

        var arsenalID = LogicWorld.Instance.GetArsenalID(actorID, entry.baseid);
        var isMerged = arsenalID != 0 && arsenalID != entry.arsenalID;
        if (isMerged) icon.ShowMerged(arsenalID);
    }

    /// <summary>What a merge makes.</summary>
    public static void ShowMerged(this WeaponIconItem icon, int arsenalID)
    {
        icon.SetupByArsenal(arsenalID);
        icon.SetWeaponType(0);
        icon.SetEquipActor(0);
        icon.SetLV(0);
    }
}
