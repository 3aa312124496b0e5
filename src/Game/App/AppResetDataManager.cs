namespace Quillet.Game;

/// <summary>
/// Handles the player's return to the game after a break. Short breaks only update reminders and saved games; after hours the game restarts at the
/// title screen, since a new day may have begun.
/// </summary>
public sealed class AppResetDataManager : Component
{
    /// <summary>After a longer break, the game restarts at the title screen.</summary>
    private static readonly TimeSpan RestartThreshold = TimeSpan.FromHours(2);

    /// <summary>After a longer break, activities are updated, and reports count a new visit.</summary>
    private static readonly TimeSpan RefreshThreshold = TimeSpan.FromMinutes(5);

    /// <summary>After a longer break, the saved game is synchronised, since the player may have used another computer.</summary>
    private static readonly TimeSpan SyncThreshold = TimeSpan.FromMinutes(1);

    /// <summary>When the player last used the game. Stored in UTC, since local time jumps by an hour twice a year.</summary>
    private DateTimeOffset lastActiveTime = Stage.Clock.UtcNow;

    private static bool HasStarted => AppSDK.IsInitialized && Stage.Scenes.Active != SceneNames.Init;
    private static LocalNotificationManager Reminders => AppFacade.Instance.GetLocalNotificationManager;
    private static AppConnectSer Service => Facade.AppGameManager.Get<AppConnectSer>()!;

    /// <summary>Returns to the title screen and loads the configuration from the server again.</summary>
    public static void ResetData()
    {
        AppFacade.Instance.GetSceneLoadManager.ReturnToTitle();
        if (StaticUI.Instance.IsSettingShowing()) StaticUI.Instance.settingPanel.ShowOrHide(show: false, immediate: true);
        // Leaving a Halloween level this way doesn't count as giving up. The player can continue the level later.
        Data.BigActivitysdata.HolidaysResetLevel = false;
        Service.ReloadConfiguration(static () =>
        {
            LoginPerDay.Init();
            LoginPerTime.Init();
        });
    }

    protected override void OnCreate() => Stage.Scenes.Loaded += OnSceneLoaded;
    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneLoaded;

    /// <summary>Detects breaks during which the window kept the focus, for example while the player was at another computer.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Input.HasNewInput && Stage.IsInForeground && HasStarted) EndBreak();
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
        // If the game restarts, the title screen updates the reminders.
        if (breakDuration > RestartThreshold) RestartGame();
        else UpdateReminders();
        if (breakDuration > RefreshThreshold)
        {
            BQAnalyReport.PostUserActiveNEW();
            Data.BigActivitysdata.RefreshStates();
            Data.PushAppData.ResetAdMaterial();
        }
        ReportDataManager.Backtogame();
    }

    /// <summary>Records that the player is present and returns how long the break was. Synchronises the saved game if needed.</summary>
    private TimeSpan EndBreak()
    {
        var dataSync = AppFacade.Instance.GetDataSyncManager;
        // The absolute value: a change of the clock by hours counts as a break in either direction.
        var breakDuration = (Stage.Clock.UtcNow - lastActiveTime).Duration();
        lastActiveTime = Stage.Clock.UtcNow;
        // After a long break, the title screen synchronises the saved game instead.
        var canSync = breakDuration > SyncThreshold && breakDuration <= RestartThreshold;
        // A new request withdraws the player's choice between two saved games until the response arrives. So while the player has to choose, only
        // longer breaks send one.
        if (canSync && (breakDuration > RefreshThreshold || !dataSync.HasPendingChoice)) dataSync.OnAppResumed();
        return breakDuration;
    }

    /// <summary>Returns to the title screen and repeats everything that happens once per start.</summary>
    private static void RestartGame()
    {
        // Called first, since it closes dialogs and levels. When they close, they may still change the data that is reset below.
        ResetData();
        Data.ProcessData.FirstLoadLoginScene = true;
        Data.ProcessData.AutoShowActivitysDialogIDs = "";
        BeeVideoTmepData.Reset();
        AppFacade.Instance.PushNotificationManager.StartApp();
        RetentionLogic.ReportReturningPlayer();
    }

    /// <summary>Shows a reminder that is due and schedules the next ones.</summary>
    private static void UpdateReminders()
    {
        LocalNotification.ShowDueReminder();
        Reminders.SendNotificationAWord();
    }

    private static void OnSceneLoaded(string sceneName, bool onTop)
    {
        // While this flag is set, the map's pop-ups wait for a tutorial. It must not stay set after the player has left the map.
        if (sceneName != SceneNames.Map) Data.ProcessData.Show13UserGuid = false;

        if (sceneName == SceneNames.Map)
        {
            AppFacade.Instance.GetDataSyncManager.OnMapOpened();
            RequestOffer();
            Data.RankData.CheckForReward();
            if (AppConnectSer.IsConfigurationMissing) Service.ReloadConfiguration();
        }
        else if (sceneName == SceneNames.Login)
        {
            UpdateReminders();
            ContinueSignInGift();
        }
        else if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true, IsNewestLevel: true }) HandleOpenedReminder();
    }

    /// <summary>Lets the gift for signing in follow after the player has chosen between two saved games.</summary>
    private static void ContinueSignInGift()
    {
        // True if the player has just chosen the saved game of another computer.
        if (!Data.ProcessData.DoFbLoginDialogShowQueueFinish) return;
        Data.ProcessData.DoFbLoginDialogShowQueueFinish = false;
        // "Gift for signing in"
        KeelLog.Log.Info("登录奖励 restart login scene");
        AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, 0);
    }

    /// <summary>Requests a new special offer from the server, unless one is still running.</summary>
    private static void RequestOffer()
    {
        if (DataManager.Offer is not { Time: > 0 }) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
    }

    /// <summary>Handles the reminder that brought the player back: shows the word that it promised, and reports its kind.</summary>
    private static void HandleOpenedReminder()
    {
        if (LocalNotification.OpenedReminder is not { } reminder) return;
        LocalNotification.OpenedReminder = null;
        var promisesWord = reminder.Id <= 3;
        if (promisesWord) DialogController.Instance?.ShowDialog(DialogType.AnswerDialog);
        ReportDataManager.LocalNoticeClick();
        if (GetReportedKind(reminder) is { } kind) BQAnalyReport.postNotifationBQ(kind);
    }

    /// <summary>Returns the number that reports use for this kind of reminder; null if it isn't reported.</summary>
    private static int? GetReportedKind(Reminder reminder) => reminder switch
    {
        { Type: LocalNotificationManager.Tournament } => 6,
        // A word of the level in which the player is stuck.
        { Id: < 100 } => 2,
        // The daily puzzle: already won, or not yet.
        { Id: 101 } => reminder.Message == LanguageManager.Get("Noti_Daily_DesFinish") ? 3 : 4,
        // An invitation to come back after days.
        { Id: 202 or 203 or 204 } => 5,
        // The daily gift.
        { Id: 301 } => 1,
        _ => null,
    };
}
