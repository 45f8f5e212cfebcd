namespace LanternDrift.Client;

/// <summary>What the screens of the draws ask about a lottery. All times go by the server's clock.</summary>
public static class LotteryExtension
{
    private static long ServerTime => MainSystem.Instance?.GetServerTime() ?? 0;

    public static CDatasetGacha_configData? Row(this Quel_Lottery? lottery) =>
        lottery is null ? null : GameDataManager.GetData<CDatasetGacha_configData>(lottery.LotteryId);

    public static bool HasExpired(this Quel_Lottery lottery) => IsOver((long)lottery.EndTime);

    /// <param name="endTime">In seconds since the epoch; 0 for a pool without an end.</param>
    public static bool IsOver(long endTime) => endTime >= 1 && endTime < ServerTime;

    /// <inheritdoc cref="IsOver"/>
    public static string TimeLeftText(long endTime)
    {
        if (endTime == 0) return "";
        if (IsOver(endTime)) return "0 Day(s) 0 Hour(s)";

        var left = TimeSpan.FromSeconds(endTime - ServerTime);
        return $"{left:dd} Day(s) {left:hh} Hour(s)";
    }

    public static string LocalTimeText(long secondsSinceEpoch)
    {
        var time = DateTimeOffset.FromUnixTimeSeconds(secondsSinceEpoch);
        return $"{TimeZoneInfo.ConvertTime(time, Time.Clock.LocalTimeZone):yyyy/MM/dd HH:mm}";
    }
}
