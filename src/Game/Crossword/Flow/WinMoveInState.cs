namespace Quillet.Game;

/// <summary>Unlocks the next level, adds up the points, then shows the win dialog. All changes are stored in the same frame.</summary>
public class WinMoveInState : State
{
    /// <summary>The player's position and total points, before or after the win.</summary>
    public readonly record struct WinData(int World, int SubWorld, int Level, int AbsoluteLevel, int Score);

    /// <summary>Whether the level that was won was the newest one.</summary>
    public bool passNewLevel { get; protected set; } = true;

    public bool IsSubWorldLastLevel { get; protected set; }
    public bool HasPassedAllLevels { get; protected set; }
    public int CurrentSubworldLevelCount { get; protected set; } = Const.NUM_LEVEL;
    public WinData DataBeforeWin { get; protected set; }
    public WinData DataAfterWin { get; protected set; }

    public override void Start()
    {
        ClearBoard();
        StoreWin();
        // The scheduled reminder offers a word of the newest level, which has just changed.
        AppFacade.Instance.GetLocalNotificationManager.SendAnswerNotification();
        Logic();
        End();
    }

    public override void Logic()
    {
        refPool.baChanger.PreloadNextLevel();
        refPool.WinDialogObject.Active = true;
        PlayMode.Current.ShowWin(refPool.WinDialogObject);
    }

    public override void End() => ReportDataManager.SubWorldWinDialogShow();

    public virtual void ClearBoard()
    {
        var game = LevelMaster.instance.gamePtr;
        game._pan.ClearToReStart();
        game.ResetWordRegion();
    }

    public virtual void StoreWin()
    {
        CheckUnlock();
        AddPointsToTotal();
        Data.BigActivitysdata.LevelPassCheckActivity();
    }

    public virtual void CheckUnlock()
    {
        var level = Data.LevelData;
        // Kept for the win dialog, which shows after the player's position has changed.
        NewWinDialog.isSubWorldLastLevel = IsSubWorldLastLevel = level.IsSubWorldLastLevel();
        NewWinDialog.isLastLevel = passNewLevel = level.IsLastLevel();
        HasPassedAllLevels |= level.HasPassAllLevel();
        if (passNewLevel) ReportNewLevel(level);
        // Players who have won every level can only replay old ones, so these count for activities too.
        else if (HasPassedAllLevels) Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);

        DataBeforeWin = GetWinData(level);
        Advance(level);
        DataAfterWin = GetWinData(level);
        if (!passNewLevel) return;
        Unlock(level);
        refPool.WinDialogObject.Get<NewWinDialog>()?.AddPendingCoins();
    }

    public virtual void AddPointsToTotal()
    {
        var score = Data.ScoreData;
        DataBeforeWin = DataBeforeWin with { Score = score.All_PlayerScore };
        Data.RankData.Previouslevel++;
        // After a replayed level the position may have advanced to the newest one, so PlayerScore could be the score of that unfinished level.
        score.All_PlayerScore += passNewLevel ? score.PlayerScore : 0;
        DataAfterWin = DataAfterWin with { Score = score.All_PlayerScore };
        // Uploads the save now, so that the player can continue on another computer even if they close the game at once.
        if (passNewLevel) AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
    }

    public virtual void AnimScore(Action callback) { }
    public virtual void AnimBox(Action callback) { }

    private static WinData GetWinData(LevelData level) =>
        new(level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel, level.CurrentAbsLevel, Score: 0);

    private static void ReportNewLevel(LevelData level)
    {
        var number = level.CurrentAbsLevel;
        var isMilestone = number is 5 or 10 or 13 or 24;
        if (isMilestone) ReportDataManager.FirstCompleteLevel(number);
        ReportDataManager.FirstPromoteDialogThenCompleteLevel();
        AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.NORMAL_LEVEL, number);
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        if (level.gameMode == LevelData.GameMode.Classic) EventDispatcher.TriggerEvent(GlobalEvents.GECompleteNewLevel, level.gameMode, number);
    }

    private void Advance(LevelData level)
    {
        CurrentSubworldLevelCount = Data.WordData.GameNormalSubWorld?.GetLevelCount() ?? 0;
        var next = level.CurrentLevel + 1;
        level.CurrentLevel = CurrentSubworldLevelCount > 0 ? next % CurrentSubworldLevelCount : next;
        if (next != CurrentSubworldLevelCount) return;
        level.CurrentSubWorld = (level.CurrentSubWorld + 1) % Const.NUM_SUBWORLD;
        if (level.CurrentSubWorld == 0) level.CurrentWorld++;
        AppFacade.Instance.GetResourceManager.LoadNextBackGroundTexutre();
    }

    private static void Unlock(LevelData level)
    {
        (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel);
        // These changes must be stored in the same frame as the new position. Otherwise, a crash in between could lose the level or pay its coins
        // twice.
        level.LevelProgress = [];
        level.IsDynamicLevel = false;
        level.CurrentLevelType = LevelData.LevelType.Default;
        Data.PlayerData.CompleteLevelPerDay++;
        DailyGiftButton.CountWin();

        var butterflies = Data.ButterflyData;
        if (level.CurrentAbsUnlockLevel >= butterflies.UnlockLevel) Data.PlayerData.IsButterflyStart = true;
        var previousGarden = level.ButterflyUnlockSubworld;
        butterflies.CheckToUnlockSubworld();
        var newestGarden = level.ButterflyUnlockSubworld;
        // Puts a badge on the gardens' button, for players who go on to the next level and visit the map later.
        if (previousGarden >= 0 && newestGarden > previousGarden && newestGarden < level.ButterflyTotalSubworlds)
            Data.PlayerData.IsButterflyHasNewUnlock = true;
    }
}
