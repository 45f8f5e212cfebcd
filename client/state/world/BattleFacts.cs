/*
 * Answers questions about a battle from the given world, the team and actor stores and the actors
 * in play. Nothing is cached, so an answer holds for the moment it is asked.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>Tells the analytics what they report of a battle.</summary>
internal sealed class BattleFacts(LogicWorld world) : IBattleFacts
{
    public Stage_Start_SC? StageStart => world._StageStartSC;

    /// <summary>
    /// Evaluated lazily: adding or removing candidates during the enumeration makes it throw.
    /// </summary>
    public IEnumerable<BattleChoice> Choices =>
        world._BattleSelectList.Select(card => new BattleChoice(card.ToActor, card.WeaponGUID, card.WeaponID, card.SupportItem));

    public IReadOnlyList<uint> MembersOf(uint teamId) => LogicTeam.Instance.DataMgrTeamId.Get(teamId)?.ActorId ?? [];

    public uint? LevelOf(uint actorId) => LogicActor.Instance.DataMgrBaseId.Get(actorId)?.Lv;

    public float? HpOf(uint actorId) => Actor.FindByID((int)actorId)?.GetValueFloat(UnitAttribute.HP, 1, 0);

    /// <summary>
    /// Null when the card's actor holds no such weapon, as with a card nobody has taken, whose
    /// ToActor is 0.
    /// </summary>
    public uint? ArsenalLevelOf(BattleChoice choice) =>
        world.GetArsenalWeaponData(choice.ToActor, choice.WeaponGUID, choice.WeaponID)?.Value.arsenalLV;
}
