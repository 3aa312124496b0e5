namespace Quillet.Game;

/// <summary>A scheduled reminder. Stored as JSON, so the names are fixed. A new reminder replaces the one with the same id.</summary>
public sealed record Reminder(int id, DateTime due, string type, string title, string message);

/// <summary>
/// Schedules reminders and shows them. They don't use the system's notifications: the game stores them, and shows those that have become due when it is
/// started again.
/// </summary>
public static class LocalNotification
{
    /// <summary>Reminders with an id up to this one promise the player a word of the level.</summary>
    private const int LastWordReminderId = 3;

    private static readonly PerStage<Reminder?> OpenedReminderPerStage = new();

    /// <summary>The reminder that counts as the one that brought the player back to the game; null if none was due.</summary>
    public static Reminder? OpenedReminder { get => OpenedReminderPerStage.Value; set => OpenedReminderPerStage.Value = value; }

    public static IReadOnlyList<Reminder> ScheduledReminders
    {
        get => UPlayerPrefs.GetObject<List<Reminder>>(PrefKeys.PlannedReminders, []);
        private set => UPlayerPrefs.SetObject(PrefKeys.PlannedReminders, value);
    }

    /// <summary>Whether the player has switched reminders off.</summary>
    public static bool IsDisabled
    {
        get => CPlayerPrefs.GetBool(PrefKeys.disableNotiKey, false);
        set => CPlayerPrefs.SetBool(PrefKeys.disableNotiKey, value);
    }

    public static void SendNotification(int id, TimeSpan delay, string title, string message, string type)
    {
        if (IsDisabled)
        {
            // "The player has disabled notifications"
            KeelLog.Log.Info("用户禁止推送通知");
            return;
        }
        var due = Stage.Clock.Now + delay;
        // "Scheduling notification, title"
        KeelLog.Log.Info($"注册推送通知 tiele：{type} message: {message} time: {due}");
        ScheduledReminders = [.. ScheduledReminders.Where(other => other.id != id), new(id, due, type, title, message)];
    }

    public static void CancelNotificationById(int id) => ScheduledReminders = [.. ScheduledReminders.Where(other => other.id != id)];
    public static void CanvelAllLocalNotification() => ScheduledReminders = [];

    /// <summary>
    /// Returns whether reminders are permitted: 1 if they are, 0 if the system blocks them, and 2 if the player wasn't asked yet. Reminders inside the
    /// game need no permission, so the other values only occur when testers set them.
    /// </summary>
    public static int GetNotificationState() => UPlayerPrefs.GetInt(PrefKeys.NotificationState, 1);

    /// <summary>Requests the permission to show reminders, which is always granted.</summary>
    public static void RequestPushAuthentication()
    {
        UPlayerPrefs.DeleteKey(PrefKeys.NotificationState);
        IsDisabled = false;
        AppFacade.Instance.GetLocalNotificationManager.SendNotificationAWord();
    }

    /// <summary>Shows the newest reminder that has become due. A reminder that promises a word isn't shown: its word is revealed in the next level.</summary>
    public static void ShowDueReminder()
    {
        var dueReminders = ScheduledReminders.Where(static reminder => reminder.due <= Stage.Clock.Now).OrderBy(static reminder => reminder.due).ToList();
        if (dueReminders.Count == 0) return;
        ScheduledReminders = [.. ScheduledReminders.Except(dueReminders)];
        if (IsDisabled) return;
        // A reminder that promises a word has priority.
        OpenedReminder = dueReminders.Find(static reminder => reminder.id <= LastWordReminderId) ?? OpenedReminder ?? dueReminders[^1];
        // The result of a tournament is shown now. A reminder would get in the way.
        if (Data.WeekendRankData is { IsDone.Value: false } tournament && tournament.EndTime.Value <= Stage.Clock.Now) return;
        if (dueReminders.FindLast(static reminder => reminder.id > LastWordReminderId) is not { } newest) return;
        // The text about the daily puzzle may be out of date: the puzzle may have been won since, or another day may have begun.
        var message = newest.type == LocalNotificationManager.Daily ? LocalNotificationManager.GetDailyText(Stage.Clock.Now) : newest.message;
        // Only shown in the present scene. Later, the player may have taken the gift already that the reminder is about.
        var scene = Stage.Scenes.Active;
        Notice.instance?.ShowMessage(message, "Reminder", "", fontSize: 30, isStillRelevant: () => Stage.Scenes.Active == scene);
    }
}
