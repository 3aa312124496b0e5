namespace Quillet.Game;

// Where the tournament meets the player.
public sealed partial class WeekendRankManager
{
    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    private static bool IsLarge => localData.RankType.Value == Large;

    /// <summary>The tournament's own scene in place of the play scene for the newest level.</summary>
    public string DynamicChangeScene(string sceneName)
    {
        if (sceneName == SceneNames.Map) RequestConfig();
        return sceneName == SceneNames.Play && localData.IsDuringRank.Value && Data.LevelData.IsLastLevel() ? SceneNames.Tournament : sceneName;
    }

    /// <summary>Where a tap on one of the tournament's buttons leads.</summary>
    public void OnClickEnterBtn()
    {
        if (!PlatformUtil.GetNetReachAble()) SayOffline();
        else if (localData.IsDuringRank.Value)
        {
            // Who comes here by themselves needn't be told any more.
            localData.ShowNewRankGuide.Value = false;
            if (localData.Star.Value == 0) OpenDialog(DialogType.WeekRankStartDialog, DialogType.SuperWeekRankStartDialog);
            else OpenDialog(DialogType.WeekRankListDialog, DialogType.SuperWeekRankListDialog);
        }
        else if (localData.IsDone.Value) EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
        else if (GetFinalRankList() is null)
        {
            SayOffline();
            RefreshRankList(null, null);
        }
        else if (!Saves.PromptForChoice()) OpenDialog(DialogType.WeekRankEndDialog, DialogType.SuperWeekRankEndDialog);
    }

    private void OnSceneChanged()
    {
        RetryReportData();
        // Whoever goes from level to level sees no map for a while.
        RequestConfigWhenDue();
        // On the map it waits for its turn. Over the title a touch at "Play" would hit it. In a level the player may have begun a word by now.
        if (Stage.Scenes.Active == SceneNames.Play) LevelMaster.instance?.gamePtr._pan.RunWhenIdle(0, ShowPendingResult);
    }

    /// <summary>
    /// Whether the last tournament still owes the player something.
    /// Its prize comes once, so it waits until they have chosen which game to keep.
    /// </summary>
    public bool HasPendingResult => !Saves.HasPendingChoice && !localData.IsDuringRank.Value && GetFinalRankList() is not null
        && (!localData.IsDone.Value || (GetRewardCoin() > 0 && !localData.IsRewardClaimed.Value));

    /// <summary>Opens that.</summary>
    public void ShowPendingResult()
    {
        if (!HasPendingResult) return;
        // Its end leads on to what it brings.
        if (!localData.IsDone.Value) OpenDialog(DialogType.WeekRankEndDialog, DialogType.SuperWeekRankEndDialog);
        else OpenDialog(DialogType.WeekRankGiftDialog, DialogType.SuperWeekRankGiftDialog);
    }

    private void RetryReportData()
    {
        if (localData.WeekRankEndBqRecord.Value is { } record) BQAnalyReport.SendWeekRankEnd(record);
        if (localData.WeekRankEndFbRecord.Value is { } other) ReportWeekRankEnd(other);
    }

    private static void SayOffline() => Toast.instance?.ShowMessage(LanguageManager.Get("Sync_Data_Conn_Fail"));

    /// <summary>The dialog of the tournament that runs or ran last.</summary>
    public static void OpenDialog(DialogType normal, DialogType large) => DialogController.instance?.ShowDialog(IsLarge ? large : normal);
}
