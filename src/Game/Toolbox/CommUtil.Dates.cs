using System.Globalization;

namespace Quillet.Game;

// Helpers for dates, durations and daily counters.
public static partial class CommUtil
{
    private const string DayFormat = "yyyyMMdd";

    /// <summary>Time stamps from this number on are in milliseconds.</summary>
    private const long MinMilliseconds = 10_000_000_000;

    private static readonly string[] MonthNames = [
        "January", "February", "March", "April", "May", "June", "July", "August", "September", "October", "November", "December",
    ];

    /// <summary>Converts Unix time to local time.</summary>
    /// <param name="timeStamp">In seconds, or in milliseconds if it has more than ten digits.</param>
    public static DateTime TimeStampToDateTime(long timeStamp) => XUtils.GetDateTime(ToSeconds(timeStamp));

    public static DateTime TimeStampToUtc(long timeStamp) => DateTime.UnixEpoch.AddSeconds(ToSeconds(timeStamp));
    public static long UtcToTimeStamp(DateTime time) => (long)(DateTime.SpecifyKind(time, DateTimeKind.Utc) - DateTime.UnixEpoch).TotalSeconds;
    public static DateTime ConvertTime(string? text, DateTime fallback) => CUtils.ConvertTime(text, fallback);

    public static bool IsWeekday(DateTime date) => date.DayOfWeek is not (DayOfWeek.Saturday or DayOfWeek.Sunday);
    public static string FormatDay(DateTime date) => date.ToString(DayFormat, CultureInfo.InvariantCulture);

    // ---- counters that begin again every day. "20240305:3" means three times on 5 March 2024 ----

    /// <summary>Adds 1 to a counter. Starts a new one if it belongs to another day. A text that isn't a counter is returned unchanged.</summary>
    public static string IncreaseDailyCount(string? dailyCount, DateTime today)
    {
        var day = FormatDay(today);
        if (string.IsNullOrEmpty(dailyCount)) return day + ":1";
        if (dailyCount.Split(':') is not [var date, var count]) return dailyCount;
        if (date != day) return day + ":1";
        return int.TryParse(count, CultureInfo.InvariantCulture, out var number) ? $"{date}:{number + 1}" : dailyCount;
    }

    /// <summary>Returns today's count; 0 if the counter belongs to another day or can't be read.</summary>
    public static int GetDailyCount(string? dailyCount, DateTime today)
    {
        if (dailyCount?.Split(':') is not [var date, var count] || date != FormatDay(today)) return 0;
        return ParseInt(count, 0);
    }

    public static string FormatCountDown(TimeSpan duration) => new CountDownTime((int)duration.TotalSeconds).ToString();

    /// <summary>Returns the name of a month from 1 to 12; an empty text for other numbers.</summary>
    public static string GetMonthName(int month) => month is >= 1 and <= 12 ? MonthNames[month - 1] : "";

    /// <summary>Returns the first three letters of a month, such as "JAN", but "SEPT" for September.</summary>
    public static string GetAbbreviatedMonthName(int month)
    {
        if (month == 9) return "SEPT";
        return string.Concat(GetMonthName(month).Take(3)).ToUpperInvariant();
    }

    private static long ToSeconds(long timeStamp) => timeStamp < MinMilliseconds ? timeStamp : timeStamp / 1000;
}
