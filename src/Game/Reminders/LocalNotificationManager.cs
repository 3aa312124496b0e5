namespace Quillet.Game;

/// <summary>
/// Decides which reminders the player gets and when. They are scheduled again whenever the player returns to the game, except the one about lives,
/// which is scheduled when a level in the gardens starts.
/// </summary>
public sealed class LocalNotificationManager : Component
{
    public enum ReminderId
    {
        WordAfterTwoDays = 1,
        WordAfterFourDays = 3,

        /// <summary>The reminder about the daily puzzle, or about the tournament while one is running.</summary>
        Evening = 101,

        AwayForThreeDays = 202,
        AwayForFiveDays = 203,
        AwayForSevenDays = 204,
        DailyGift = 301,
        NextTournament = 401,
        LivesRecovered = 402,
    }

    // The types of reminders about the daily puzzle and the tournament.
    public const string Daily = "Daily", Tournament = "Tournament";

    /// <summary>The time of day at which the evening reminder is shown.</summary>
    private static readonly TimeSpan EveningTime = TimeSpan.FromHours(19);

    /// <summary>The shortest time between the evening reminder and the reminder about the daily gift.</summary>
    private static readonly TimeSpan MinInterval = TimeSpan.FromMinutes(30);

    /// <summary>Reminders that promise to reveal a word of the level, with the number of days without playing after which they are shown.</summary>
    private static readonly (ReminderId Id, int Days)[] WordReminders = [(ReminderId.WordAfterTwoDays, 2), (ReminderId.WordAfterFourDays, 4)];

    /// <summary>Reminders that ask the player to come back, with the number of days without playing after which they are shown.</summary>
    private static readonly (ReminderId Id, int Days)[] ComeBackReminders =
        [(ReminderId.AwayForThreeDays, 3), (ReminderId.AwayForFiveDays, 5), (ReminderId.AwayForSevenDays, 7)];

    private static string Title => LanguageManager.Get("GAME_TITLE");
    private static DateTime Now => Stage.Clock.Now;

    private static DateTime NextEvening
    {
        get
        {
            var thisEvening = Now.Date + EveningTime;
            return thisEvening >= Now ? thisEvening : thisEvening.AddDays(1);
        }
    }

    /// <summary>Whether the current tournament is still running on the next evening.</summary>
    private static bool IsTournamentNextEvening =>
        Data.WeekendRankData.IsDuringRank.Value && Data.WeekendRankData.EndTime.Value > NextEvening;

    /// <summary>Returns the reminder's text about the daily puzzle. It depends on whether the player has won that day's puzzle.</summary>
    public static string GetDailyText(DateTime day) => LanguageManager.Get(DailyPuzzle.IsWon(day) ? "Noti_Daily_DesFinish_2" : "Noti_Daily_DesFinish");

    /// <summary>Schedules all reminders except the one about lives.</summary>
    public void SendNotificationAWord()
    {
        ScheduleDailyGift();
        ScheduleDailyPuzzle();
        SendAnswerNotification();
        ScheduleComeBackReminders();
        SendWeekendRankNotification();
        ReportDataManager.LocalNoticeSend();
    }

    /// <summary>Schedules reminders that promise to reveal a word of the newest level. Cancels them if the player has found all words.</summary>
    public void SendAnswerNotification()
    {
        var word = AnswerDialog.CalculateAnAnswer();
        if (word == "")
        {
            foreach (var (id, _) in WordReminders) LocalNotification.CancelNotificationById((int)id);
            return;
        }
        var text = string.Format(LanguageManager.Get("Noti_Answer_Des"), word);
        foreach (var (id, days) in WordReminders) LocalNotification.SendNotification((int)id, TimeSpan.FromDays(days), Title, text, "Answer");
    }

    /// <summary>
    /// Schedules a reminder about the tournament: for the next evening if one is running, otherwise for the start of the next tournament.
    /// </summary>
    public void SendWeekendRankNotification()
    {
        var tournament = Data.WeekendRankData;
        if (IsTournamentNextEvening) ScheduleTournament(ReminderId.Evening, NextEvening);
        else if (!tournament.IsDuringRank.Value && tournament.BeginTime.Value > Now)
            ScheduleTournament(ReminderId.NextTournament, tournament.BeginTime.Value);
    }

    /// <summary>Schedules the reminder about lives for 90 minutes from now. In this time, all three lives recover.</summary>
    public void SendButterflyNotify() => Schedule(ReminderId.LivesRecovered, TimeSpan.FromMinutes(90), "Butterfly", "Butterfly_Notify_des");

    /// <summary>Schedules the reminder about the daily gift for this time tomorrow, unless that is too close to the evening reminder.</summary>
    private static void ScheduleDailyGift()
    {
        var isNearEvening = (Now - (Now.Date + EveningTime)).Duration() < MinInterval;
        if (!isNearEvening) Schedule(ReminderId.DailyGift, TimeSpan.FromDays(1), "DailyGift", "Noti_Reward_Des");
    }

    /// <summary>Schedules the reminder about the daily puzzle for the next evening, unless a tournament is still running then.</summary>
    private static void ScheduleDailyPuzzle()
    {
        if (!DailyPuzzle.IsUnlocked || IsTournamentNextEvening) return;
        var nextEvening = NextEvening;
        LocalNotification.SendNotification((int)ReminderId.Evening, nextEvening - Now, Title, GetDailyText(nextEvening), Daily);
        CryptoPlayerPrefsX.SetIntArray(PrefKeys.LocalNotification_Daily, [(int)ReminderId.Evening]);
    }

    private static void ScheduleComeBackReminders()
    {
        foreach (var (id, days) in ComeBackReminders) Schedule(id, TimeSpan.FromDays(days), "CallUserBack", "Noti_Back_Des");
    }

    private static void ScheduleTournament(ReminderId id, DateTime due) => Schedule(id, due - Now, Tournament, "Tournament_Push_Des");

    /// <param name="messageKey">The key of the translated text.</param>
    private static void Schedule(ReminderId id, TimeSpan delay, string type, string messageKey) =>
        LocalNotification.SendNotification((int)id, delay, Title, LanguageManager.Get(messageKey), type);
}
