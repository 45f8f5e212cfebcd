namespace LanternDrift.Client;

/// <summary>Fills in the weapon that the battle library is given.</summary>
public static class ArsenalWeaponSetup
{
    extension(ref LogicWorld.ArsenalWeaponData entry)
    {
        /// <summary>Takes the values of an owned weapon from the start reply.</summary>
        public bool SetupByGUID(ulong guid)
        {
            entry.weaponGUID = guid;
            if (LogicWorld.GetWeaponObj(guid) is not { } weapon) return false;

            entry.lv = weapon.Lv;
            entry.exp = weapon.Exp;
            entry.rank = weapon.Rank;
            entry.time = weapon.Time;
            entry.skilllv = weapon.Skilllv;
            return entry.SetKind((int)weapon.Baseid);
        }

        /// <summary>Takes the values that the stage being played gives to the weapons found in it.</summary>
        public bool Setup(int id)
        {
            if (LogicWorld.Instance._SectionDataNow is not { } section) return false;
            if (LogicWorld.DefaultsOf(section.StageID) is not { } defaults) return false;

            entry = new LogicWorld.ArsenalWeaponData
            {
                lv = (uint)defaults.LV,
                rank = (uint)defaults.Rank,
                skilllv = (uint)defaults.EvoLV,
            };
            return entry.SetKind(id);
        }

        internal bool SetKind(int id)
        {
            entry.baseid = id;
            if (GameDataManager.GetData<CDatasetWeaponData>(id) is not { } row) return false;

            entry.arsenalID = row.Arsenal;
            entry.arsenalLV = GlobalDefine.DefaultArsenalLv;
            return true;
        }
    }
}
