using System.Globalization;

namespace Quillet.Game;

/// <summary>What the word game's features share: dates here, the player's stored facts, lists and scenes in the other files.</summary>
public static partial class CUtils
{
    public const string DATETIME_FORMAT = "MM/dd/yyyy HH:mm:ss";

    private static readonly PerStage<DateTime> dailyChallenge = new(static () => Stage.Clock.Now);

    /// <summary>The day whose challenge is played: today, until another is chosen.</summary>
    public static DateTime DailyChallengeDateTime { get => dailyChallenge.Value; set => dailyChallenge.Value = value; }

    public static DateTime DailyChalengeFirstDay() => new(2017, 7, 7);
    public static DateTime DailyChalengeLastDay() => DailyChalengeFirstDay().AddDays(100);

    /// <summary>
    /// Any usual way to write a date, or else the fallback. The game writes the month first; older versions wrote some dates as the
    /// player does.
    /// </summary>
    public static DateTime ConvertTime(string? timestring, DateTime defaultTime) =>
        DateTime.TryParse(timestring, CultureInfo.InvariantCulture, out var time) || DateTime.TryParse(timestring, Stage.PlayerCulture, out time)
            ? time
            : defaultTime;

    /// <summary>Exactly in the pattern, or else the fallback.</summary>
    public static DateTime ConvertTimeNew(string? timestring, DateTime defaultTime, string pFormat) =>
        DateTime.TryParseExact(timestring, pFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : defaultTime;

    public static string DateTimeToString(DateTime pDateTime, string pFormat) => pDateTime.ToString(pFormat, CultureInfo.InvariantCulture);

    /// <summary>From Unix seconds. What is no number gives the present moment, up to the next whole second.</summary>
    public static DateTime UnixToDateTime(string? unixtime) => XUtils.GetDateTime(
        long.TryParse(unixtime, out var seconds) ? seconds : (long)Math.Ceiling(Stage.Clock.UtcNow.ToUnixTimeMilliseconds() / 1000d));

    /// <summary>Weeks run from Sunday to Saturday; the first one holds 1 January.</summary>
    public static int WeekOfYear(DateTime day) => ((int)new DateTime(day.Year, 1, 1).DayOfWeek + day.DayOfYear - 1) / 7 + 1;
}
