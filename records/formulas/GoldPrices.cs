using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Records;

/// <summary>What ranks and skill levels cost in gold: the server takes it, and the screens show it.</summary>
public static class GoldPrices
{
    /// <summary>The variable that steps without a price read. <c>./check</c> sees to it that there is none.</summary>
    private const int NoPrice = 0;

    private const uint FirstRank = 1;
    private const uint FirstRaisedSkillLevel = 2;

    /// <param name="rank">The rank that is reached.</param>
    public static int OfActorRank(IRecordSource tables, uint rank) =>
        Of(tables, eVarIntKey.Actor_Rank_LV20, eVarIntKey.Actor_Rank_LV80, (long)rank - FirstRank);

    /// <inheritdoc cref="OfActorRank"/>
    public static int OfWeaponRank(IRecordSource tables, uint rank) =>
        Of(tables, eVarIntKey.Weapon_Rank_LV40, eVarIntKey.Weapon_Rank_LV80, (long)rank - FirstRank);

    /// <param name="level">The level that is reached.</param>
    public static int OfSkillLevel(IRecordSource tables, uint level) =>
        Of(tables, eVarIntKey.Actor_skillLV2, eVarIntKey.Actor_skillLV10, (long)level - FirstRaisedSkillLevel);

    /// <param name="step">0 for the first.</param>
    private static int Of(IRecordSource tables, eVarIntKey first, eVarIntKey last, long step)
    {
        var key = (long)first + step;
        var isPriced = step >= 0 && key <= (long)last;
        return tables.Find<CDatasetVar_intData>(isPriced ? (int)key : NoPrice)?.Value ?? 0;
    }
}
