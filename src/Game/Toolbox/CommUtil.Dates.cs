using System.Globalization;

namespace Quillet.Game;

public static partial class CommUtil
{
    private const string DayFormat = "yyyyMMdd";

    /// <summary>Time stamps from this number on are in milliseconds.</summary>
    private const long MinMilliseconds = 10_000_000_000;

    private static readonly string[] months = [
        "January", "February", "March", "April", "May", "June", "July", "August", "September", "October", "November", "December",
    ];

    /// <summary>Converts Unix time to local time.</summary>
    /// <param name="timeStamp">In seconds, or in milliseconds if it has more than ten digits.</param>
    public static DateTime TimeStampToDateTime(long timeStamp) => XUtils.GetDateTime(ToSeconds(timeStamp));

    public static DateTime TimeStampToUtc(long timeStamp) => DateTime.UnixEpoch.AddSeconds(ToSeconds(timeStamp));
    public static long UtcToTimeStamp(DateTime dt) => (long)(DateTime.SpecifyKind(dt, DateTimeKind.Utc) - DateTime.UnixEpoch).TotalSeconds;
    public static DateTime ConvertTime(string? timestring, DateTime defaultTime) => CUtils.ConvertTime(timestring, defaultTime);

    public static bool IsWeekday(DateTime date) => date.DayOfWeek is not (DayOfWeek.Saturday or DayOfWeek.Sunday);
    public static string FormatDay(DateTime date) => date.ToString(DayFormat, CultureInfo.InvariantCulture);

    // ---- counters that start again each day, such as "20240305:3" ----

    /// <summary>Returns the counter increased by one, or a new one if it belongs to another day. A text that isn't a counter is returned unchanged.</summary>
    public static string IncreaseDailyCount(string? datetimeInt, DateTime otherDate)
    {
        var day = FormatDay(otherDate);
        if (string.IsNullOrEmpty(datetimeInt)) return day + ":1";
        if (datetimeInt.Split(':') is not [var date, var count]) return datetimeInt;
        if (date != day) return day + ":1";
        return int.TryParse(count, CultureInfo.InvariantCulture, out var number) ? $"{date}:{number + 1}" : datetimeInt;
    }

    public static int GetDailyCount(string? datetimeInt, DateTime otherDate) =>
        datetimeInt?.Split(':') is [var date, var count] && date == FormatDay(otherDate)
            && int.TryParse(count, CultureInfo.InvariantCulture, out var number)
            ? number
            : 0;

    public static string FormatCountDown(TimeSpan ts) => new CountDownTime((int)ts.TotalSeconds).ToString();

    /// <summary>Returns an empty text if the number isn't between 1 and 12.</summary>
    public static string GetMonthName(int month) => month is >= 1 and <= 12 ? months[month - 1] : "";

    public static string GetAbbreviatedMonthName(int month) =>
        month == 9 ? "SEPT" : GetMonthName(month) is { Length: > 0 } name ? name[..3].ToUpperInvariant() : "";

    private static long ToSeconds(long timeStamp) => timeStamp < MinMilliseconds ? timeStamp : timeStamp / 1000;
}
