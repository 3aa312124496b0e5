namespace Quillet.Game;

/// <summary>Various helpers. This part stores the stars that the player wins in daily puzzles.</summary>
public static partial class CUtils
{
    private const string StarsPrefix = "Day";
    private const string PlayedPrefix = "Played";
    private const string AllStarsKey = "DialyChallengeStars";
    private const int MaxDailyStars = 3;

    /// <summary>New stars are only reported while the player has no more than this in total.</summary>
    private const int MaxReportedStars = 24;

    /// <summary>The number of stars that the player has won in all daily puzzles. While it is low, every change is reported.</summary>
    public static int DailyChallengeStarts
    {
        get => GetIntPlayerPrefs(AllStarsKey, 0);
        set
        {
            if (value is >= -MaxReportedStars and <= MaxReportedStars) ReportDataManager.PlayerDailyGetStone();
            CPlayerPrefs.SetInt(AllStarsKey, value);
        }
    }

    /// <summary>
    /// Stores the number of stars that the player has won in a day's puzzle, and adds them to the total. The player's other computers only receive
    /// the total, not the stars of each day.
    /// </summary>
    public static void SetDailyStars(int year, int month, int day, int stars)
    {
        CPlayerPrefs.SetInt(GetDailyChallengeKey(StarsPrefix, year, month, day), stars);
        CPlayerPrefs.SetBool(GetDailyChallengeKey(PlayedPrefix, year, month, day), true);
        DailyChallengeStarts += stars;
    }

    public static int GetDailyStars(int year, int month, int day)
    {
        var stars = GetIntPlayerPrefs(GetDailyChallengeKey(StarsPrefix, year, month, day), 0);
        // For the first nine days of November 2018, an older version of the game used a key without the leading zero.
        if ((year, month, day) is (2018, 11, < 10)) stars = Math.Max(stars, GetIntPlayerPrefs($"{StarsPrefix}{year}{month}{day}", 0));
        return Math.Clamp(stars, 0, MaxDailyStars);
    }

    /// <summary>Returns true if this day's puzzle has been played.</summary>
    public static bool GetTodayisnotPlayed(int year, int month, int day) =>
        GetBoolPlayerPrefs(GetDailyChallengeKey(PlayedPrefix, year, month, day), false);

    /// <summary>
    /// Returns the key under which a value of a day's puzzle is stored. In November and December, days below 10 get an extra zero. Without it, 1 November
    /// would have the same key as 11 January.
    /// </summary>
    public static string GetDailyChallengeKey(string prefix, int year, int month, int day) =>
        month > 10 && day < 10 ? $"{prefix}{year}{month}0{day}" : $"{prefix}{year}{month}{day}";
}
