namespace Quillet.Game;

/// <summary>How a puzzle of the day ended. All of it is written down already.</summary>
public sealed record DailyResult(DateTime Day, int Stars, int Flowers, int WordCoins, int PointsBefore, int Points);

/// <summary>
/// What is kept of the day's puzzle. It belongs to the day on which it was opened, also past midnight; the first look at another
/// day's puzzle forgets its letters and bonus words.
/// </summary>
public static class DailyPuzzle
{
    public const int UnlockLevel = Const.DailyUnlockLevel, WinCoins = Const.DAILY_REWARD;

    public static DateTime Today => Stage.Clock.Now.Date;

    /// <summary>The day to which the open puzzle belongs.</summary>
    public static DateTime PuzzleDate
    {
        get => UPlayerPrefs.GetDate(PrefKeys.Daily_Level_Day, default);
        private set => UPlayerPrefs.SetDate(PrefKeys.Daily_Level_Day, value);
    }

    /// <summary>How many flowers were caught in it.</summary>
    public static int Flowers
    {
        get => GetFlowers(PuzzleDate);
        set => CPlayerPrefs.SetInt(Key("PB", PuzzleDate), value);
    }

    public static bool IsUnlocked => Data.LevelData.CurrentAbsUnlockLevel >= UnlockLevel;
    public static bool IsWon(DateTime day) => CUtils.GetTodayisnotPlayed(day.Year, day.Month, day.Day);
    public static int GetStars(DateTime day) => CUtils.GetDailyStars(day.Year, day.Month, day.Day);
    public static int GetFlowers(DateTime day) => CPlayerPrefs.GetInt(Key("PB", day));

    /// <summary>The player begins today's, or goes on with it.</summary>
    public static void StartOrContinue()
    {
        ClearOldProgress();
        PuzzleDate = Today;
    }

    /// <summary>Nobody can go on with another day's.</summary>
    public static void ClearOldProgress()
    {
        if (PuzzleDate == Today) return;
        Data.LevelData.DailyLevelProgress = [];
        Data.PlayerData.SetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Daily, null);
        Data.ScoreData.DailyScore = 0;
    }

    /// <summary>How many flowers light each star, by the number of words.</summary>
    public static int[] GetStarThresholds(int words) => words switch
    {
        >= 7 and <= 9 => [2, 4, 6],
        >= 13 and <= 15 => [4, 8, 12],
        >= 16 and <= 18 => [5, 10, 15],
        _ => [3, 6, 9],
    };

    public static int CalculateStars(int flowers, int words) => GetStarThresholds(words).Count(needed => flowers >= needed);

    /// <summary>Writes down all that the win brings, in the moment of the last letter.</summary>
    public static DailyResult SaveWin(int words, ExtraWordComponent? bonusWords)
    {
        var (stars, points, wordCoins) = (CalculateStars(Flowers, words), Data.ScoreData, bonusWords?.BonusRewardCount ?? 0);
        var before = points.All_PlayerScore;
        bonusWords?.ClearExtraWords();
        if (!IsWon(PuzzleDate)) CUtils.SetDailyStars(PuzzleDate.Year, PuzzleDate.Month, PuzzleDate.Day, stars);
        points.All_PlayerScore += points.DailyScore;
        points.DailyScore = 0;
        Prize.Give(PropStatisticsData.RewardLocation.daily_game_win, [new Prize(PrizeKind.Coins, WinCoins)], Data.LevelData.CurrentAbsLevel);
        if (wordCoins > 0)
            Prize.Give(PropStatisticsData.RewardLocation.bonus_word_new, [new Prize(PrizeKind.Coins, wordCoins)],
                Data.LevelData.CurrentAbsLevel);

        Data.ProcessData.dailyGetStar = stars;
        AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.DAILY_STAR, stars);
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        ReportDataManager.PlayerDailywin(stars);
        return new(PuzzleDate, stars, Flowers, wordCoins, before, points.All_PlayerScore);
    }

    private static string Key(string prefix, DateTime day) => CUtils.GetDailyChallengeKey(prefix, day.Year, day.Month, day.Day);
}
