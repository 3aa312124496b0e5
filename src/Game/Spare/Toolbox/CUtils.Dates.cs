namespace Quillet.Game;

// Helper methods for weeks, and for the days of the daily puzzle.
public static partial class CUtils
{
    private static readonly PerStage<DateTime> DailyPuzzleDayPerStage = new(static () => Stage.Clock.Now);

    /// <summary>The day whose puzzle the player is playing. This is today, unless the player has chosen another day in the calendar.</summary>
    public static DateTime DailyPuzzleDay { get => DailyPuzzleDayPerStage.Value; set => DailyPuzzleDayPerStage.Value = value; }

    public static DateTime GetFirstDailyPuzzleDay() => new(2017, 7, 7);
    public static DateTime GetLastDailyPuzzleDay() => GetFirstDailyPuzzleDay().AddDays(100);

    /// <summary>Returns the number of a day's week within the year. Week 1 contains 1 January, and weeks begin on Sunday.</summary>
    public static int GetWeekOfYear(DateTime day)
    {
        var daysBeforeFirstJanuary = (int)new DateTime(day.Year, 1, 1).DayOfWeek;
        return (daysBeforeFirstJanuary + day.DayOfYear - 1) / 7 + 1;
    }
}
