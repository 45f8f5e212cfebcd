namespace LanternDrift.Client;

public static class WornWeapons
{
    /// <summary>For each weapon that is worn now, by guid: the base id of its actor.</summary>
    public static Dictionary<ulong, uint> Collect()
    {
        Dictionary<ulong, uint> wearers = [];
        foreach (var actor in LogicActor.Instance.DataMgrBaseId.All)
        {
            if (actor.WeaponGuid != 0) wearers[actor.WeaponGuid] = actor.Baseid;
        }

        return wearers;
    }
}
