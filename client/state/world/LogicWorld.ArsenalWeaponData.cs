namespace LanternDrift.Client;

public sealed partial class LogicWorld
{
    // How the client fills in the weapon. Its fields stand where the battle library sees them too.
    public partial struct ArsenalWeaponData
    {
        /// <summary>Takes the values of an owned weapon from the start reply.</summary>
        public bool SetupByGUID(ulong guid)
        {
            weaponGUID = guid;
            if (GetWeaponObj(guid) is not { } weapon) return false;

            lv = weapon.Lv;
            exp = weapon.Exp;
            rank = weapon.Rank;
            time = weapon.Time;
            skilllv = weapon.Skilllv;
            return SetKind((int)weapon.Baseid);
        }

        /// <summary>Takes the values that the stage being played gives to the weapons found in it.</summary>
        public bool Setup(int id)
        {
            if (Instance._SectionDataNow is not { } section) return false;
            if (DefaultsOf(section.StageID) is not { } defaults) return false;

            this = new ArsenalWeaponData
            {
                lv = (uint)defaults.LV,
                rank = (uint)defaults.Rank,
                skilllv = (uint)defaults.EvoLV,
            };
            return SetKind(id);
        }

        internal bool SetKind(int id)
        {
            baseid = id;
            if (GameDataManager.GetData<CDatasetWeaponData>(id) is not { } row) return false;

            arsenalID = row.Arsenal;
            arsenalLV = GlobalDefine.DefaultArsenalLv;
            return true;
        }
    }
}
