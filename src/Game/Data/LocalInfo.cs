namespace Quillet.Game;

/// <summary>The days on which the player came, the first one first.</summary>
public sealed class LocalInfo
{
    private const string CPlayerLoginDay = nameof(CPlayerLoginDay);
    private const int DaysLookedAt = 5;

    private readonly List<string> loginday = UPlayerPrefs.GetObject<List<string>>(CPlayerLoginDay, []);

    public LocalInfo() => RecordLoginDay();

    /// <summary>The player is here today. A game that is never closed has days too.</summary>
    public void RecordLoginDay()
    {
        var today = UPlayerPrefs.ToInvariantString(Stage.Clock.Now.Date);
        if (loginday.Contains(today)) return;
        loginday.Add(today);
        UPlayerPrefs.SetObject(CPlayerLoginDay, loginday);
    }

    public int GetTotalLoginDays() => loginday.Count;

    /// <summary>Whether one of the latest starts was in the same week, up to that time.</summary>
    public bool GetTimeWeekHasLogin(DateTime time) => loginday.TakeLast(DaysLookedAt)
        .Select(static day => CUtils.ConvertTime(day, DateTime.MinValue))
        .Any(day => day != DateTime.MinValue && GetBoolSameWeek(day, time));

    /// <summary>Weeks begin on Monday. What is later than the end counts as in the same week.</summary>
    public bool GetBoolSameWeek(DateTime dtmS, DateTime dtmE)
    {
        var weekday = dtmE.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)dtmE.DayOfWeek;
        return (dtmE - dtmS).TotalDays < weekday;
    }
}
