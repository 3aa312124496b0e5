using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Helper methods for dates. The other parts of this class contain helpers for lists, colours, curved paths, scenes and the player's progress.
/// </summary>
public static partial class CUtils
{
    public const string DATETIME_FORMAT = "MM/dd/yyyy HH:mm:ss";

    private static readonly PerStage<DateTime> DailyPuzzleDayPerStage = new(static () => Stage.Clock.Now);

    /// <summary>The day whose puzzle the player is playing. This is today, unless the player has chosen another day in the calendar.</summary>
    public static DateTime DailyPuzzleDay { get => DailyPuzzleDayPerStage.Value; set => DailyPuzzleDayPerStage.Value = value; }

    public static DateTime GetFirstDailyPuzzleDay() => new(2017, 7, 7);
    public static DateTime GetLastDailyPuzzleDay() => GetFirstDailyPuzzleDay().AddDays(100);

    /// <summary>
    /// Reads a date. Accepts the format that the game writes, and the one of the player's language, which older versions wrote. Returns the fallback
    /// if the text isn't a date.
    /// </summary>
    public static DateTime ConvertTime(string? text, DateTime fallback)
    {
        if (DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time)) return time;
        return DateTime.TryParse(text, Stage.PlayerCulture, out time) ? time : fallback;
    }

    /// <summary>Reads a date in exactly the given format. Returns the fallback if the text has another format.</summary>
    public static DateTime ConvertTimeNew(string? text, DateTime fallback, string format) =>
        DateTime.TryParseExact(text, format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : fallback;

    public static string DateTimeToString(DateTime time, string format) => time.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>
    /// Converts Unix time in seconds to local time. If the text isn't a number, returns the current time, rounded up to a whole second.
    /// </summary>
    public static DateTime UnixToDateTime(string? text)
    {
        if (!long.TryParse(text, out var seconds)) seconds = (long)Math.Ceiling(Stage.Clock.UtcNow.ToUnixTimeMilliseconds() / 1000d);
        return XUtils.GetDateTime(seconds);
    }

    /// <summary>Returns the number of a day's week within the year. Week 1 contains 1 January, and weeks begin on Sunday.</summary>
    public static int GetWeekOfYear(DateTime day)
    {
        var daysBeforeFirstJanuary = (int)new DateTime(day.Year, 1, 1).DayOfWeek;
        return (daysBeforeFirstJanuary + day.DayOfYear - 1) / 7 + 1;
    }
}
