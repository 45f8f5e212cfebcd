namespace LanternDrift.Client;

/// <summary>What one sector of the chest's wheel offers.</summary>
/// <param name="HitWeight">Its weight in the draw.</param>
/// <param name="ActorBaseId">The keeper whose arsenal holds the weapon.</param>
/// <param name="WeaponGuid">0 for a weapon that was found in battle and isn't owned.</param>
/// <param name="ArsenalLv">The weapon's level in this battle.</param>
public readonly record struct BoxRewardParam(
    BoxRewardParam.eType Type, float HitWeight, uint ActorBaseId, ulong WeaponGuid, uint WeaponBaseId, uint ArsenalLv)
{
    public enum eType { None, Weapon }

    /// <summary>The weapon at that level; null when the tables lack it.</summary>
    public CDatasetArsenalData? ArsenalRow =>
        Type == eType.Weapon && GameDataManager.GetData<CDatasetWeaponData>(WeaponBaseId) is { } weapon
            ? GameDataManager.GetData<CDatasetArsenalData>(weapon.Arsenal + (int)ArsenalLv - 1)
            : null;

    public bool IsSameWeapon(BoxRewardParam other) =>
        ActorBaseId == other.ActorBaseId && WeaponGuid == other.WeaponGuid && WeaponBaseId == other.WeaponBaseId;

    public override string ToString() => Type == eType.Weapon
        ? $"Type: {Type}, HitWeight: {HitWeight}, ActorBaseId: {ActorBaseId}, WeaponGuid: {WeaponGuid}, "
            + $"WeaponBaseId: {WeaponBaseId}, ArsenalLv: {ArsenalLv}"
        : "";
}
