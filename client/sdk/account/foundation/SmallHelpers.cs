using System.Text;

namespace LanternDrift.Client.Sdk;

/// <summary>Unix time stamps and the device's calendar days.</summary>
public static class DateTimeHelper
{
    private static TimeZoneInfo Zone => Time.Clock.LocalTimeZone;

    public static DateTime GetDateTimeFromTimeStamp(long timeStamp) =>
        TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(timeStamp), Zone).DateTime;

    public static long GetTimeStampFromDate(DateTime dateTime) => (long)(ToUtc(dateTime) - DateTime.UnixEpoch).TotalSeconds;

    public static long GetNowTimeStamp() => Time.Clock.GetUtcNow().ToUnixTimeSeconds();

    public static bool IsMorrow(long pastTimeStamp) => DaysSince(pastTimeStamp) == 1;

    public static bool DoesExceedOneNaturalDay(long pastTimeStamp) => DaysSince(pastTimeStamp) >= 1;

    /// <param name="timestamp">Ticks since the year 1, not Unix time.</param>
    public static string TimestampToUtc(string timestamp)
    {
        if (long.TryParse(timestamp, out var ticks) && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks)
            return new DateTime(ticks).ToString("u");

        UniformLogger.Exception(nameof(DateTimeHelper), "", new FormatException($"\"{timestamp}\" is no count of ticks."));
        return "";
    }

    /// <summary>Five hours behind UTC, all year.</summary>
    public static DateTime ConvertToESTDateTime(DateTime rawDate) =>
        DateTime.SpecifyKind(ToUtc(rawDate).AddHours(-5), DateTimeKind.Unspecified);

    private static DateTime ToUtc(DateTime time) => time.Kind == DateTimeKind.Utc ? time : time - Zone.GetUtcOffset(time);

    private static int DaysSince(long timeStamp) =>
        (Time.Clock.GetLocalNow().Date - GetDateTimeFromTimeStamp(timeStamp).Date).Days;
}

public static class StringHelper
{
    /// <summary>In bytes of UTF-8.</summary>
    public static int Length(string value) => Encoding.UTF8.GetByteCount(value);

    public static byte[] Bytes(string value) => Encoding.UTF8.GetBytes(value);

    public static bool IsEmpty(string? data) => string.IsNullOrEmpty(data);

    public static bool IsEquals(string? left, string? right) => left == right;

    public static bool StartWith(string? left, string? prefix) =>
        left is not null && prefix is not null && left.StartsWith(prefix, StringComparison.Ordinal);
}

public static class ListExtend
{
    public static void AddAll<T>(this List<T> dest, List<T>? src) => dest.AddRange(src ?? []);

    /// <summary>An index outside the list changes nothing.</summary>
    public static void RemoveAtByOrder<T>(this List<T>? list, int index)
    {
        if (index >= 0 && index < list?.Count) list.RemoveAt(index);
    }
}
