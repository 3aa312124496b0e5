namespace Quillet.Game;

/// <summary>Statistics about the player for reports.</summary>
public static partial class PlayerInfoUtils
{
    private const string CompletedVideosKey = "info_player_ad_completed_times";

    public static int usehint_All
    {
        get => CPlayerPrefs.GetInt("usehint_All");
        set => CPlayerPrefs.SetInt("usehint_All", value);
    }

    public static int RetryTimes
    {
        get => CPlayerPrefs.GetInt("retry_timers_aug");
        set => CPlayerPrefs.SetInt("retry_timers_aug", value);
    }

    private static PlayerData Player => Data.PlayerData;

    public static double GetLoginDistanceTime() => CUtils.TryOrDefault(static () => Player.LoginDistanceInTwoLogin, 0);
    public static int GetLoginContinueDay() => CUtils.TryOrDefault(static () => Player.LoginConsecutiveDays, -1);

    public static void Setad_video_completed() => Increment(CompletedVideosKey);

    /// <summary>Returns the number of calendar days since the installation. The day of the installation is 1.</summary>
    public static int GetDayOfPlay() => (Stage.Clock.Now.Date - Player.InstallAppTime.Date).Days + 1;

    /// <summary>Adds 1 to the number of levels that the player has won on a day of the first week.</summary>
    /// <param name="day">The number of the day, from <see cref="GetDayOfPlay"/>.</param>
    public static void Set1stWeekPassLevel(int day) => CPlayerPrefs.SetInt(GetPassLevelKey(day), GetLevelsWonOnDay(day) + 1);

    public static int GetLevelsWonOnDay(int day) => CUtils.TryOrDefault(() => CPlayerPrefs.GetInt(GetPassLevelKey(day)), -1);

    /// <summary>Adds 1 to the number of levels that the player has won since the installation.</summary>
    public static void SetPassLevelDay() => Increment(PrefKeys.PassLevelDayAverage);

    public static int GetLevelsWon() => CPlayerPrefs.GetInt(PrefKeys.PassLevelDayAverage);

    /// <summary>Returns "0" for new players, because this version of the game reads the stored value but never writes it.</summary>
    public static string GetNearLoginUnlockLevels() => CPlayerPrefs.GetString("Info_nearLogin_passLevels", "0");

    private static string GetPassLevelKey(int day) => "passlevel_day" + day;
    private static void Increment(string key) => CPlayerPrefs.SetInt(key, CPlayerPrefs.GetInt(key) + 1);
}
