namespace LanternDrift.Client;

public sealed partial class LogicWorld
{
    /// <summary>A weapon in battle. The battle library reads it byte for byte, so the order of its fields is fixed.</summary>
    public struct ArsenalWeaponData
    {
        /// <summary>0 for a weapon that comes from a table and isn't owned.</summary>
        public ulong weaponGUID;

        public int baseid;
        public uint lv, exp, rank;
        public ulong time;

        /// <summary>The evolution level.</summary>
        public uint skilllv;

        /// <summary>The arsenal row of level 1.</summary>
        public int arsenalID;

        public uint arsenalLV;
    }
}
