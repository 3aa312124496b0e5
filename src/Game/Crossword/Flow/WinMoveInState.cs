namespace Quillet.Game;

/// <summary>Unlocks the next level, adds the points, and then shows the win dialog. All changes are stored in the same frame.</summary>
public partial class WinMoveInState : State
{
    private Node WinDialog => refPool.WinDialogObject;

    /// <summary>Whether the player has won the newest level, and not a replayed one.</summary>
    public bool passNewLevel { get; protected set; } = true;

    public override void Start()
    {
        ClearBoard();
        StoreWin();
        // Update the scheduled reminder. It offers a word of the newest level, which has just changed.
        AppFacade.Instance.GetLocalNotificationManager.SendAnswerNotification();
        Logic();
        End();
    }

    public override void Logic()
    {
        refPool.baChanger.PreloadNextLevel();
        WinDialog.Active = true;
        PlayMode.Current.ShowWin(WinDialog);
    }

    public override void End() => ReportDataManager.SubWorldWinDialogShow();

    private static void ClearBoard()
    {
        var game = LevelMaster.Instance.gamePtr;
        game.Parts.Wheel.ClearToReStart();
        game.ResetWordRegion();
    }

    protected virtual void StoreWin()
    {
        CheckUnlock();
        Data.RankData.Previouslevel++;
        AddPointsToTotal();
        // Upload the save at once, so that the player can close the game and continue on another computer.
        if (passNewLevel) AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        Data.BigActivitysdata.LevelPassCheckActivity();
    }

    /// <summary>Moves the player on to the next level, and unlocks it if the newest one was won.</summary>
    public virtual void CheckUnlock()
    {
        var level = Data.LevelData;
        passNewLevel = level.IsLastLevel();
        // Stored for the win dialog, because the player's position changes before the dialog opens.
        NewWinDialog.isLastLevel = passNewLevel;
        NewWinDialog.isSubWorldLastLevel = level.IsSubWorldLastLevel();

        if (passNewLevel) ReportNewLevel(level);
        // Players who have won all levels can only replay old ones, so these wins count for activities too.
        else if (level.HasPassAllLevel()) Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);

        LevelProgression.GoToNext(level);
        if (!passNewLevel) return;
        LevelProgression.UnlockCurrent(level);
        WinDialog.Get<NewWinDialog>()?.AddPendingCoins();
    }

    private void AddPointsToTotal()
    {
        var score = Data.ScoreData;
        // Only the newest level adds points. After a replayed level, PlayerScore may already belong to an unfinished level.
        var newPoints = passNewLevel ? score.PlayerScore : 0;
        // Set even if there are no new points, because this also uploads the player's data for the ranking.
        score.All_PlayerScore += newPoints;
    }

    private static void ReportNewLevel(LevelData level)
    {
        var number = level.CurrentAbsLevel;
        if (ClassicGame.IsMilestone(number)) ReportDataManager.FirstCompleteLevel(number);
        ReportDataManager.FirstPromoteDialogThenCompleteLevel();
        AppFacade.Instance.GetEventQuestManager.AddItemNum(Const.EventQuestType.NORMAL_LEVEL, number);
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        if (level.gameMode == LevelData.GameMode.Classic)
            EventDispatcher.TriggerEvent(GlobalEvents.GECompleteNewLevel, level.gameMode, number);
    }
}
