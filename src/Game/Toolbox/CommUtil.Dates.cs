using System.Globalization;

namespace Quillet.Game;

public static partial class CommUtil
{
    private const string Day = "yyyyMMdd";
    private const long LeastMilliseconds = 10_000_000_000;

    private static readonly string[] months = [
        "January", "February", "March", "April", "May", "June", "July", "August", "September", "October", "November", "December",
    ];

    /// <summary>From seconds, or from milliseconds when there are more than ten digits. The clock rules are those of that day.</summary>
    public static DateTime TimeStampToDateTime(long timeStamp) => XUtils.GetDateTime(Seconds(timeStamp));
    public static DateTime TimeStampToUTCDateTime(long timeStamp) => DateTime.UnixEpoch.AddSeconds(Seconds(timeStamp));
    public static long UTCDateTimeToTimeStamp(DateTime dt) => (long)(DateTime.SpecifyKind(dt, DateTimeKind.Utc) - DateTime.UnixEpoch).TotalSeconds;
    public static DateTime ConvertTime(string? timestring, DateTime defaultTime) => CUtils.ConvertTime(timestring, defaultTime);

    public static bool IsWorkDay(DateTime date) => date.DayOfWeek is not (DayOfWeek.Saturday or DayOfWeek.Sunday);
    public static string DateToStr(DateTime date) => date.ToString(Day, CultureInfo.InvariantCulture);

    // ---- a count that begins anew each day: "20240305:3" ----

    /// <summary>One more on that day. A text that is no such count stays as it is.</summary>
    public static string AddIntValue(string? datetimeInt, DateTime otherDate)
    {
        var day = DateToStr(otherDate);
        if (string.IsNullOrEmpty(datetimeInt)) return day + ":1";
        if (datetimeInt.Split(':') is not [var date, var count]) return datetimeInt;
        if (date != day) return day + ":1";
        return int.TryParse(count, CultureInfo.InvariantCulture, out var number) ? $"{date}:{number + 1}" : datetimeInt;
    }

    public static int GetIntValue(string? datetimeInt, DateTime otherDate) =>
        datetimeInt?.Split(':') is [var date, var count] && date == DateToStr(otherDate)
            && int.TryParse(count, CultureInfo.InvariantCulture, out var number)
            ? number
            : 0;

    public static string CountDownTime(TimeSpan ts) => new CountDownTime((int)ts.TotalSeconds).ToString();

    /// <summary>Empty for a month that there isn't.</summary>
    public static string GetMonthName(int month) => month is >= 1 and <= 12 ? months[month - 1] : "";
    public static string GetAbbreviatedMonthName(int month) =>
        month == 9 ? "SEPT" : GetMonthName(month) is { Length: > 0 } name ? name[..3].ToUpperInvariant() : "";

    private static long Seconds(long stamp) => stamp < LeastMilliseconds ? stamp : stamp / 1000;
}
