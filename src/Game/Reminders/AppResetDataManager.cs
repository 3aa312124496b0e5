namespace Quillet.Game;

/// <summary>
/// Looks after the player's return: reminders are shown and planned anew, and after hours away the game begins again at the
/// title, as a new day may have.
/// </summary>
public sealed class AppResetDataManager : Component
{
    private static readonly TimeSpan LongAway = TimeSpan.FromHours(2), Away = TimeSpan.FromMinutes(5);

    /// <summary>A moment: on the wall an hour can be missing, or come twice.</summary>
    private DateTimeOffset playergoHomeDateTime = Stage.Clock.UtcNow;
    /// <summary>When something was pressed last.</summary>
    private double pressed = Stage.Clock.RealTime;

    private static LocalNotificationManager Reminders => AppFacade.Instance.GetLocalNotificationManager;

    /// <summary>The title again, with what the server says by now. What is open stays so.</summary>
    public static void ResetData()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Login);
        // Gift days and packs go by the month, and another one may have begun.
        Facade.AppGameManager.Get<AppConnectSer>()!.LoadBusinessUrls();
        ServerConfigLoadUtils.GetServerConfig(static _ =>
        {
            LoginPerDay.Init();
            LoginPerTime.Init();
            PurchaserManager.Refresh();
            // A week of the ranking may have ended, and its reward waits.
            Data.Localinfo.Come();
            Data.RankData.GetList(static _ => { });
            // From the title levels can be won without a look at the map.
            ActivityOffer.AskAgain(static () => { });
        });
    }

    protected override void OnCreate() => Stage.Scenes.Loaded += OnSceneLoaded;
    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneLoaded;

    /// <summary>Who goes away while the game stays in front, on a computer that doesn't sleep, has told nobody.</summary>
    protected override void OnStep()
    {
        if (!Stage.Input.AnyPressed) return;
        var away = TimeSpan.FromSeconds(Stage.Clock.RealTime - pressed);
        pressed = Stage.Clock.RealTime;
        if (away > LongAway) ComeBack(away);
    }

    protected override void OnFocus(bool focused)
    {
        pressed = Stage.Clock.RealTime;
        if (focused) ComeBack(Stage.Clock.UtcNow - playergoHomeDateTime);
        else playergoHomeDateTime = Stage.Clock.UtcNow;
    }

    private static void ComeBack(TimeSpan away)
    {
        // While the game starts there is nothing to go back to.
        if (!AppSDK.IsInitialized || Stage.Scenes.Active == SceneNames.Init) return;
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

    /// <summary>As after a start: what comes once in each has its turn again.</summary>
    private static void BeginAnew()
    {
        DialogController.instance?.CloseCurrentDialog();
        if (StaticUI.Instance.IsSettingShowing()) StaticUI.Instance.settingPanel.ShowOrHide(false, true);
        (Data.ProcessData.FirstLoadLoginScene, Data.ProcessData.AutoShowActivitysDialogIDs) = (true, "");
        BeeVideoTmepData.Forget();
        AppFacade.Instance.PushNotificationManager.StartApp();
        AppFacade.Instance.ConfigManager.LookOnline();
        // A new month may have opened a world.
        AppFacade.levelLoopController?.GetServerTime();
        RetentionLogic.Look();
        ResetData();
    }

    private static void Remind()
    {
        LocalNotification.ShowDue();
        Reminders.SendNotificationAWord();
    }

    private static void OnSceneLoaded(string sceneName, bool onTop)
    {
        if (sceneName == SceneNames.Map) AskForGift();
        else if (sceneName == SceneNames.Login)
        {
            // What held back greetings on an earlier visit to the map is over.
            Data.ProcessData.Show13UserGuid = false;
            Remind();
            EndChoice();
        }
        else if (PlayMode.Current is { IsRoad: true, IsPlayed: true, IsNewestLevel: true }) GetAppStartFrom();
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
        var id = PlatformUtil.GetNotificationBackId();
        if (id == 0) return;
        LocalNotification.Followed = 0;
        if (id <= 3) DialogController.instance?.ShowDialog(DialogType.AnswerDialog);
        ReportDataManager.LocalNoticeClick();
        int? kind = id switch { < 100 => 2, 101 => 4, 202 or 203 or 204 => 5, 301 => 1, 401 => 6, _ => null };
        if (kind is { } known) BQAnalyReport.postNotifationBQ(known);
    }
}
