/*
 * Fills the ranking from which the recommend button seats a team, with one key for each owned
 * actor that has a data row. Remake doesn't sort the keys, so Resort has to follow it.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The owned actors by rarity, then by level.</summary>
public sealed class RecommendSort_Actor : RecommendSort_Base
{
    public override void Remake()
    {
        _paramList.Clear();
        foreach (var actor in LogicActor.Instance.DataMgrBaseId.All)
        {
            if (GameDataManager.GetData<CDatasetActorData>(actor.Baseid) is not { } row) continue;

            var key = new RecommandSortParam { Guid = actor.Guid, BaseId = actor.Baseid, Time = actor.Time };
            // With a value of 0 the key is rarity times 1000 plus level: rarity 4 at level 20
            // gives 4020 and beats rarity 3 at level 90 with 3090.
            key.SetData((eRarity)row.Rarity, actor.Lv, recommandValue: 0);
            _paramList.Add(key);
        }
    }
}
