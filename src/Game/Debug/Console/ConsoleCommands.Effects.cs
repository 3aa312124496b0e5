using System.Collections.Frozen;
using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

// The methods of those commands that need more than one line of code.
public static partial class ConsoleCommands
{
    private const int TestUploadCount = 100, TestPoints = 9999, MaxDays = 10_000, StarsPerDay = 2, TestYear = 2018;

    /// <summary>The segments of players. Testers choose one by its position, which begins with 1.</summary>
    private static string[] SegmentNames =>
        ["user_free", "campaign", "highiap", "superhighiap", "lowcampaign", "pay_low", "pay_mid", "pay_high", "pay_superhigh", "pay_huge", "pay_superhuge"];

    /// <summary>What the command "add" gives for each code. Its amount is ignored for half prices, which always last an hour.</summary>
    private static readonly FrozenDictionary<string, Action<int>> GiftsByCode = new Dictionary<string, Action<int>>
    {
        ["0"] = static amount => Data.CurrencyData.CreditBalance(amount),
        ["1"] = static amount => Skills.AddSpecificHintCount(amount),
        ["2"] = static _ => Skills.AddSpecificHintHalfTime(1, 0),
        ["3"] = static amount => Skills.AddMultiHintCount(amount),
        ["5"] = static _ => Skills.AddMultiHintHalfTime(1, 0),
        ["6"] = static amount => Skills.AddNormalHintCount(amount),
        ["7"] = static _ => Skills.AddHintHalfTime(1, 0),
    }.ToFrozenDictionary();

    /// <summary>Gives coins or hints, such as "6;5" for five bulbs. Unknown codes have no effect.</summary>
    private static bool AddCoinsOrHints(string input)
    {
        if (input.Split(';') is not [var code, var text, ..] || !ConsoleCommand.TryParseInt(text, out var amount)) return false;
        if (GiftsByCode.TryGetValue(code, out var give)) give(amount);
        return true;
    }

    /// <summary>Unlocks the postcards up to a level, and marks their tutorials as shown.</summary>
    private static void UnlockPostcards(int level)
    {
        var postcards = Data.GoldpigData;
        var newestLevel = Math.Clamp(level, 0, postcards.Config.LevelCount);
        postcards.MapUnlockedLevel = newestLevel;
        postcards.UnlockedLevel = newestLevel;
        var guides = new[]
        {
            postcards.DidfirstWordGuide, postcards.DidgoldFirstWordGuide,
            postcards.CollectPigGuide, postcards.CollectgoldPigGuide, postcards.ResetProgreGuide,
        };
        foreach (var guide in guides) guide.Value = true;
    }

    private static bool SetWordGroup(string group)
    {
        Data.PlayerData.PlayerWordGroup = group;
        Log.Info("The player now gets the words of the group " + group);
        return true;
    }

    /// <summary>Sets how many of the daily gifts the player has claimed, which determines the next one.</summary>
    private static void SetGiftDay(int claimedGifts)
    {
        Data.PlayerData.DailySignClaimCount = claimedGifts;
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, 0);
    }

    /// <summary>Moves the date of the last gift back, so that the next one can be collected earlier.</summary>
    private static void RollBackGift(int days)
    {
        var lastClaimDate = Data.PlayerData.LastDailySignClaimDate;
        Data.PlayerData.LastDailySignClaimDate = lastClaimDate.AddDays(-Math.Clamp(days, 0, (lastClaimDate - DateTime.MinValue).Days));
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, 0);
    }

    /// <summary>Gives the player stars for a range of days, such as "3.1-3.8". The last day isn't included, unless it is also the first one.</summary>
    private static bool PlayDays(string input)
    {
        if (input.Split('-') is not [var firstText, var lastText, ..]) return false;
        if (ParseDay(firstText) is not { } day || ParseDay(lastText) is not { } end) return false;
        for (var i = 0; i < MaxDays && (i == 0 || day < end); i++)
        {
            CUtils.SetDailyStars(day.Year, day.Month, day.Day, StarsPerDay);
            day = day.AddDays(1);
        }
        return true;

        static DateTime? ParseDay(string text) =>
            DateTime.TryParseExact($"{TestYear}.{text}", "yyyy.M.d", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? day : null;
    }

    /// <summary>Lets each friend send a gift to the player.</summary>
    private static void SendGifts()
    {
        foreach (var friend in Data.FireBaseData.listFriend.Keys) AppFacade.Instance.GetFireBaseManager.SendNormalGift_OtherToMe(friend);
    }

    private static bool SetRankInfo(string input)
    {
        if (input.Split('-') is not [var levels, var points, ..] || !ConsoleCommand.TryParseInt(levels, out var levelCount)) return false;
        Data.RankData.Previouslevel = levelCount;
        Data.RankData.PreviousScore = points;
        return true;
    }

    /// <summary>Uploads scores of invented players, whose names and ids are made from the current time.</summary>
    private static void UploadTestScores()
    {
        var now = Stage.Clock.Now;
        var player = Data.FireBaseData;
        for (var i = 0; i < TestUploadCount; i++)
        {
            var row = new
            {
                deviceId = now.Ticks + now.Millisecond + i,
                fbId = now.Millisecond + i,
                headUrl = player.FaceBookImageUrl,
                fbName = $"{player.FBUsername}{i}",
                tempName = now.Millisecond + i,
                lastScore = now.Second,
                score = $"{ConsoleFacts.PointsToUpload + i + TestPoints}",
            };
            AppFacade.Instance.GetDownloadManager.PostForm(Const.GetCloudUrl("/uploadScoreSandbox"), [("row", JsonConvert.SerializeObject(row))],
                // "The score has been uploaded", and "Uploading the score has failed".
                static (response, _) => KeelLog.Log.Info("上传分数成功:" + response),
                static error => KeelLog.Log.Info("上传分数失败:" + error));
        }
    }

    /// <summary>Assigns the player to a segment of <see cref="SegmentNames"/>. With any other number, the player's segment is only determined again.</summary>
    private static void SetTag(int number)
    {
        if (SegmentNames.ElementAtOrDefault(number - 1) is { } tag) ConsoleDialog.targetTag = tag;
        Data.BusinessData.TaggingPlayer();
    }
}
