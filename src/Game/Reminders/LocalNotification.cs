namespace Quillet.Game;

/// <summary>
/// Schedules and shows reminders. They aren't notifications of the system: a reminder is shown in the game, when the player returns to it.
/// </summary>
public static class LocalNotification
{
    // The possible results of GetNotificationState: whether the game is allowed to show reminders.
    public const int Blocked = 0, Allowed = 1, NotAsked = 2;

    /// <summary>Reminders with an id up to this number promise to reveal a word of the level.</summary>
    private const int LastWordReminderId = 3;

    private static readonly PerStage<bool> IsWordPromisedPerStage = new();

    /// <summary>Whether a reminder that promises a word has brought the player back. The newest level reveals the word.</summary>
    public static bool IsWordPromised { get => IsWordPromisedPerStage.Value; set => IsWordPromisedPerStage.Value = value; }

    /// <summary>The stored reminders that haven't been shown yet.</summary>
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

    /// <summary>Schedules a reminder, unless the player has switched reminders off.</summary>
    public static void SendNotification(int id, TimeSpan delay, string title, string message, string type)
    {
        if (IsDisabled)
        {
            // In English: "The player has disabled notifications"
            KeelLog.Log.Info("用户禁止推送通知");
            return;
        }
        var due = Stage.Clock.Now + delay;
        // In English: "Scheduling a notification, title"
        KeelLog.Log.Info($"注册推送通知 tiele：{type} message: {message} time: {due}");
        ScheduledReminders = [.. ScheduledReminders.Where(other => other.Id != id), new(id, due, type, title, message)];
    }

    public static void CancelNotificationById(int id) => ScheduledReminders = [.. ScheduledReminders.Where(other => other.Id != id)];

    public static void CanvelAllLocalNotification() => ScheduledReminders = [];

    /// <summary>
    /// Returns whether reminders are allowed. The game shows reminders itself and needs no permission from the system. The answer is therefore always
    /// <see cref="Allowed"/>, unless a tester has set another state.
    /// </summary>
    public static int GetNotificationState() => UPlayerPrefs.GetInt(PrefKeys.NotificationState, Allowed);

    /// <summary>Requests the permission to show reminders, which is always granted.</summary>
    public static void RequestPushAuthentication()
    {
        UPlayerPrefs.DeleteKey(PrefKeys.NotificationState);
        IsDisabled = false;
        AppFacade.Instance.GetLocalNotificationManager.SendNotificationAWord();
    }

    /// <summary>Shows the newest due reminder. Reminders that promise a word aren't shown: the newest level reveals the word instead.</summary>
    /// <returns>The reminder that has brought the player back to the game; null if none was due.</returns>
    public static Reminder? ShowDueReminder()
    {
        var dueReminders = TakeDueReminders();
        if (dueReminders.Count == 0 || IsDisabled) return null;
        var wordReminder = dueReminders.Find(PromisesWord);
        if (wordReminder is not null) IsWordPromised = true;
        var newestWithoutWord = dueReminders.FindLast(static reminder => !PromisesWord(reminder));
        // The game may be about to show the tournament's result, and a reminder would cover it.
        if (newestWithoutWord is not null && !IsTournamentResultDue()) Show(newestWithoutWord);
        return wordReminder ?? newestWithoutWord;
    }

    public static bool PromisesWord(Reminder reminder) => reminder.Id <= LastWordReminderId;

    /// <summary>Removes all due reminders from the schedule and returns them, with the newest at the end.</summary>
    private static List<Reminder> TakeDueReminders()
    {
        var dueReminders = ScheduledReminders.Where(static reminder => reminder.Due <= Stage.Clock.Now).OrderBy(static reminder => reminder.Due).ToList();
        if (dueReminders.Count > 0) ScheduledReminders = [.. ScheduledReminders.Except(dueReminders)];
        return dueReminders;
    }

    private static bool IsTournamentResultDue() =>
        Data.WeekendRankData is { IsDone.Value: false } tournament && tournament.EndTime.Value <= Stage.Clock.Now;

    private static void Show(Reminder reminder)
    {
        // The reminder's text may be out of date: the player may have won the daily puzzle since, or a new day may have begun.
        var isAboutDailyPuzzle = reminder.Type == LocalNotificationManager.Daily;
        var message = isAboutDailyPuzzle ? LocalNotificationManager.GetDailyText(Stage.Clock.Now) : reminder.Message;
        // The reminder is only shown in the current scene. Later, the player may already have taken the gift that the reminder is about.
        var scene = Stage.Scenes.Active;
        Notice.Instance?.ShowMessage(message, "Reminder", "", fontSize: 30, isStillRelevant: () => Stage.Scenes.Active == scene);
    }
}
