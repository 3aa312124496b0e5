namespace Quillet.Game;

/// <summary>Stores the days on which the player has played, in chronological order.</summary>
public sealed class LocalInfo
{
    private const string LoginDaysKey = "CPlayerLoginDay";
    private const int CheckedDayCount = 5;

    private readonly List<string> loginDays = UPlayerPrefs.GetObject<List<string>>(LoginDaysKey, []);

    public LocalInfo() => RecordLoginDay();

    /// <summary>Adds today to the list. Called regularly, since the game may be left running for days.</summary>
    public void RecordLoginDay()
    {
        var today = UPlayerPrefs.ToInvariantString(Stage.Clock.Now.Date);
        if (loginDays.Contains(today)) return;
        loginDays.Add(today);
        UPlayerPrefs.SetObject(LoginDaysKey, loginDays);
    }

    public int GetTotalLoginDays() => loginDays.Count;

    /// <summary>Whether one of the latest days on which the player has played lies in the week of <paramref name="time"/>.</summary>
    public bool GetTimeWeekHasLogin(DateTime time) => loginDays.TakeLast(CheckedDayCount)
        .Select(static day => CUtils.ConvertTime(day, DateTime.MinValue))
        .Any(day => day != DateTime.MinValue && IsInSameWeek(day, time));

    /// <summary>Whether a date lies in the same week as another one. Weeks begin on Monday. Always true if the first date is the later one.</summary>
    public bool IsInSameWeek(DateTime date, DateTime weekDate)
    {
        // From 1 for Monday to 7 for Sunday
        var weekday = weekDate.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)weekDate.DayOfWeek;
        return (weekDate - date).TotalDays < weekday;
    }
}
