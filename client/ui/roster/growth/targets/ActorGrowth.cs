/*
 * Answers the questions of IGrowthTarget for one actor, known by its base id. Top levels, rank
 * checks and requests go through LogicActor, rank costs and experience come from the tables, and
 * attribute values from CalculateActor by way of AttrText. It holds nothing but the id, so State
 * and the rest are looked up at each call.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>How one actor grows.</summary>
public sealed class ActorGrowth(uint _baseId) : IGrowthTarget
{
    private static readonly eBattleAttr[] _showAttrList =
        [eBattleAttr.HPMax, eBattleAttr.Defend, eBattleAttr.Attack, eBattleAttr.Critical, eBattleAttr.CriticalDM];

    public GrowthState? State => LogicActor.Instance.DataMgrBaseId.Get(_baseId) is { } actor ? GrowthState.Of(actor) : null;

    public uint GetMaxLv() => LogicActor.GetMaxLv(_baseId);

    public uint GetMaxLv(uint rank) => LogicActor.GetMaxLv(_baseId, rank);

    public uint? GetNeedExp(uint lv)
    {
        if (GameDataManager.GetData<CDatasetActorData>(_baseId) is not { } row) return null;
        if (GameDataManager.GetData<CDatasetAttributesData>(row.Attributes) is not { } attributes) return null;

        // The actor's attributes row gives its growing type, and type and level together make the
        // key. Actors of one growing type therefore share their experience needs. A missing row
        // gives null, not 0.
        var levelId = GlobalDefine.ToActorLvId((uint)attributes.GrowingType, lv);
        return (uint?)GameDataManager.GetData<CDatasetActor_lvData>(levelId)?.EXP;
    }

    public RankStep? GetRankStep(uint rank) =>
        GameDataManager.GetData<CDatasetActor_rankData>(GlobalDefine.ToActorRankId(_baseId, rank)) is { } row
            ? RankStep.Of(row.LV, row.CostItem, row.CostCount)
            : null;

    public bool CanRankUp(uint nextRank) => LogicActor.CanRankUp(_baseId, nextRank);

    public AttrText GetAttr(eBattleAttr attr, GrowthState state) =>
        AttrText.OfActor(attr, _baseId, state.Lv, state.Rank, state.EvoLv);

    public IEnumerable<eBattleAttr> GetLevelAttrs(GrowthState after) => _showAttrList;

    /// <summary>
    /// HPMax and Attack are listed even if the rank leaves them alone, and Union drops doubles. If
    /// a rank changes Attack and Critical, the list holds those two and HPMax, sorted as UITools
    /// orders them.
    /// </summary>
    public IEnumerable<eBattleAttr> GetRankAttrs(GrowthState after) =>
        CalculateActor.GetRankModifyAttrs(_baseId, after.Rank)
            .Union([eBattleAttr.HPMax, eBattleAttr.Attack])
            .OrderBy(UITools.GetBattleAttrOrder);

    public void SendUpgrade(Dictionary<uint, uint> useItems) => LogicActor.Instance.SendUpgrade(_baseId, useItems);

    public void SendRankUp() => LogicActor.Instance.SendRankUp(_baseId);
}
