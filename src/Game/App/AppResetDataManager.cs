namespace Quillet.Game;

/// <summary>
/// Handles the player's return to the game after a break. After some hours, the game restarts at the title screen, because a new day may have begun.
/// A shorter break only updates data such as reminders and the saved game.
/// </summary>
public sealed class AppResetDataManager : Component
{
    /// <summary>If the player was away for longer than this, the game restarts at the title screen.</summary>
    private static readonly TimeSpan RestartThreshold = TimeSpan.FromHours(2);

    /// <summary>If the player was away for longer than this, the game updates its activities, and reports count a new visit.</summary>
    private static readonly TimeSpan RefreshThreshold = TimeSpan.FromMinutes(5);

    /// <summary>
    /// If the player was away for longer than this, the saved game is synchronised, because the player may have used another computer.
    /// </summary>
    private static readonly TimeSpan SyncThreshold = TimeSpan.FromMinutes(1);

    /// <summary>When the player last used the game. In UTC, because local time jumps by an hour twice a year.</summary>
    private DateTimeOffset lastActiveTime = Stage.Clock.UtcNow;

    private static bool HasStarted => AppSDK.IsInitialized && Stage.Scenes.Active != SceneNames.Init;

    /// <summary>Returns to the title screen, and loads the configuration from the server again.</summary>
    public static void ResetData()
    {
        AppFacade.Instance.GetSceneLoadManager.ReturnToTitle();
        if (StaticUI.Instance.IsSettingShowing()) StaticUI.Instance.settingPanel.ShowOrHide(show: false, immediate: true);
        // Leaving a Halloween level because of a restart doesn't count as giving up. The player can continue the level later.
        Data.BigActivitysdata.HolidaysResetLevel = false;
        Facade.AppGameManager.Get<AppConnectSer>()!.ReloadConfiguration(static () =>
        {
            LoginPerDay.Init();
            LoginPerTime.Init();
        });
    }

    protected override void OnCreate() => Stage.Scenes.Loaded += SceneArrival.OnSceneLoaded;
    protected override void OnDestroy() => Stage.Scenes.Loaded -= SceneArrival.OnSceneLoaded;

    /// <summary>Checks for new input after a break. The window may have kept the focus while the player was away.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Input.HasNewInput && Stage.IsInForeground && HasStarted) SyncSave(EndBreak());
    }

    protected override void OnFocus(bool focused)
    {
        if (!HasStarted) return;
        if (!focused)
        {
            lastActiveTime = Stage.Clock.UtcNow;
            return;
        }
        var breakDuration = EndBreak();
        SyncSave(breakDuration);
        // After a very long break, the game restarts, and the title screen updates the reminders. Otherwise, update them here.
        if (breakDuration > RestartThreshold) RestartGame();
        else SceneArrival.UpdateReminders();
        if (breakDuration > RefreshThreshold)
        {
            BQAnalyReport.PostUserActiveNEW();
            Data.BigActivitysdata.RefreshStates();
            Data.PushAppData.ResetAdMaterial();
        }
        ReportDataManager.Backtogame();
    }

    /// <summary>Stores that the player is active again, and returns how long the player was away.</summary>
    private TimeSpan EndBreak()
    {
        // Use the absolute value, because the duration is negative if the computer's clock was set back.
        var breakDuration = (Stage.Clock.UtcNow - lastActiveTime).Duration();
        lastActiveTime = Stage.Clock.UtcNow;
        return breakDuration;
    }

    /// <summary>Synchronises the saved game, unless the break was very short or very long.</summary>
    private static void SyncSave(TimeSpan breakDuration)
    {
        if (breakDuration <= SyncThreshold) return;
        // After a very long break, the game restarts, and the title screen synchronises the saved game.
        if (breakDuration > RestartThreshold) return;
        // If the player still has to choose between two saved games, a new request hides that choice until the service responds. So only send one after a
        // longer break.
        var dataSync = AppFacade.Instance.GetDataSyncManager;
        if (breakDuration > RefreshThreshold || !dataSync.HasPendingChoice) dataSync.OnAppResumed();
    }

    /// <summary>Returns to the title screen, and repeats what the game does once at each start.</summary>
    private static void RestartGame()
    {
        // Return to the title screen first. This closes dialogs and levels, which may still change the data that is reset below.
        ResetData();
        Data.ProcessData.FirstLoadLoginScene = true;
        Data.ProcessData.AutoShowActivitysDialogIDs = "";
        BeeVideoTmepData.Reset();
        AppFacade.Instance.PushNotificationManager.StartApp();
        RetentionLogic.ReportReturningPlayer();
    }
}
