namespace Quillet.Game;

/// <summary>Various helpers. This part stores the stars that the player wins in daily puzzles.</summary>
public static partial class CUtils
{
    private const string StarsPrefix = "Day", PlayedPrefix = "Played", AllStarsKey = "DialyChallengeStars";
    private const int MaxDailyStars = 3;

    /// <summary>Won stars are only reported while the player doesn't have more than this.</summary>
    private const int MaxReportedStars = 24;

    /// <summary>The number of stars that the player has ever won in daily puzzles. Setting low numbers is reported.</summary>
    public static int DailyChallengeStarts
    {
        get => GetIntPlayerPrefs(AllStarsKey, 0);
        set
        {
            if (value is >= -MaxReportedStars and <= MaxReportedStars) ReportDataManager.PlayerDailyGetStone();
            CPlayerPrefs.SetInt(AllStarsKey, value);
        }
    }

    /// <summary>Stores how many stars the player has won in the puzzle of a day, and adds them to the player's stars.</summary>
    public static void SetDailyStars(int year, int month, int day, int stars)
    {
        CPlayerPrefs.SetInt(GetDailyChallengeKey(StarsPrefix, year, month, day), stars);
        CPlayerPrefs.SetBool(GetDailyChallengeKey(PlayedPrefix, year, month, day), true);
        DailyChallengeStarts += stars;
    }

    public static int GetDailyStars(int year, int month, int day)
    {
        var stars = GetIntPlayerPrefs(GetDailyChallengeKey(StarsPrefix, year, month, day), 0);
        // An older version stored the first days of this month without the zero.
        if ((year, month, day) is (2018, 11, < 10)) stars = Math.Max(stars, GetIntPlayerPrefs($"{StarsPrefix}{year}{month}{day}", 0));
        return Math.Clamp(stars, 0, MaxDailyStars);
    }

    /// <summary>Returns true if the day's puzzle has been played, despite the name.</summary>
    public static bool GetTodayisnotPlayed(int year, int month, int day) =>
        GetBoolPlayerPrefs(GetDailyChallengeKey(PlayedPrefix, year, month, day), false);

    /// <summary>
    /// Returns the key under which something about a daily puzzle is stored. In November and December, one-digit days get a leading zero: 1 November
    /// would otherwise have the same key as 11 January.
    /// </summary>
    public static string GetDailyChallengeKey(string prefix, int year, int month, int day) =>
        month > 10 && day < 10 ? $"{prefix}{year}{month}0{day}" : $"{prefix}{year}{month}{day}";
}
