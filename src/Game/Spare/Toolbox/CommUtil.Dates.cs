using System.Globalization;

namespace Quillet.Game;

// Helper methods for dates, and for counters that restart every day.
public static partial class CommUtil
{
    private const string DayFormat = "yyyyMMdd";

    /// <summary>Time stamps that are at least this large are in milliseconds, smaller ones in seconds.</summary>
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

    /// <summary>Adds 1 to a counter that restarts every day. Text that isn't such a counter is returned unchanged.</summary>
    public static string IncreaseDailyCount(string? dailyCount, DateTime today)
    {
        var day = FormatDay(today);
        if (string.IsNullOrEmpty(dailyCount)) return day + ":1";
        if (dailyCount.Split(':') is not [var date, var count]) return dailyCount;
        if (date != day) return day + ":1";
        return int.TryParse(count, CultureInfo.InvariantCulture, out var number) ? $"{date}:{number + 1}" : dailyCount;
    }

    /// <summary>Returns the value of a counter that restarts every day. Returns 0 if the counter is from another day or can't be read.</summary>
    public static int GetDailyCount(string? dailyCount, DateTime today)
    {
        if (dailyCount?.Split(':') is not [var date, var count] || date != FormatDay(today)) return 0;
        return ParseInt(count, 0);
    }

    public static string FormatCountDown(TimeSpan duration) => new CountDownTime((int)duration.TotalSeconds).ToString();

    /// <summary>Returns the English name of a month. Returns an empty text if the number isn't between 1 and 12.</summary>
    public static string GetMonthName(int month) => month is >= 1 and <= 12 ? MonthNames[month - 1] : "";

    /// <summary>Returns the short name of a month in capitals, such as "JAN" or "SEPT".</summary>
    public static string GetAbbreviatedMonthName(int month)
    {
        if (month == 9) return "SEPT";
        return string.Concat(GetMonthName(month).Take(3)).ToUpperInvariant();
    }

    private static long ToSeconds(long timeStamp) => timeStamp < MinMilliseconds ? timeStamp : timeStamp / 1000;
}
