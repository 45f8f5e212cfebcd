#if BATTLE_LIBRARY
namespace GameCenterPlugin;
#else
namespace LanternDrift.Client;
#endif

partial class LogicWorld
{
    /// <summary>A weapon in battle, as the client hands it to the battle library.</summary>
    public partial struct ArsenalWeaponData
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
    }
}
