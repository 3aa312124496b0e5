using static Quillet.Game.LocalNotificationManager;

namespace Quillet.Game;

/// <summary>What the game does when the player arrives in a scene, besides the scene's own start.</summary>
public static class SceneArrival
{
    /// <summary>The numbers that stand for reminders in reports.</summary>
    private enum ReportedReminder { DailyGift = 1, Word = 2, DailyPuzzle = 3, WonDailyPuzzle = 4, Absence = 5, Tournament = 6 }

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
        else if (PlayMode.Current is { HasClassicLevels: true, IsLevelOpen: true, IsNewestLevel: true }) ShowPromisedWord();
    }

    /// <summary>Shows and reports a reminder if one is due, and schedules the next ones.</summary>
    public static void UpdateReminders()
    {
        if (LocalNotification.ShowDueReminder() is { } reminder) ReportOpenedReminder(reminder);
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

    /// <summary>If a reminder has promised a word, shows it.</summary>
    private static void ShowPromisedWord()
    {
        if (!LocalNotification.IsWordPromised) return;
        LocalNotification.IsWordPromised = false;
        DialogController.Instance?.ShowDialog(DialogType.AnswerDialog);
    }

    /// <summary>Reports that a reminder has brought the player back to the game.</summary>
    private static void ReportOpenedReminder(Reminder reminder)
    {
        ReportDataManager.LocalNoticeClick();
        if (FindReported(reminder) is { } reported) BQAnalyReport.postNotifationBQ((int)reported, GetDaysAway(reminder));
    }

    /// <summary>Returns for how many days the player was away when a reminder brought them back.</summary>
    private static int GetDaysAway(Reminder reminder)
    {
        var player = Data.PlayerData;
        // When the game returns to the title after a break, it counts the login only after the configuration has loaded. The stored login is then still
        // the one before the reminder.
        var isLoginCounted = player.NearLoginTime >= reminder.Due;
        return (int)(isLoginCounted ? player.LoginDistanceInTwoLogin : (Stage.Clock.Now - player.NearLoginTime).TotalDays);
    }

    /// <summary>Returns how a reminder is reported, or null if it isn't.</summary>
    private static ReportedReminder? FindReported(Reminder reminder)
    {
        if (reminder.Type == Tournament) return ReportedReminder.Tournament;
        if (LocalNotification.PromisesWord(reminder)) return ReportedReminder.Word;
        return (ReminderId)reminder.Id switch
        {
            // The text depends on whether the player has already won the daily puzzle.
            ReminderId.Evening when reminder.Message == LanguageManager.Get("Noti_Daily_DesFinish") => ReportedReminder.DailyPuzzle,
            ReminderId.Evening => ReportedReminder.WonDailyPuzzle,
            ReminderId.AwayForThreeDays or ReminderId.AwayForFiveDays or ReminderId.AwayForSevenDays => ReportedReminder.Absence,
            ReminderId.DailyGift => ReportedReminder.DailyGift,
            _ => null,
        };
    }
}
