using System.Collections.Frozen;
using System.Globalization;
using Newtonsoft.Json;

namespace Quillet.Game;

// The methods behind the console's commands, if a command needs more than one line of code.
public static partial class ConsoleCommands
{
    private const int TestUploadCount = 100;
    private const int TestPoints = 9999;
    private const int MaxDays = 10_000;
    private const int StarsPerDay = 2;
    private const int TestYear = 2018;

    /// <summary>The names of the groups into which players are divided. Testers choose a group by its position, starting with 1.</summary>
    private static string[] SegmentNames =>
        ["user_free", "campaign", "highiap", "superhighiap", "lowcampaign", "pay_low", "pay_mid", "pay_high", "pay_superhigh", "pay_huge", "pay_superhuge"];

    /// <summary>
    /// What the console's command "add" gives the player, by the code that the tester types. The codes 2, 5 and 7 halve the price of a kind of hint
    /// for one hour, and ignore the amount.
    /// </summary>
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

    /// <summary>Gives the player coins or hints. For example, "6;5" gives five hints of the kind with the code 6. Unknown codes have no effect.</summary>
    private static bool AddCoinsOrHints(string input)
    {
        if (input.Split(';') is not [var code, var text, ..] || !ConsoleCommand.TryParseInt(text, out var amount)) return false;
        if (GiftsByCode.TryGetValue(code, out var give)) give(amount);
        return true;
    }

    private static void SetMultiHintCost(int price)
    {
        Skills.EcnomicMultiHint = price;
        Skills.MultiHintCost = price;
    }

    private static void UnlockGardens(int level) => Data.LevelData.ButterFlyUnLockedLevel = Math.Max(level, 0);

    /// <summary>Unlocks the levels of the postcards up to the given one, and marks their tutorials as shown.</summary>
    private static void UnlockPostcards(int level)
    {
        var postcards = Data.GoldpigData;
        var newestLevel = Math.Clamp(level, 0, postcards.Config.LevelCount);
        postcards.MapUnlockedLevel = newestLevel;
        postcards.UnlockedLevel = newestLevel;
        postcards.DidfirstWordGuide.Value = true;
        postcards.DidgoldFirstWordGuide.Value = true;
        postcards.CollectPigGuide.Value = true;
        postcards.CollectgoldPigGuide.Value = true;
        postcards.ResetProgreGuide.Value = true;
    }

    private static bool SetWordGroup(string group)
    {
        Data.PlayerData.PlayerWordGroup = group;
        Log.Info("The player now gets the words of the group " + group);
        return true;
    }

    /// <summary>Sets how many daily gifts the player has already collected. This number determines the next gift.</summary>
    private static void SetGiftDay(int claimedGifts)
    {
        Data.PlayerData.DailySignClaimCount = claimedGifts;
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, 0);
    }

    /// <summary>Moves the date of the last daily gift back by some days, so that the player can collect the next gift earlier.</summary>
    private static void RollBackGift(int days)
    {
        var lastClaimDate = Data.PlayerData.LastDailySignClaimDate;
        Data.PlayerData.LastDailySignClaimDate = lastClaimDate.AddDays(-Math.Clamp(days, 0, (lastClaimDate - DateTime.MinValue).Days));
        CPlayerPrefs.SetInt(PrefKeys.PlayerDailySignPanelShowTimes, 0);
    }

    /// <summary>
    /// Adds stars to the calendar of the daily puzzle for a range of days, such as "3.1-3.8". The last day of the range is left out, unless the range
    /// is a single day.
    /// </summary>
    private static bool PlayDays(string input)
    {
        if (input.Split('-') is not [var firstText, var lastText, ..]) return false;
        if (ParseDay(firstText) is not { } day || ParseDay(lastText) is not { } end) return false;
        var dayCount = Math.Clamp((end - day).Days, 1, MaxDays);
        for (var i = 0; i < dayCount; i++)
        {
            CUtils.SetDailyStars(day.Year, day.Month, day.Day, StarsPerDay);
            day = day.AddDays(1);
        }
        return true;

        static DateTime? ParseDay(string text) =>
            DateTime.TryParseExact($"{TestYear}.{text}", "yyyy.M.d", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? day : null;
    }

    /// <summary>Makes each friend send a gift to the player.</summary>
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

    /// <summary>Uploads the scores of a hundred invented players to a test server.</summary>
    private static void UploadTestScores()
    {
        var now = Stage.Clock.Now;
        var player = Data.FireBaseData;
        for (var i = 0; i < TestUploadCount; i++)
        {
            var playerNumber = now.Millisecond + i;
            var row = new
            {
                deviceId = now.Ticks + playerNumber,
                fbId = playerNumber,
                headUrl = player.FaceBookImageUrl,
                fbName = $"{player.FBUsername}{i}",
                tempName = playerNumber,
                lastScore = now.Second,
                score = $"{ConsoleFacts.PointsToUpload + i + TestPoints}",
            };
            var form = ("row", JsonConvert.SerializeObject(row));
            AppFacade.Instance.GetDownloadManager.PostForm(Const.GetCloudUrl("/uploadScoreSandbox"), [form],
                // Log texts: "The score has been uploaded" and "Uploading the score has failed"
                static (response, _) => KeelLog.Log.Info("上传分数成功:" + response),
                static error => KeelLog.Log.Info("上传分数失败:" + error));
        }
    }

    /// <summary>Chooses whether uploads of the tournament's stars fail. Only "0" lets them succeed.</summary>
    private static bool SetStarUploadFailure(string flag)
    {
        Data.WeekendRankData.TestUploadNetFail.Value = flag != "0";
        return true;
    }

    private static bool SetDeviceId(string id)
    {
        DataSyncManager.DeviceId = id;
        return true;
    }

    private static bool ShowTable(string json) => SceneComponents.Find<ConsoleDialog>()?.ShowTable(json) == true;

    private static void ShowTestToast() => Toast.Instance?.ShowMessage("Facebook Login Success!", 2, ToastPositionEnum.Low, 35);

    /// <summary>
    /// Moves the player to another group of <see cref="SegmentNames"/>. If there is no group with this number, the game chooses one as usual.
    /// </summary>
    private static void SetTag(int number)
    {
        if (SegmentNames.ElementAtOrDefault(number - 1) is { } tag) ConsoleDialog.targetTag = tag;
        Data.BusinessData.TaggingPlayer();
    }
}
