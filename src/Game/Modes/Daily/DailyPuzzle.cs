namespace Quillet.Game;

/// <summary>The result of a daily puzzle, for the win dialog. The player already owns all rewards in it.</summary>
public sealed record DailyResult(DateTime Day, int Stars, int Flowers, int WordCoins, int PointsBefore, int Points);

/// <summary>
/// The saved state of the daily puzzle. A puzzle that was opened before midnight can still be finished after midnight. When the player opens the next day's
/// puzzle, the old progress is deleted.
/// </summary>
public static class DailyPuzzle
{
    public const int UnlockLevel = Const.DailyUnlockLevel, WinCoins = Const.DAILY_REWARD;

    public static DateTime Today => Stage.Clock.Now.Date;

    /// <summary>The date of the puzzle that the player has opened last.</summary>
    public static DateTime PuzzleDate
    {
        get => UPlayerPrefs.GetDate(PrefKeys.Daily_Level_Day, default);
        private set => UPlayerPrefs.SetDate(PrefKeys.Daily_Level_Day, value);
    }

    /// <summary>The number of flowers that the player has caught in the puzzle of <see cref="PuzzleDate"/>.</summary>
    public static int CaughtFlowers
    {
        get => GetFlowers(PuzzleDate);
        set => CPlayerPrefs.SetInt(GetFlowersKey(PuzzleDate), value);
    }

    /// <summary>Whether the player has just left a daily puzzle. The map then opens with the calendar.</summary>
    public static bool HasJustBeenPlayed => Data.ProcessData.dailyGetStar != -1 || Data.ProcessData.IntoMapShowDailyPanel;

    public static bool IsUnlocked => Data.LevelData.CurrentAbsUnlockLevel >= UnlockLevel;
    public static bool IsTodayWon => IsWon(Today);
    public static bool CanPlayToday => !IsTodayWon && DailyClock.IsPlausible;

    /// <summary>Returns whether the player has won a day's puzzle. Only won puzzles are stored as played.</summary>
    public static bool IsWon(DateTime day) => CUtils.GetTodayisnotPlayed(day.Year, day.Month, day.Day);

    public static int GetStars(DateTime day) => CUtils.GetDailyStars(day.Year, day.Month, day.Day);
    public static int GetFlowers(DateTime day) => CPlayerPrefs.GetInt(GetFlowersKey(day));

    /// <summary>Starts today's puzzle, or continues it if it was opened before.</summary>
    public static void StartOrContinue()
    {
        ClearOldProgress();
        PuzzleDate = Today;
    }

    /// <summary>If the saved progress belongs to another day's puzzle, deletes it.</summary>
    public static void ClearOldProgress()
    {
        if (PuzzleDate == Today) return;
        Data.LevelData.DailyLevelProgress = [];
        Data.PlayerData.SetExtraWords(PrefKeys.Extra_prefix + LevelData.GameMode.Daily, null);
        Data.ScoreData.DailyScore = 0;
    }

    /// <summary>Returns how many flowers the player needs for the first, the second and the third star. This depends on the number of words.</summary>
    public static int[] GetStarThresholds(int words) => words switch
    {
        >= 7 and <= 9 => [2, 4, 6],
        >= 13 and <= 15 => [4, 8, 12],
        >= 16 and <= 18 => [5, 10, 15],
        _ => [3, 6, 9],
    };

    public static int CalculateStars(int flowers, int words) => GetStarThresholds(words).Count(needed => flowers >= needed);

    /// <summary>Saves a win and all its rewards. Called as soon as the last letter is found.</summary>
    public static DailyResult SaveWin(int words, ExtraWordComponent? bonusWords)
    {
        var stars = CalculateStars(CaughtFlowers, words);
        var wordCoins = bonusWords?.BonusRewardCount ?? 0;
        bonusWords?.ClearExtraWords();
        if (!IsWon(PuzzleDate)) CUtils.SetDailyStars(PuzzleDate.Year, PuzzleDate.Month, PuzzleDate.Day, stars);

        var score = Data.ScoreData;
        var pointsBefore = score.All_PlayerScore;
        score.All_PlayerScore += score.DailyScore;
        score.DailyScore = 0;
        GiveCoins(WinCoins, PropStatisticsData.RewardLocation.daily_game_win);
        if (wordCoins > 0) GiveCoins(wordCoins, PropStatisticsData.RewardLocation.bonus_word_new);

        Data.ProcessData.dailyGetStar = stars;
        AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.DAILY_STAR, stars);
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        ReportDataManager.PlayerDailywin(stars);
        return new(PuzzleDate, stars, CaughtFlowers, wordCoins, pointsBefore, score.All_PlayerScore);
    }

    private static void GiveCoins(int count, PropStatisticsData.RewardLocation source) =>
        Prize.Give(source, [new Prize(PrizeKind.Coins, count)], Data.LevelData.CurrentAbsLevel);

    private static string GetFlowersKey(DateTime day) => CUtils.GetDailyChallengeKey("PB", day.Year, day.Month, day.Day);
}
