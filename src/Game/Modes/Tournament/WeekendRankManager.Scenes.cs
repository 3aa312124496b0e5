namespace Quillet.Game;

// This part decides when the tournament's levels and dialogs open.
public sealed partial class WeekendRankManager
{
    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;

    // ---- levels ----

    /// <summary>Returns the scene to open. While a tournament is running, the newest level is played in the tournament's own scene.</summary>
    public string DynamicChangeScene(string sceneName)
    {
        if (sceneName == SceneNames.Map) RequestConfig();
        var isTournamentLevel = sceneName == SceneNames.Play && State.IsDuringRank.Value && Data.LevelData.IsLastLevel();
        return isTournamentLevel ? SceneNames.Tournament : sceneName;
    }

    private void OnSceneChanged()
    {
        ResendReports();
        // On the map, the tournament's button requests the state too. But the player can play many levels without returning to the map.
        RequestConfigWhenDue();
        // During a level, the tournament's result is shown as soon as the player isn't swiping a word. On the map, it is one of the popups on arrival. On the
        // title screen, it never opens, because it could take a click that was meant for "Play".
        if (Stage.Scenes.Active == SceneNames.Play) LevelMaster.Instance?.gamePtr.Wheel.RunWhenIdle(0, ShowPendingResult);
    }

    /// <summary>Sends the reports about the end of a tournament that couldn't be sent before.</summary>
    private void ResendReports()
    {
        if (State.WeekRankEndBqRecord.Value is { } bqRecord) BQAnalyReport.SendWeekRankEnd(bqRecord);
        if (State.WeekRankEndFbRecord.Value is { } fbRecord) ReportWeekRankEnd(fbRecord);
    }

    // ---- the result and the reward ----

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

    /// <summary>Opens the tournament's result. If the player has already seen the result, opens the reward.</summary>
    public void ShowPendingResult()
    {
        if (!HasPendingResult) return;
        if (!State.IsDone.Value) OpenResult();
        else OpenDialog(DialogType.WeekRankGiftDialog, DialogType.SuperWeekRankGiftDialog);
    }

    // ---- the tournament's buttons ----

    /// <summary>Called when one of the tournament's buttons is clicked. Opens the invitation, the ranking or the result.</summary>
    public void OnClickEnterBtn()
    {
        if (!PlatformUtil.GetNetReachAble()) ShowOfflineMessage();
        else if (State.IsDuringRank.Value) OpenRunningTournament();
        // The player has already seen the result. This event hides the button on the map, which is out of date.
        else if (State.IsDone.Value) EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
        else if (GetFinalRankList() is null) RequestMissingResult();
        else
        {
            var mustChooseSave = Saves.PromptForChoice();
            if (!mustChooseSave) OpenResult();
        }
    }

    /// <summary>Opens the ranking, or the invitation if the player has no stars yet.</summary>
    private static void OpenRunningTournament()
    {
        // The player has found the tournament's button, so the tutorial no longer needs to point at it.
        State.ShowNewRankGuide.Value = false;
        if (State.Star.Value == 0) OpenDialog(DialogType.WeekRankStartDialog, DialogType.SuperWeekRankStartDialog);
        else OpenDialog(DialogType.WeekRankListDialog, DialogType.SuperWeekRankListDialog);
    }

    /// <summary>Called when the player wants to see the tournament's result, but the service hasn't sent it yet.</summary>
    private void RequestMissingResult()
    {
        ShowOfflineMessage();
        RefreshRankList();
    }

    private static void ShowOfflineMessage() => Toast.Instance?.ShowMessage(LanguageManager.Get("Sync_Data_Conn_Fail"));

    private static void OpenResult() => OpenDialog(DialogType.WeekRankEndDialog, DialogType.SuperWeekRankEndDialog);

    /// <summary>Opens one of two dialogs, depending on the type of the current or last tournament.</summary>
    private static void OpenDialog(DialogType normal, DialogType super)
    {
        var isSuper = State.RankType.Value == WeekendRankData.SuperType;
        DialogController.Instance?.ShowDialog(isSuper ? super : normal);
    }
}
