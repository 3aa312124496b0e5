namespace Quillet.Game;

// This part decides when the tournament's levels and dialogs open.
public sealed partial class WeekendRankManager
{
    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    private static bool IsSuperTournament => State.RankType.Value == WeekendRankData.SuperType;

    /// <summary>
    /// Whether the player still has to see the last tournament's result or claim the reward. False while the player has to choose between two saved games: a
    /// reward that is claimed now would be lost if the player then chose the other one.
    /// </summary>
    public bool HasPendingResult
    {
        get
        {
            if (Saves.HasPendingChoice || State.IsDuringRank.Value || GetFinalRankList() is null) return false;
            var hasSeenResult = State.IsDone.Value;
            return !hasSeenResult || (GetRewardCoin() > 0 && !State.IsRewardClaimed.Value);
        }
    }

    /// <summary>Returns the scene to open. While a tournament is running, the newest level is played in the tournament's own scene.</summary>
    public string DynamicChangeScene(string sceneName)
    {
        if (sceneName == SceneNames.Map) RequestConfig();
        var isTournamentLevel = sceneName == SceneNames.Play && State.IsDuringRank.Value && Data.LevelData.IsLastLevel();
        return isTournamentLevel ? SceneNames.Tournament : sceneName;
    }

    /// <summary>Called when one of the tournament's buttons is clicked. Opens the invitation, the ranking or the result.</summary>
    public void OnClickEnterBtn()
    {
        if (!PlatformUtil.GetNetReachAble()) ShowOfflineMessage();
        else if (State.IsDuringRank.Value) OpenRunningTournament();
        else if (State.IsDone.Value) EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
        else OpenResult();
    }

    /// <summary>Opens the ranking, or the invitation if the player has no stars yet.</summary>
    private static void OpenRunningTournament()
    {
        // The player has found the tournament's button, so the guide no longer needs to point at it.
        State.ShowNewRankGuide.Value = false;
        if (State.Star.Value == 0) OpenDialog(DialogType.WeekRankStartDialog, DialogType.SuperWeekRankStartDialog);
        else OpenDialog(DialogType.WeekRankListDialog, DialogType.SuperWeekRankListDialog);
    }

    /// <summary>Opens the result of the last tournament. If the service hasn't sent it yet, requests it again.</summary>
    private void OpenResult()
    {
        if (GetFinalRankList() is null)
        {
            ShowOfflineMessage();
            RefreshRankList(null, null);
            return;
        }
        var mustChooseSave = Saves.PromptForChoice();
        if (!mustChooseSave) OpenDialog(DialogType.WeekRankEndDialog, DialogType.SuperWeekRankEndDialog);
    }

    private void OnSceneChanged()
    {
        RetryReportData();
        // On the map, the tournament's button calls this method every second. It is also called here, because the player can play many levels without returning
        // to the map.
        RequestConfigWhenDue();
        // During a level, the tournament's result is shown as soon as the player isn't swiping a word. On the map, it is one of the popups on arrival. On the
        // title screen, it never opens, because it could take a click that was meant for "Play".
        if (Stage.Scenes.Active == SceneNames.Play) LevelMaster.Instance?.gamePtr.Wheel.RunWhenIdle(0, ShowPendingResult);
    }

    /// <summary>Opens the dialog with the tournament's result or with the player's reward.</summary>
    public void ShowPendingResult()
    {
        if (!HasPendingResult) return;
        // The dialog with the result opens the dialog with the reward when the player closes it.
        if (!State.IsDone.Value) OpenDialog(DialogType.WeekRankEndDialog, DialogType.SuperWeekRankEndDialog);
        else OpenDialog(DialogType.WeekRankGiftDialog, DialogType.SuperWeekRankGiftDialog);
    }

    private void RetryReportData()
    {
        if (State.WeekRankEndBqRecord.Value is { } bqRecord) BQAnalyReport.SendWeekRankEnd(bqRecord);
        if (State.WeekRankEndFbRecord.Value is { } fbRecord) ReportWeekRankEnd(fbRecord);
    }

    private static void ShowOfflineMessage() => Toast.Instance?.ShowMessage(LanguageManager.Get("Sync_Data_Conn_Fail"));

    /// <summary>Opens one of two dialogs, depending on the type of the current or last tournament.</summary>
    public static void OpenDialog(DialogType normal, DialogType super) => DialogController.Instance?.ShowDialog(IsSuperTournament ? super : normal);
}
