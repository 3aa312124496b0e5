namespace Quillet.Game;

// Decides when the tournament's scene and dialogs are shown.
public sealed partial class WeekendRankManager
{
    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    private static bool IsSuperTournament => State.RankType.Value == WeekendRankData.SuperType;

    /// <summary>Replaces the play scene by the tournament's scene, if a tournament runs and the newest level is played.</summary>
    public string DynamicChangeScene(string sceneName)
    {
        if (sceneName == SceneNames.Map) RequestConfig();
        var isTournamentLevel = sceneName == SceneNames.Play && State.IsDuringRank.Value && Data.LevelData.IsLastLevel();
        return isTournamentLevel ? SceneNames.Tournament : sceneName;
    }

    /// <summary>Handles a click on one of the tournament's buttons: opens the invitation, the ranking or the result.</summary>
    public void OnClickEnterBtn()
    {
        if (!PlatformUtil.GetNetReachAble()) ShowOfflineMessage();
        else if (State.IsDuringRank.Value)
        {
            // The player has found the button, so the guide to it isn't needed any more.
            State.ShowNewRankGuide.Value = false;
            if (State.Star.Value == 0) OpenDialog(DialogType.WeekRankStartDialog, DialogType.SuperWeekRankStartDialog);
            else OpenDialog(DialogType.WeekRankListDialog, DialogType.SuperWeekRankListDialog);
        }
        else if (State.IsDone.Value) EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
        else if (GetFinalRankList() is null)
        {
            ShowOfflineMessage();
            RefreshRankList(null, null);
        }
        else if (!Saves.PromptForChoice()) OpenDialog(DialogType.WeekRankEndDialog, DialogType.SuperWeekRankEndDialog);
    }

    private void OnSceneChanged()
    {
        RetryReportData();
        // On the map, the tournament's button calls this every second. A player who goes from level to level doesn't see the map.
        RequestConfigWhenDue();
        // A pending result is shown in a level, as soon as the player isn't swiping a word. On the map, the pop-ups on arrival show it. It isn't shown on the
        // title screen, where the dialog could take a click that was meant for "Play".
        if (Stage.Scenes.Active == SceneNames.Play) LevelMaster.Instance?.gamePtr.Wheel.RunWhenIdle(0, ShowPendingResult);
    }

    /// <summary>
    /// Whether the player still has to see the result of the last tournament, or to claim the reward. False while the player has to choose between
    /// two saved games: the reward is given only once, and would be lost with the other game.
    /// </summary>
    public bool HasPendingResult => !Saves.HasPendingChoice && !State.IsDuringRank.Value && GetFinalRankList() is not null
        && (!State.IsDone.Value || (GetRewardCoin() > 0 && !State.IsRewardClaimed.Value));

    /// <summary>Opens the dialog with the result or with the reward.</summary>
    public void ShowPendingResult()
    {
        if (!HasPendingResult) return;
        // The dialog with the result opens the one with the reward when it closes.
        if (!State.IsDone.Value) OpenDialog(DialogType.WeekRankEndDialog, DialogType.SuperWeekRankEndDialog);
        else OpenDialog(DialogType.WeekRankGiftDialog, DialogType.SuperWeekRankGiftDialog);
    }

    private void RetryReportData()
    {
        if (State.WeekRankEndBqRecord.Value is { } bqRecord) BQAnalyReport.SendWeekRankEnd(bqRecord);
        if (State.WeekRankEndFbRecord.Value is { } fbRecord) ReportWeekRankEnd(fbRecord);
    }

    private static void ShowOfflineMessage() => Toast.Instance?.ShowMessage(LanguageManager.Get("Sync_Data_Conn_Fail"));

    /// <summary>Opens the dialog for the kind of tournament that runs or ran last.</summary>
    public static void OpenDialog(DialogType normal, DialogType super) => DialogController.Instance?.ShowDialog(IsSuperTournament ? super : normal);
}
