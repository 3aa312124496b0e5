namespace Quillet.Game;

/// <summary>Stores the days on which the player has played, in chronological order.</summary>
public sealed class LocalInfo
{
    private const string LoginDaysKey = "CPlayerLoginDay";
    private const int CheckedDayCount = 5;

    private readonly List<string> loginDays = UPlayerPrefs.GetObject<List<string>>(LoginDaysKey, []);

    public LocalInfo() => RecordLoginDay();

    /// <summary>Adds today to the days on which the player has played. Also called whenever the map opens, since the game may run for days.</summary>
    public void RecordLoginDay()
    {
        var today = UPlayerPrefs.ToInvariantString(Stage.Clock.Now.Date);
        if (loginDays.Contains(today)) return;
        loginDays.Add(today);
        UPlayerPrefs.SetObject(LoginDaysKey, loginDays);
    }

    public int GetTotalLoginDays() => loginDays.Count;

    /// <summary>Whether the player has played in the week that contains <paramref name="time"/>. Only the latest days are checked.</summary>
    public bool GetTimeWeekHasLogin(DateTime time) => loginDays.TakeLast(CheckedDayCount)
        .Select(static day => CUtils.ConvertTime(day, DateTime.MinValue))
        .Any(day => day != DateTime.MinValue && IsInSameWeek(day, time));

    /// <summary>Whether a date lies in the week of <paramref name="weekDate"/>, or later. Weeks begin on Monday.</summary>
    public bool IsInSameWeek(DateTime date, DateTime weekDate)
    {
        // The number of the weekday, from 1 for Monday to 7 for Sunday.
        var weekday = weekDate.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)weekDate.DayOfWeek;
        return (weekDate - date).TotalDays < weekday;
    }
}
