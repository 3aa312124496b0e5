using static Quillet.Game.LocalNotificationManager;

namespace Quillet.Game;

/// <summary>What the game does when the player arrives in a scene, besides the scene's own start.</summary>
public static class SceneArrival
{
    public static void OnSceneLoaded(string sceneName, bool onTop)
    {
        // Popups wait for a reward or a tutorial on the map. If the player leaves the map before its end, they no longer have to.
        if (sceneName != SceneNames.Map) ArrivalPopups.MustWait = false;

        if (sceneName == SceneNames.Map) OnMapOpened();
        else if (sceneName == SceneNames.Login)
        {
            UpdateReminders();
            ContinueSignInGift();
        }
        else if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true, IsNewestLevel: true }) HandleOpenedReminder();
    }

    /// <summary>Shows a reminder if one is due, and schedules the next ones.</summary>
    public static void UpdateReminders()
    {
        LocalNotification.ShowDueReminder();
        AppFacade.Instance.GetLocalNotificationManager.SendNotificationAWord();
    }

    private static void OnMapOpened()
    {
        AppFacade.Instance.GetDataSyncManager.OnMapOpened();
        var hasValidOffer = DataManager.Offer is { Time: > 0 };
        if (!hasValidOffer) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        Data.RankData.CheckForReward();
        if (AppConnectSer.IsConfigurationMissing) Facade.AppGameManager.Get<AppConnectSer>()!.ReloadConfiguration();
    }

    /// <summary>Lets the player receive the gift for signing in. The gift had to wait until the player had chosen between two saved games.</summary>
    private static void ContinueSignInGift()
    {
        // `DoFbLoginDialogShowQueueFinish` is set if the player has just chosen the saved game of another computer.
        if (!Data.ProcessData.DoFbLoginDialogShowQueueFinish) return;
        Data.ProcessData.DoFbLoginDialogShowQueueFinish = false;
        // Log text: "Gift for signing in"
        KeelLog.Log.Info("登录奖励 restart login scene");
        AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.FbLoginDialogShowQueue, 0);
    }

    /// <summary>If the player has opened the game through a reminder, shows the word that the reminder promised, and reports the click.</summary>
    private static void HandleOpenedReminder()
    {
        if (LocalNotification.OpenedReminder is not { } reminder) return;
        LocalNotification.OpenedReminder = null;
        if (LocalNotification.PromisesWord(reminder)) DialogController.Instance?.ShowDialog(DialogType.AnswerDialog);
        ReportDataManager.LocalNoticeClick();
        if (FindReportedKind(reminder) is { } kind) BQAnalyReport.postNotifationBQ(kind);
    }

    /// <summary>Returns the number that stands for a kind of reminder in reports. Null if that kind isn't reported.</summary>
    private static int? FindReportedKind(Reminder reminder)
    {
        if (reminder.Type == Tournament) return 6;
        if (LocalNotification.PromisesWord(reminder)) return 2;
        return (ReminderId)reminder.Id switch
        {
            // The text, and with it the number, depends on whether the player has already won the daily puzzle.
            ReminderId.Evening => reminder.Message == LanguageManager.Get("Noti_Daily_DesFinish") ? 3 : 4,
            ReminderId.AwayForThreeDays or ReminderId.AwayForFiveDays or ReminderId.AwayForSevenDays => 5,
            ReminderId.DailyGift => 1,
            _ => null,
        };
    }
}
