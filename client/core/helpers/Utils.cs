using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

public static class Utils
{
    /// <summary>Texts measured in bytes of UTF-8, and formatting that doesn't throw.</summary>
    public static class StringHelper
    {
        public static int Length(string value) => Encoding.UTF8.GetByteCount(value);

        public static byte[] Bytes(string value) => Encoding.UTF8.GetBytes(value);

        public static bool IsEmpty([NotNullWhen(false)] string? data) => string.IsNullOrEmpty(data);

        public static bool Equals(string? txtLeft, string? txtRight) => txtLeft == txtRight;

        public static bool StartWith(string? txtLeft, string? startWith) =>
            txtLeft is not null && startWith is not null && txtLeft.StartsWith(startWith, StringComparison.Ordinal);

        /// <summary>The longest run of whole characters from the start that takes fewer than so many bytes.</summary>
        public static string ClipByBytes(string? str, int count)
        {
            var rest = str.AsSpan();
            while (!rest.IsEmpty)
            {
                var units = StringInfo.GetNextTextElementLength(rest);
                count -= Encoding.UTF8.GetByteCount(rest[..units]);
                if (count <= 0) break;
                rest = rest[units..];
            }

            return str?[..^rest.Length] ?? "";
        }

        public static string Format(string? format, params ReadOnlySpan<object?> args)
        {
            try
            {
                return string.Format(format!, args);
            }
            catch (Exception)
            {
                Log.Error($"Format error : {format}");
                return "";
            }
        }
    }

    public static class Time
    {
        /// <summary>Unix time by the device's own clock, rounded to the nearest second or millisecond.</summary>
        public static long GetTimeStamp(bool isSecond = true)
        {
            var span = Engine.Time.Clock.GetUtcNow() - DateTimeOffset.UnixEpoch;
            return Convert.ToInt64(isSecond ? span.TotalSeconds : span.TotalMilliseconds);
        }
    }
}
