namespace Quillet.Game;

/// <summary>Figures about the player's habits, for reports.</summary>
public static class PlayerInfoUtils
{
    private const string playerADcompletedTimes = "info_player_ad_completed_times";

    public static int keeplogingamedays => Player.LoginConsecutiveDays;
    public static int keeplogingamedays_max => Player.MaxLoginConsecutiveDays;

    public static int usehint_All
    {
        get => CPlayerPrefs.GetInt("usehint_All");
        set => CPlayerPrefs.SetInt("usehint_All", value);
    }

    /// <summary>Hints for each level, in whole numbers.</summary>
    public static float usehint_avg
    {
        get
        {
            var levels = Data.LevelData.CurrentAbsUnlockLevel;
            return levels == 0 ? 0 : usehint_All / levels;
        }
    }

    public static int retry_timers_aug
    {
        get => CPlayerPrefs.GetInt("retry_timers_aug");
        set => CPlayerPrefs.SetInt("retry_timers_aug", value);
    }

    private static PlayerData Player => Data.PlayerData;

    public static double GetLoginDistanceTime() => CUtils.TryOrDefault(static () => Player.LoginDistanceInTwoLogin, 0);
    public static int GetLoginContinueDay() => CUtils.TryOrDefault(static () => Player.LoginConsecutiveDays, -1);
    public static int GetLoginDays() => CUtils.TryOrDefault(static () => Player.LoginDays, 1);

    public static void Setad_video_completed() => Count(playerADcompletedTimes);
    public static int Get_ad_video_completedTimes() => CPlayerPrefs.GetInt(playerADcompletedTimes);

    /// <summary>The day of play by the calendar: that of the install is day 1, however late it was.</summary>
    public static int GetDayOfPlay() => (Stage.Clock.Now.Date - Player.InstallAppTime.Date).Days + 1;

    /// <summary>Counts a level that was passed on a day of the first week, by <see cref="GetDayOfPlay"/>.</summary>
    public static void Set1stWeekPassLevel(int day) => CPlayerPrefs.SetInt(PassLevelDay(day), Get1stWeekPassLevel(day) + 1);
    public static int Get1stWeekPassLevel(int day) => CUtils.TryOrDefault(() => CPlayerPrefs.GetInt(PassLevelDay(day)), -1);

    /// <summary>Counts a level that was passed on any day.</summary>
    public static void SetPassLevelDay() => Count(PrefKeys.PassLevelDayAverage);
    public static int GetPassLevelDay() => CPlayerPrefs.GetInt(PrefKeys.PassLevelDayAverage);

    public static string GetNearLoginUnlockLevels() => CPlayerPrefs.GetString("Info_nearLogin_passLevels", "0");

    private static string PassLevelDay(int day) => "passlevel_day" + day;
    private static void Count(string key) => CPlayerPrefs.SetInt(key, CPlayerPrefs.GetInt(key) + 1);
}
