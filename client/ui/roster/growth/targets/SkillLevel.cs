using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>One level of one of an actor's skills, and what the tables say of it.</summary>
public readonly record struct SkillLevel(uint ActorBaseId, eSkillType Type, uint Lv)
{
    public SkillLevel Next => this with { Lv = Lv + 1 };

    public CDatasetActor_skillData? Row =>
        GameDataManager.GetData<CDatasetActor_skillData>(GlobalDefine.ToActorSkillId(ActorBaseId, Type, Lv));

    /// <summary>Its name, texts and picture.</summary>
    public CDatasetSkillData? Skill => Row is { } row ? GameDataManager.GetData<CDatasetSkillData>(row.Skill) : null;

    /// <summary>The items that lead from this level to the next.</summary>
    public IReadOnlyList<ItemAmount> Costs => [.. ItemAmount.Pairs(Row?.CostItem, Row?.CostCount)];
}
