using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>How strongly something is recommended, as one number: a given value first, then rarity, then level.</summary>
public sealed class RecommandSortParam : SortParam
{
    /// <summary>The decimal digits that the level takes in that number.</summary>
    private const int _digitalLv = 3;

    private const int _digitalRarity = 3;

    private ulong _sortValue;

    public ulong Guid { get; set; }

    public void SetData(eRarity rarity, uint lv, int recommandValue)
    {
        var rarityUnit = (long)Math.Pow(10, _digitalLv);
        var valueUnit = (long)Math.Pow(10, _digitalLv + _digitalRarity);
        _sortValue = (ulong)(recommandValue * valueUnit + (int)rarity * rarityUnit + lv);
        SetValueUlong(_sortValue);
    }
}
