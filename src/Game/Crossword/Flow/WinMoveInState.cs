namespace Quillet.Game;

/// <summary>Moves the player on, settles the points, then shows the win. All of that is stored in one go.</summary>
public class WinMoveInState : State
{
    /// <summary>Where the player stood, and with how many points.</summary>
    public readonly record struct WinData(int world, int subworld, int level, int absLevel, int score);

    /// <summary>Whether the level was the newest one.</summary>
    public bool passNewLevel { get; protected set; } = true;
    public bool isSubWorldLastLevel { get; protected set; }
    public bool isPassAllLevel { get; protected set; }
    public int CurrentSubworldLevelCount { get; protected set; } = Const.NUM_LEVEL;
    public WinData oldData { get; protected set; }
    public WinData newData { get; protected set; }

    public override void Start()
    {
        BeforeWin();
        SubCacheData();
        // A word of the old level would help nobody now.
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

    public virtual void BeforeWin()
    {
        var game = LevelMaster.instance.gamePtr;
        game._pan.ClearToReStart();
        game.ResetWordRegion();
    }

    public virtual void SubCacheData()
    {
        CheckUnlock();
        WinScoreCalculate();
        Data.BigActivitysdata.LevelPassCheckActivity();
    }

    public virtual void CheckUnlock()
    {
        var level = Data.LevelData;
        // The win dialog asks after the player has moved on.
        NewWinDialog.isSubWorldLastLevel = isSubWorldLastLevel = level.IsSubWorldLastLevel();
        NewWinDialog.isLastLevel = passNewLevel = level.IsLastLevel();
        isPassAllLevel |= level.HasPassAllLevel();
        if (passNewLevel) ReportNewLevel(level);
        // Whoever has won them all has none but old ones.
        else if (isPassAllLevel) Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);

        oldData = Position(level);
        Advance(level);
        newData = Position(level);
        if (!passNewLevel) return;
        Unlock(level);
        refPool.WinDialogObject.Get<NewWinDialog>()?.AddPendingCoins();
    }

    public virtual void WinScoreCalculate()
    {
        var score = Data.ScoreData;
        oldData = oldData with { score = score.All_PlayerScore };
        Data.RankData.Previouslevel++;
        // After an older level these may already be the newest one's.
        score.All_PlayerScore += passNewLevel ? score.PlayerScore : 0;
        newData = newData with { score = score.All_PlayerScore };
        // Whoever ends the game now goes on from here on another computer.
        if (passNewLevel) AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
    }

    public virtual void AnimScore(Action callback) { }
    public virtual void AnimBox(Action callback) { }

    private static WinData Position(LevelData level) => new(level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel, level.CurrentAbsLevel, 0);

    private static void ReportNewLevel(LevelData level)
    {
        var number = level.CurrentAbsLevel;
        if (number is 5 or 10 or 13 or 24) ReportDataManager.FirstCompleteLevel(number);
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
        // Stored together with the step: a game killed between the two would lose the level or pay its coins again.
        level.LevelProgress = [];
        level.IsDynamicLevel = false;
        level.CurrentLevelType = LevelData.LevelType.Default;
        Data.PlayerData.CompleteLevelPerDay++;
        DailyGiftButton.CountWin();

        var butterflies = Data.ButterflyData;
        if (level.CurrentAbsUnlockLevel >= butterflies.UnlockLevel) Data.PlayerData.IsButterflyStart = true;
        var gardens = level.ButterflyUnlockSubworld;
        butterflies.CheckToUnlockSubworld();
        // Whoever is on to the next level before the map has told it sees it at the gardens' door.
        if (gardens >= 0 && level.ButterflyUnlockSubworld > gardens && level.ButterflyUnlockSubworld < level.ButterflyTotalSubworlds)
            Data.PlayerData.IsButterflyHasNewUnlock = true;
    }
}
