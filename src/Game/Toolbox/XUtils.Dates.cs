using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Helper methods for dates. A time stamp is Unix time in seconds, unless stated otherwise. Local time is the time in the player's time zone.
/// </summary>
public static partial class XUtils
{
    // ---- time stamps ----

    /// <summary>The largest time stamp that is read as seconds. Larger numbers are read as milliseconds.</summary>
    private const long MaxSeconds = 9_999_999_999;

    public static long GetTimeStamp() => ToTimeStamp(Stage.Clock.UtcNow);

    /// <summary>Converts a time stamp in seconds to local time.</summary>
    public static DateTime GetDateTime(long timeStamp) => ToLocalDateTime(DateTimeOffset.UnixEpoch.AddSeconds(timeStamp));

    /// <summary>Converts a time stamp to local time. Numbers with more than ten digits are milliseconds, others are seconds.</summary>
    public static DateTime TimeStampToDateTime(long timeStamp) => ToLocalDateTime(FromTimeStamp(timeStamp));

    /// <summary>Converts a time stamp in seconds or milliseconds to local time. If the text isn't a number, it counts as 0.</summary>
    public static DateTime TimeStampToDateTime(string text)
    {
        // The first ten digits are the seconds. If there are more digits, they are milliseconds.
        var secondsText = text.Length > 10 ? text[..10] : text;
        return GetDateTime(long.TryParse(secondsText, out var seconds) ? seconds : 0);
    }

    private static long ToTimeStamp(DateTimeOffset time) => (long)Math.Round((time - DateTimeOffset.UnixEpoch).TotalSeconds);

    /// <summary>Converts a time stamp in seconds or milliseconds to a time in UTC.</summary>
    private static DateTimeOffset FromTimeStamp(long timeStamp)
    {
        var seconds = timeStamp > MaxSeconds ? timeStamp / 1000 : timeStamp;
        return DateTimeOffset.UnixEpoch.AddSeconds(Math.Clamp(seconds, DateTimeOffset.MinValue.ToUnixTimeSeconds(), MaxSeconds));
    }

    // ---- local time ----

    /// <summary>Returns how much time has passed since a local time. Takes changes to and from daylight saving time into account.</summary>
    public static TimeSpan GetTimeSince(DateTime localTime)
    {
        var elapsed = Stage.Clock.UtcNow - ToDateTimeOffset(localTime);
        // When daylight saving time ends, one hour occurs twice. If the time seems to be in the future, it belongs to the first occurrence.
        var isFirstOccurrence = elapsed < TimeSpan.Zero && Stage.Clock.TimeZone.IsAmbiguousTime(localTime);
        return isFirstOccurrence ? elapsed + TimeSpan.FromHours(1) : elapsed;
    }

    /// <summary>Returns the local time that was the given duration ago. The inverse of <see cref="GetTimeSince"/>.</summary>
    public static DateTime GetTimeAgo(TimeSpan elapsed) => ToLocalDateTime(Stage.Clock.UtcNow - elapsed);

    internal static DateTime ToLocalDateTime(DateTimeOffset time) =>
        TimeZoneInfo.ConvertTime(time, Stage.Clock.TimeZone).DateTime;

    /// <summary>Reads a date. If it contains no offset from UTC, it is a local time. Returns null if the text isn't a date.</summary>
    public static DateTimeOffset? ParseDateTimeOffset(string text)
    {
        if (!DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var time)) return null;
        return ToDateTimeOffset(time);
    }

    /// <summary>
    /// Converts a local time to a time with an offset from UTC. The smallest and the largest date mean "no date". They get no offset, because the
    /// result would be outside the range of dates.
    /// </summary>
    internal static DateTimeOffset ToDateTimeOffset(DateTime time)
    {
        if (time.Kind == DateTimeKind.Utc) return time;
        var localTime = DateTime.SpecifyKind(time, DateTimeKind.Unspecified);
        var offset = Stage.Clock.TimeZone.GetUtcOffset(localTime);
        var isNone = localTime < DateTime.MinValue + TimeSpan.FromDays(1) || localTime > DateTime.MaxValue - TimeSpan.FromDays(1);
        return new(localTime, isNone ? TimeSpan.Zero : offset);
    }
}
