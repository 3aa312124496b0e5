namespace Quillet.Game;

/// <summary>Notices when the player has set the clock back by one day, to play a daily puzzle again.</summary>
public static class DailyClock
{
    /// <summary>
    /// False if the clock seems to have been set back by one day. Larger differences are accepted. Otherwise, a clock that was once far ahead would lock the
    /// puzzle for a long time.
    /// </summary>
    public static bool IsPlausible
    {
        get
        {
            var latestDay = LatestDayNumber;
            return DayNumber >= latestDay || DayNumber < latestDay - 1;
        }
    }

    /// <summary>The <see cref="DayNumber"/> of the latest day on which the player has opened the calendar.</summary>
    private static int LatestDayNumber
    {
        get => CPlayerPrefs.GetInt(PrefKeys.PlayerLogin_Daily);
        set => CPlayerPrefs.SetInt(PrefKeys.PlayerLogin_Daily, value);
    }

    /// <summary>Today's date as a number, which grows every day. Only the first day after a leap year has the same number as the day before.</summary>
    private static int DayNumber => DailyPuzzle.Today.DayOfYear + DailyPuzzle.Today.Year * 365;

    /// <summary>Remembers that the player has opened the calendar today.</summary>
    public static void SaveVisit()
    {
        if (IsPlausible) LatestDayNumber = DayNumber;
    }
}
