namespace LanternDrift.Client;

public sealed partial class LogicWorld
{
    /// <summary>A weapon in battle. The battle library reads it byte for byte, so the order of its fields is fixed.</summary>
    public struct ArsenalWeaponData
    {
        /// <summary>0 for a weapon that comes from a table and isn't owned.</summary>
        public ulong weaponGUID;

        public int baseid;
        public uint lv;
        public uint exp;
        public uint rank;
        public ulong time;

        /// <summary>The evolution level.</summary>
        public uint skilllv;

        /// <summary>The arsenal row of level 1.</summary>
        public int arsenalID;

        public uint arsenalLV;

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
            if (Instance._SectionDataNow is not { } section || DefaultsOf(section.StageID) is not { } defaults) return false;
            this = new ArsenalWeaponData { lv = (uint)defaults.LV, rank = (uint)defaults.Rank, skilllv = (uint)defaults.EvoLV };
            return SetKind(id);
        }

        internal bool SetKind(int id)
        {
            baseid = id;
            if (WeaponRow(id) is not { } row) return false;
            arsenalID = row.Arsenal;
            arsenalLV = GlobalDefine.DefaultArsenalLv;
            return true;
        }
    }

    /// <summary>A merge in this battle: the actor's weapon, and the one that was merged into it.</summary>
    public record struct WeaponCombineData(int ActorID, int WeaponID, int CombineWeaponID);
}
