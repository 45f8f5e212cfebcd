namespace LanternDrift.Client;

/// <summary>One draw with all that it gave. The server may spread it over several log entries of one time stamp.</summary>
public sealed class LotteryLogData
{
    public LotteryLogData(Quel_Lottery_Log log)
    {
        Data = log;
        PlayCount = log.PlayCount;
        AddRewards(log);
    }

    /// <summary>The draw's first entry.</summary>
    public Quel_Lottery_Log Data { get; }

    public ulong Timestamp => Data.Timestamp;

    public uint LotteryId => Data.LotteryId;

    public uint PlayCount { get; set; }

    public List<ItemEx> Rewards { get; } = [];

    /// <summary>Ignores an entry of another draw.</summary>
    public void AddRewards(Quel_Lottery_Log log)
    {
        if (log.Timestamp == Timestamp) Rewards.AddRange(log.OneGet.SelectMany(get => get.Rewards));
    }
}
