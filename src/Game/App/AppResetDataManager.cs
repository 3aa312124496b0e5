namespace Quillet.Game;

/// <summary>
/// Looks after the player's return: reminders are shown and planned anew, and after hours away the game begins again at the
/// title, as a new day may have.
/// </summary>
public sealed class AppResetDataManager : Component
{
    private static readonly TimeSpan LongAway = TimeSpan.FromHours(2), Away = TimeSpan.FromMinutes(5);
    /// <summary>Long enough for a look at another computer.</summary>
    private static readonly TimeSpan Glance = TimeSpan.FromMinutes(1);

    /// <summary>When the player was last seen here. A moment: on the wall an hour can be missing, or come twice.</summary>
    private DateTimeOffset playergoHomeDateTime = Stage.Clock.UtcNow;

    /// <summary>While the game starts there is nothing to go back to.</summary>
    private static bool HasBegun => AppSDK.IsInitialized && Stage.Scenes.Active != SceneNames.Init;
    private static LocalNotificationManager Reminders => AppFacade.Instance.GetLocalNotificationManager;
    private static AppConnectSer Service => Facade.AppGameManager.Get<AppConnectSer>()!;

    /// <summary>The title again, with what the server says by now.</summary>
    public static void ResetData()
    {
        AppFacade.Instance.GetSceneLoadManager.ReturnToTitle();
        if (StaticUI.Instance.IsSettingShowing()) StaticUI.Instance.settingPanel.ShowOrHide(false, true);
        // Whoever is led out of a level of the nights hasn't given up: the turn goes on where it was.
        Data.BigActivitysdata.HolidaysResetLevel = false;
        Service.ReloadConfiguration(static () =>
        {
            LoginPerDay.Init();
            LoginPerTime.Init();
        });
    }

    protected override void OnCreate() => Stage.Scenes.Loaded += OnSceneLoaded;
    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneLoaded;

    /// <summary>This game can stay in front while the player is at another computer.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Input.HasNewInput && Stage.IsInForeground && HasBegun) See();
    }

    protected override void OnFocus(bool focused)
    {
        if (!HasBegun) return;
        if (!focused)
        {
            playergoHomeDateTime = Stage.Clock.UtcNow;
            return;
        }
        var away = See();
        // The title reminds by itself.
        if (away > LongAway) BeginAnew();
        else Remind();
        if (away > Away)
        {
            BQAnalyReport.PostUserActiveNEW();
            Data.BigActivitysdata.RefreshStates();
            Data.PushAppData.ResetAdMaterial();
        }
        ReportDataManager.Backtogame();
    }

    /// <summary>Answers how long the player wasn't seen. What happened elsewhere meanwhile is asked at once, or by the title.</summary>
    private TimeSpan See()
    {
        var saves = AppFacade.Instance.GetDataSyncManager;
        // A clock that was put right by hours is a return too, whichever way it went.
        var away = (Stage.Clock.UtcNow - playergoHomeDateTime).Duration();
        playergoHomeDateTime = Stage.Clock.UtcNow;
        // Until the answer comes, what is known of another computer's game doesn't count: it is looked up anew only after minutes.
        if (away > Glance && away <= LongAway && (away > Away || !saves.HasPendingChoice)) saves.OnAppResumed();
        return away;
    }

    /// <summary>As after a start: what comes once in each has its turn again.</summary>
    private static void BeginAnew()
    {
        // What is open ends first, and may still count something.
        ResetData();
        (Data.ProcessData.FirstLoadLoginScene, Data.ProcessData.AutoShowActivitysDialogIDs) = (true, "");
        BeeVideoTmepData.Reset();
        AppFacade.Instance.PushNotificationManager.StartApp();
        RetentionLogic.CheckRetention();
    }

    private static void Remind()
    {
        LocalNotification.ShowDueReminder();
        Reminders.SendNotificationAWord();
    }

    private static void OnSceneLoaded(string sceneName, bool onTop)
    {
        // What holds back greetings belongs to one visit to the map.
        if (sceneName != SceneNames.Map) Data.ProcessData.Show13UserGuid = false;

        if (sceneName == SceneNames.Map)
        {
            AppFacade.Instance.GetDataSyncManager.OnMapOpened();
            AskForGift();
            Data.RankData.CheckForReward();
            if (AppConnectSer.IsConfigurationMissing) Service.ReloadConfiguration();
        }
        else if (sceneName == SceneNames.Login)
        {
            Remind();
            EndChoice();
        }
        else if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true, IsNewestLevel: true }) GetAppStartFrom();
    }

    /// <summary>The player has taken another computer's record, for which the gift for signing in has waited.</summary>
    private static void EndChoice()
    {
        if (!Data.ProcessData.DoFbLoginDialogShowQueueFinish) return;
        Data.ProcessData.DoFbLoginDialogShowQueueFinish = false;
        KeelLog.Log.Info("登录奖励 restart login scene");
        AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, 0);
    }

    /// <summary>What the server offers, unless an offer still runs.</summary>
    private static void AskForGift()
    {
        if (DataManager.Offer is not { Time: > 0 }) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
    }

    /// <summary>Keeps what the reminder promised that the player followed.</summary>
    private static void GetAppStartFrom()
    {
        if (LocalNotification.OpenedReminder is not { } reminder) return;
        LocalNotification.OpenedReminder = null;
        if (reminder.id <= 3) DialogController.instance?.ShowDialog(DialogType.AnswerDialog);
        ReportDataManager.LocalNoticeClick();
        int? kind = reminder switch
        {
            { type: LocalNotificationManager.Tournament } => 6,
            { id: < 100 } => 2,
            { id: 101 } => reminder.message == LanguageManager.Get("Noti_Daily_DesFinish") ? 3 : 4,
            { id: 202 or 203 or 204 } => 5,
            { id: 301 } => 1,
            _ => null,
        };
        if (kind is { } known) BQAnalyReport.postNotifationBQ(known);
    }
}
