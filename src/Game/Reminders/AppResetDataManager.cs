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
    /// <summary>When something was pressed last, by the frames: whoever sets the computer's clock is there.</summary>
    private double touched;

    private static LocalNotificationManager Reminders => AppFacade.Instance.GetLocalNotificationManager;

    /// <summary>The same without closing what is open.</summary>
    public static void ResetData()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Login);
        ServerConfigLoadUtils.GetServerConfig(static _ =>
        {
            LoginPerDay.Init();
            LoginPerTime.Init();
            PurchaserManager.Refresh();
            // A week of the ranking may have ended, and its reward waits.
            Data.Localinfo.Come();
            Data.RankData.GetList(static _ => { });
            // A month may have begun, and with it a world.
            AppFacade.levelLoopController?.GetServerTime();
            // From the title levels can be won without a look at the map.
            ActivityOffer.AskAgain(static () => { });
        });
    }

    protected override void OnCreate() => Stage.Scenes.Loaded += OnSceneLoaded;
    protected override void OnDestroy() => Stage.Scenes.Loaded -= OnSceneLoaded;

    protected override void OnFocus(bool focused)
    {
        touched = Stage.Clock.RealTime;
        // While the game starts there is nothing to go back to.
        if (!AppSDK.IsInitialized || Stage.Scenes.Active == SceneNames.Init) return;
        if (!focused)
        {
            playergoHomeDateTime = Stage.Clock.UtcNow;
            return;
        }
        var away = Stage.Clock.UtcNow - playergoHomeDateTime;
        if (away > LongAway)
        {
            DialogController.instance?.CloseCurrentDialog();
            if (StaticUI.Instance.IsSettingShowing()) StaticUI.Instance.settingPanel.ShowOrHide(false, true);
            ResetData();
        }
        // The title reminds by itself.
        else Remind();
        if (away > Away)
        {
            BQAnalyReport.PostUserActiveNEW();
            Data.BigActivitysdata.RefreshStates();
            Data.PushAppData.ResetAdMaterial();
        }
        ReportDataManager.Backtogame();
    }

    /// <summary>Who leaves it open in front of a computer that never sleeps is away too, and back with the first touch.</summary>
    protected override void OnStep()
    {
        if (!Stage.Input.AnyPressed) return;
        var untouched = TimeSpan.FromSeconds(Stage.Clock.RealTime - touched);
        touched = Stage.Clock.RealTime;
        if (untouched <= LongAway) return;
        playergoHomeDateTime = Stage.Clock.UtcNow - untouched;
        OnFocus(true);
    }

    private static void Remind()
    {
        LocalNotification.ShowDue();
        Reminders.SendNotificationAWord();
    }

    private static void OnSceneLoaded(string sceneName, bool onTop)
    {
        // What holds back greetings belongs to one visit to the map.
        if (sceneName != SceneNames.Map) Data.ProcessData.Show13UserGuid = false;

        if (sceneName == SceneNames.Map) AskForGift();
        else if (sceneName == SceneNames.Login)
        {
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
