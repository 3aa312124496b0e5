namespace Quillet.Game;

/// <summary>One reminder on its way. A new one with the same id takes its place.</summary>
public sealed record Reminder(int id, DateTime due, string type, string title, string message);

/// <summary>
/// The player's reminders. Nothing of the game runs while it is closed, so it keeps the plan itself and shows what came due
/// when the player is back.
/// </summary>
public static class LocalNotification
{
    private const int LastAnswer = 3;

    private static readonly PerStage<Reminder?> followed = new();

    /// <summary>The reminder that brought the player back.</summary>
    public static Reminder? OpenedReminder { get => followed.Value; set => followed.Value = value; }

    public static IReadOnlyList<Reminder> ScheduledReminders
    {
        get => UPlayerPrefs.GetObject<List<Reminder>>(PrefKeys.PlannedReminders, []);
        private set => UPlayerPrefs.SetObject(PrefKeys.PlannedReminders, value);
    }

    /// <summary>Whether the player wants none.</summary>
    public static bool IsDisabled
    {
        get => CPlayerPrefs.GetBool(PrefKeys.disableNotiKey, false);
        set => CPlayerPrefs.SetBool(PrefKeys.disableNotiKey, value);
    }

    public static void SendNotification(int id, TimeSpan delay, string title, string message, string Notifytype)
    {
        if (IsDisabled)
        {
            KeelLog.Log.Info("用户禁止推送通知");
            return;
        }
        var due = Stage.Clock.Now + delay;
        KeelLog.Log.Info($"注册推送通知 tiele：{Notifytype} message: {message} time: {due}");
        ScheduledReminders = [.. ScheduledReminders.Where(other => other.id != id), new(id, due, Notifytype, title, message)];
    }

    public static void CancelNotificationById(int id) => ScheduledReminders = [.. ScheduledReminders.Where(other => other.id != id)];
    public static void CanvelAllLocalNotification() => ScheduledReminders = [];

    /// <summary>
    /// 1 where reminders may be shown. Nobody has to allow what stays inside the game;
    /// testers can set 0, where they can't, and 2, where nobody was asked yet.
    /// </summary>
    public static int GetNotificationState() => UPlayerPrefs.GetInt(PrefKeys.NotificationState, 1);

    /// <summary>Asks the computer, which has nothing against it.</summary>
    public static void RequestPushAuthentication()
    {
        UPlayerPrefs.DeleteKey(PrefKeys.NotificationState);
        IsDisabled = false;
        AppFacade.Instance.GetLocalNotificationManager.SendNotificationAWord();
    }

    /// <summary>
    /// Shows the newest reminder that has come due. One that promised a word keeps its promise in the next level.
    /// </summary>
    public static void ShowDueReminder()
    {
        var due = ScheduledReminders.Where(static reminder => reminder.due <= Stage.Clock.Now).OrderBy(static reminder => reminder.due).ToList();
        if (due.Count == 0) return;
        ScheduledReminders = [.. ScheduledReminders.Except(due)];
        if (IsDisabled) return;
        // A promised word comes before all else.
        OpenedReminder = due.Find(static reminder => reminder.id <= LastAnswer) ?? OpenedReminder ?? due[^1];
        // How a tournament ended shows itself now, and needs no company.
        if (Data.WeekendRankData is { IsDone.Value: false } rank && rank.EndTime.Value <= Stage.Clock.Now) return;
        if (due.FindLast(static reminder => reminder.id > LastAnswer) is not { } newest) return;
        // The puzzle may have been won since it was planned, or another day have begun.
        var message = newest.type == LocalNotificationManager.Daily ? LocalNotificationManager.GetDailyText(Stage.Clock.Now) : newest.message;
        // It is for who comes. Whoever has gone on may have taken the gift already that it calls for.
        var here = Stage.Scenes.Active;
        Notice.instance?.ShowMessage(message, "Reminder", "", fontSize: 30, isNews: () => Stage.Scenes.Active == here);
    }
}
