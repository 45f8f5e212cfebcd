#if BATTLE_LIBRARY
namespace GameCenterPlugin;
#else
namespace LanternDrift.Client;
#endif

partial class Actor
{
    public enum DamageStatus { eNormal, eCritical, eBlock }

    /// <summary>The value goes in as the default. Buff 0 asks for the value without buffs.</summary>
    public struct GetValueFloatData
    {
        /// <summary>A <see cref="UnitAttribute"/>.</summary>
        public int type;

        public int buff;
        public float value;
    }

    /// <inheritdoc cref="GetValueFloatData"/>
    public struct GetValueIntData
    {
        public int type;
        public int value;
    }

    /// <inheritdoc cref="GetValueFloatData"/>
    public struct GetValueInt64Data
    {
        public int type;
        public ulong value;
    }

    /// <summary>A hit on a unit, for its view.</summary>
    public struct HitMeData
    {
        /// <summary>The yaw in which the blow was heading, in degrees.</summary>
        public float fromDir;

        public int bulletID;

        /// <summary>Below 0 for healing.</summary>
        public float damage;

        /// <summary>A <see cref="DamageStatus"/>.</summary>
        public int damageStatus;
    }
}
