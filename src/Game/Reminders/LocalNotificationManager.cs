namespace Quillet.Game;

/// <summary>Decides what the player is reminded of, and when. The whole plan is made anew each time they are here.</summary>
public sealed class LocalNotificationManager : Component
{
    private enum eNotificationId
    {
        AnswerOne = 1, AnswerThree = 3, DailyChallenge = 101, BackPackOne = 202, BackPackTwo = 203, BackPackThree = 204, DailyGift = 301, Text = 401,
        Text_butterfly = 402,
    }

    /// <summary>Types of reminders. Each evening brings that of the daily puzzle, or in a tournament its own under the same id.</summary>
    public const string Daily = "Daily", Tournament = "Tournament";

    private static readonly TimeSpan Evening = TimeSpan.FromHours(19), NearEvening = TimeSpan.FromMinutes(30);

    private static DateTime Now => Stage.Clock.Now;
    private static DateTime NextEvening => Now.Date + Evening is var today && today >= Now ? today : today.AddDays(1);

    /// <summary>It depends on whether that day's puzzle was won.</summary>
    public static string GetDailyText(DateTime day) => LanguageManager.Get(DailyPuzzle.IsWon(day) ? "Noti_Daily_DesFinish_2" : "Noti_Daily_DesFinish");

    public void SendNotificationAWord()
    {
        SendNotification_Online(1, 0, 0, 0);
        SendNotification_Daily();
        SendAnswerNotification();
        SendNotification_backPlay();
        SendWeekendRankNotification();
        ReportDataManager.LocalNoticeSend();
    }

    /// <summary>The gift of the day, unless that would come together with the evening's reminder.</summary>
    public void SendNotification_Online(int day, int h, int m, int s)
    {
        if ((Now - (Now.Date + Evening)).Duration() < NearEvening) return;
        Send(eNotificationId.DailyGift, new TimeSpan(day, h, m, s), "DailyGift", "Noti_Reward_Des");
    }

    /// <summary>The daily puzzle, every evening. In a tournament its own reminder comes at that time.</summary>
    public void SendNotification_Daily()
    {
        var target = NextEvening;
        if (!DailyPuzzle.IsUnlocked || (Data.WeekendRankData.IsDuringRank.Value && Data.WeekendRankData.EndTime.Value > target)) return;
        LocalNotification.SendNotification((int)eNotificationId.DailyChallenge, target - Now, Title, GetDailyText(target), Daily);
        CryptoPlayerPrefsX.SetIntArray(PrefKeys.LocalNotification_Daily, [(int)eNotificationId.DailyChallenge]);
    }

    /// <summary>A word of the newest level, for players who are stuck. With none left there is nothing to promise.</summary>
    public void SendAnswerNotification()
    {
        var word = AnswerDialog.CalculateAnAnswer();
        foreach (var (id, days) in new[] { (eNotificationId.AnswerOne, 2), (eNotificationId.AnswerThree, 4) })
        {
            if (word == "")
            {
                LocalNotification.CancelNotificationById((int)id);
                continue;
            }
            var text = string.Format(LanguageManager.Get("Noti_Answer_Des"), word);
            LocalNotification.SendNotification((int)id, TimeSpan.FromDays(days), Title, text, "Answer");
        }
    }

    public void SendNotification_backPlay()
    {
        foreach (var (id, days) in new[] { (eNotificationId.BackPackOne, 3), (eNotificationId.BackPackTwo, 5), (eNotificationId.BackPackThree, 7) })
            Send(id, TimeSpan.FromDays(days), "CallUserBack", "Noti_Back_Des");
    }

    /// <summary>Each evening of a tournament, and the begin of the next one.</summary>
    public void SendWeekendRankNotification()
    {
        var rank = Data.WeekendRankData;
        if (rank.IsDuringRank.Value)
        {
            if (rank.EndTime.Value > NextEvening) Send(eNotificationId.DailyChallenge, NextEvening - Now, Tournament, "Tournament_Push_Des");
        }
        else if (rank.BeginTime.Value > Now) Send(eNotificationId.Text, rank.BeginTime.Value - Now, Tournament, "Tournament_Push_Des");
    }

    public void SendButterflyNotify() => Send(eNotificationId.Text_butterfly, TimeSpan.FromMinutes(90), "Butterfly", "Butterfly_Notify_des");

    private static string Title => LanguageManager.Get("GAME_TITLE");

    private static void Send(eNotificationId id, TimeSpan delay, string type, string message) =>
        LocalNotification.SendNotification((int)id, delay, Title, LanguageManager.Get(message), type);
}
