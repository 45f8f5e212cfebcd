namespace LanternDrift.Client;

/// <summary>One item of a lottery with its chance in a draw, leaving the pool's promises aside.</summary>
public readonly record struct GachaOdds(CDatasetItemData Item, double Percent)
{
    /// <summary>What an item weighs when the list of weights ends before it.</summary>
    private const int UnlistedWeight = 100;

    /// <summary>In the order of the lottery's drop. An item without a row is left out, though its weight counts.</summary>
    public static List<GachaOdds> Of(Quel_Lottery? lottery)
    {
        if (lottery.Row() is not { Drop: [var groupID, ..] }) return [];
        if (GameDataManager.GetData<CDatasetDrop_groupData>(groupID) is not { RandomDropID: [var dropID, ..] }) return [];

        return GameDataManager.GetData<CDatasetDropData>(dropID) is { } drop ? Of(drop) : [];
    }

    public static List<GachaOdds> Of(CDatasetDropData drop)
    {
        var weights = drop.Item.Select((_, i) => i < drop.Weights.Count ? drop.Weights[i] : UnlistedWeight).ToList();
        var sum = weights.Sum(static weight => (double)weight);

        List<GachaOdds> odds = [];
        foreach (var (itemID, weight) in drop.Item.Zip(weights))
        {
            if (GameDataManager.GetData<CDatasetItemData>(itemID) is { } item)
                odds.Add(new GachaOdds(item, sum > 0 ? weight * 100.0 / sum : 0));
        }

        return odds;
    }
}
