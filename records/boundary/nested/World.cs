#if BATTLE_LIBRARY
namespace GameCenterPlugin;
#else
namespace LanternDrift.Client;
#endif

partial class World
{
    /// <summary>What a battle reports to the client's world.</summary>
    public enum EventType
    {
        eStart = 1, eReadySuccessEnd, eSuccessEnd, eFailEnd, eOpenBox, ePortal, eDialogue,
        eCameraShake, eSwitchLeader, eBattleHint, eTip, eSelectSupport, eGuide,
    }

    /// <summary>The number of <see cref="EventType.eFailEnd"/>.</summary>
    public enum eFailType { ePlayerDead, eTimeout, eOther }

    /// <summary>Asks how much damage an actor has done with a weapon.</summary>
    public struct GetDamageSumData
    {
        public int actorID;
        public int weaponID;

        /// <summary>0 for a weapon that isn't owned.</summary>
        public ulong weaponGUID;

        public float damage;
    }

    public struct SendEventData
    {
        /// <summary>A <see cref="World.EventType"/>.</summary>
        public int EventType;

        public int num;

        /// <summary>The <see cref="SStr"/> of a tip's key. It lasts for the call.</summary>
        public NPtr ptr;
    }

    public struct SetCameraData
    {
        /// <summary>The id of the camera's animation.</summary>
        public int uid;

        /// <summary>In seconds.</summary>
        public float time;

        public float tilt;
        public float zoom;
    }

    /// <summary>The client counts these uids, apart from those of units.</summary>
    public struct BuildingDataParam
    {
        public ulong uid;
        public int id;
        public int lv;
        public int domainIndex;
        public GridTransform trans;
    }
}
