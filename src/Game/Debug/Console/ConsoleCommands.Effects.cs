using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

// What takes more than a line.
public static partial class ConsoleCommands
{
    private const int TestUploads = 100, TestPoints = 9999, MostDays = 10_000, StarsADay = 2, TestYear = 2018;

    /// <summary>By the numbers that testers type, from 1 on.</summary>
    private static string[] Tags =>
        ["user_free", "campaign", "highiap", "superhighiap", "lowcampaign", "pay_low", "pay_mid", "pay_high", "pay_superhigh", "pay_huge", "pay_superhuge"];

    private static bool Add(string typed)
    {
        if (typed.Split(';') is not [var kind, var text, ..] || !ConsoleCommand.TryParseInt(text, out var amount)) return false;
        switch (kind)
        {
            case "0":
                Data.CurrencyData.CreditBalance(amount);
                break;
            case "1":
                Skills.AddSpecificHintCount(amount);
                break;
            case "2":
                Skills.AddSpecificHintHalfTime(1, 0);
                break;
            case "3":
                Skills.AddMultiHintCount(amount);
                break;
            case "5":
                Skills.AddMultiHintHalfTime(1, 0);
                break;
            case "6":
                Skills.AddNormalHintCount(amount);
                break;
            case "7":
                Skills.AddHintHalfTime(1, 0);
                break;
        }
        return true;
    }

    private static void UnlockPostcards(int level)
    {
        var postcards = Data.GoldpigData;
        postcards.UnlockedLevel = postcards.MapUnlockedLevel = Math.Clamp(level, 0, postcards.Config.LevelCount);
        var lessons = new[]
        {
            postcards.DidfirstWordGuide, postcards.DidgoldFirstWordGuide,
            postcards.CollectPigGuide, postcards.CollectgoldPigGuide, postcards.ResetProgreGuide,
        };
        foreach (var lesson in lessons) lesson.Value = true;
    }

    private static bool SetWordGroup(string group)
    {
        Data.PlayerData.PlayerWordGroup = group;
        Log.Info("The player's words are those of " + group);
        return true;
    }

    private static void SetGiftDay(int taken)
    {
        Data.PlayerData.DailySignClaimCount = taken;
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, 0);
    }

    private static void RollBackGift(int days)
    {
        var last = Data.PlayerData.LastDailySignClaimDate;
        Data.PlayerData.LastDailySignClaimDate = last.AddDays(-Math.Clamp(days, 0, (last - DateTime.MinValue).Days));
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, 0);
    }

    /// <summary>The first day always counts, the last one doesn't.</summary>
    private static bool PlayDays(string typed)
    {
        if (typed.Split('-') is not [var first, var last, ..] || Day(first) is not { } day || Day(last) is not { } end) return false;
        for (var i = 0; i < MostDays && (i == 0 || day < end); i++, day = day.AddDays(1)) CUtils.SetDailyStars(day.Year, day.Month, day.Day, StarsADay);
        return true;

        static DateTime? Day(string text) =>
            DateTime.TryParseExact($"{TestYear}.{text}", "yyyy.M.d", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? day : null;
    }

    private static void SendGifts()
    {
        foreach (var friend in Data.FireBaseData.listFriend.Keys) AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(friend);
    }

    private static bool SetRankInfo(string typed)
    {
        if (typed.Split('-') is not [var levels, var points, ..] || !ConsoleCommand.TryParseInt(levels, out var played)) return false;
        (Data.RankData.Previouslevel, Data.RankData.PreviousScore) = (played, points);
        return true;
    }

    private static void UploadTestScores()
    {
        var (now, self) = (Stage.Clock.Now, Data.FireBaseData);
        for (var i = 0; i < TestUploads; i++)
        {
            var row = new
            {
                deviceId = now.Ticks + now.Millisecond + i,
                fbId = now.Millisecond + i,
                headUrl = self.FaceBookImageUrl,
                fbName = $"{self.FBUsername}{i}",
                tempName = now.Millisecond + i,
                lastScore = now.Second,
                score = $"{ConsoleFacts.PointsToUpload + i + TestPoints}",
            };
            AppFacade.Instance.GetDownloadManager.PostForm(Const.GetCloudUrl("/uploadScoreSandbox"), [("row", JsonConvert.SerializeObject(row))],
                static (answer, _) => KeelLog.Log.Info("上传分数成功:" + answer), static error => KeelLog.Log.Info("上传分数失败:" + error));
        }
    }

    /// <summary>A number that stands for none only finds the player's segment anew.</summary>
    private static void SetTag(int number)
    {
        if (Tags.ElementAtOrDefault(number - 1) is { } tag) ConsoleDialog.targetTag = tag;
        Data.BusinessData.TaggingPlayer();
    }
}
