/*
 * Fills the inherited sort key of one actor for the chosen criterion. The overload that takes an
 * actor reads rank, evolution and time gained from it, and passes the rest on to the overload that
 * works from plain numbers. Table fields and levels become whole numbers, and computed battle
 * attributes become floats. Neither overload sets BaseId or Time, on which CompareTo falls back
 * when values tie.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

public sealed class SortParamActor : SortParam
{
    public void SetAttrUsingSortBy(eSortByActor sortBy, in CDatasetActorData record, ActorObj? actor)
    {
        // Without an actor the key stays as it was, which on a fresh object is a whole 0.
        if (actor is null) return;
        switch (sortBy)
        {
            case eSortByActor.Rank: SetValueUlong(actor.Rank); break;
            case eSortByActor.EvoLv: SetValueUlong(actor.EvoLv()); break;
            case eSortByActor.GetTime: SetValueUlong(actor.Time); break;
            default: SetAttrUsingSortBy(sortBy, record, actor.Lv, actor.Rank, actor.EvoLv()); break;
        }
    }

    /// <summary>
    /// For any actor, owned or not. The key stays as it is when the actor's attributes or that level have no row.
    /// </summary>
    public void SetAttrUsingSortBy(eSortByActor sortBy, CDatasetActorData record, uint level, uint rank, uint evoLv)
    {
        if (GameDataManager.GetData<CDatasetAttributesData>(record.Attributes) is not { } attributes) return;
        var levelId = GlobalDefine.ToActorLvId((uint)attributes.GrowingType, level);
        // Only the row's existence counts here; its contents are not read.
        if (GameDataManager.GetData<CDatasetActor_lvData>(levelId) is null) return;

        switch (sortBy)
        {
            case eSortByActor.Lv: SetValueUlong(level); break;
            case eSortByActor.Rare: SetValueUlong((ulong)record.Rarity); break;
            case eSortByActor.DmgType: SetValueUlong((ulong)record.DMType); break;
            case eSortByActor.WeaponType: SetValueUlong((ulong)record.WeaponType); break;
            case eSortByActor.Hp: SetAttribute(eBattleAttr.HPMax); break;
            case eSortByActor.Defend: SetAttribute(eBattleAttr.Defend); break;
            case eSortByActor.Atk: SetAttribute(eBattleAttr.Attack); break;
            // Rank, EvoLv and GetTime end here when this overload is called directly, so BaseId
            // and Time decide.
            default: SetValueUlong(0); break;
        }

        void SetAttribute(eBattleAttr attr) => SetValueFloat(CalculateActor.GetAttr(attr, record, level, rank, evoLv).AttrValue);
    }
}
