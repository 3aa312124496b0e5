using Newtonsoft.Json;
using static Quillet.Game.PropStatisticsData;

namespace Quillet.Desktop.Robots;

/// <summary>
/// What the player has earned, spent and seen on one day of <see cref="MonthRobot"/>. The statistics are kept in the game's own store, which
/// saves all changes of a frame together. So they match the player's coins even if the game was killed.
/// </summary>
internal sealed partial class DayStatistics
{
    public const string StoreKey = "robot_month";

    /// <summary>The source of the coins that friends send.</summary>
    private const string FriendGiftSource = nameof(RewardLocation.activity_ranksend);

    /// <summary>
    /// Counts the rewards of some sources by the player's data, to check <see cref="RewardCounts"/>. A result of null means that the number isn't
    /// known yet.
    /// </summary>
    private static readonly (string Source, Func<DayStatistics, int?> CountRewards)[] RewardRecords =
    [
        ("daily_game_win", static day => day.Dates.Count(DailyPuzzle.IsWon)),
        ("daily_game_catch", static day => day.Dates.Sum(DailyPuzzle.GetFlowers)),
        // Boxes that only hold hints at half price don't count.
        ("butterfly_box", static _ => Player.LevelData.ButterflyClaimBoxDic.Sum(static garden =>
            Enumerable.Range(0, garden.Value + 1).Select(box => Player.ButterflyData.GetGift(garden.Key, box))
                .Count(static gift => gift is { Coins: > 0 } or { Hint1Count: > 0 } or { Hint2Count: > 0 } or { Hint3Count: > 0 }))),
        ("halloween_reward", static day => Player.BigActivitysdata is { localHalloweenData: var night } nights && nights.Day == day.UtcDate
            ? night.Round * LocalHalloweenData.BoxLevels.Length + night.rewardBoxIndex + 1
            : null),
        ("fb_login", static _ => Player.PlayerData.FbLoginGiftClaimed ? 1 : 0),
        (FriendGiftSource, static _ => UPlayerPrefs.GetObject<string[]>(PrefKeys.GiftsPaid, []).Length),
    ];

    /// <summary>The number of the day, from 1.</summary>
    public int Number = 1;

    [JsonProperty("Over")]
    public bool IsOver;

    /// <summary>The local date on which the day began.</summary>
    public DateTime Date;

    /// <summary>The same date in UTC, by which the Halloween nights change. The game only stores the progress of the latest night.</summary>
    [JsonProperty("Night")]
    public DateTime UtcDate;

    /// <summary>When the statistics were saved.</summary>
    [JsonProperty("Time")]
    public DateTimeOffset SaveTime;

    /// <summary>The coins at the beginning of the day.</summary>
    [JsonProperty("Purse")]
    public int StartCoins;

    /// <summary>The earned coins by source.</summary>
    [JsonProperty("Earned")]
    public Dictionary<string, int> EarnedCoins = [];

    /// <summary>The spent coins by use.</summary>
    [JsonProperty("Spent")]
    public Dictionary<string, int> SpentCoins = [];

    /// <summary>How often each source has paid today.</summary>
    [JsonProperty("Paid")]
    public Dictionary<string, int> RewardCounts = [];

    /// <summary>How often the sources of <see cref="RewardRecords"/> had paid before.</summary>
    [JsonProperty("PaidBefore")]
    public Dictionary<string, int> EarlierRewardCounts = [];

    [JsonProperty("HintsGot")]
    public int ReceivedHints;
    [JsonProperty("HintsUsed")]
    public int UsedHints;

    /// <summary>How often the player wanted a hint, but couldn't pay for it.</summary>
    [JsonProperty("Lacked")]
    public int MissingHints;

    /// <summary>In a sum of days: on how many days the player couldn't pay for a hint.</summary>
    [JsonProperty("Short")]
    public int DaysWithMissingHints;

    /// <summary>In a sum of days: on how many days the player wanted hints, but couldn't pay for any of them.</summary>
    [JsonProperty("Dry")]
    public int DaysWithoutHints;

    /// <summary>How often each dialog was shown.</summary>
    [JsonProperty("Dialogs")]
    public Dictionary<string, int> DialogCounts = [];

    /// <summary>How often each dialog opened by itself.</summary>
    [JsonProperty("Spoke")]
    public Dictionary<string, int> PopupCounts = [];

    /// <summary>The newest level at the beginning of the day.</summary>
    [JsonProperty("Level")]
    public int StartLevel;

    /// <summary>The old levels that were played again, because all levels are won.</summary>
    [JsonProperty("Again")]
    public int ReplayedLevels;

    /// <summary>The game that is played besides the word game today.</summary>
    [JsonProperty("Other")]
    public string OtherGame = "";

    /// <summary>How many levels of <see cref="OtherGame"/> were played.</summary>
    [JsonProperty("Others")]
    public int OtherLevelCount;

    /// <summary>The number of hearts that were lost in the puzzle games.</summary>
    [JsonProperty("Hearts")]
    public int LostHearts;

    [JsonProperty("Won")]
    public int WonLevels => Player.LevelData.CurrentAbsUnlockLevel - StartLevel + ReplayedLevels;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>Whether the player is signed in. On the first day that is the case if another robot, such as "friends", has used the same data.</summary>
    public static bool IsSignedIn => Player.FireBaseData.FBUserID != "";

    private static int Coins => Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance;

    /// <summary>Whether the player wanted hints, but couldn't pay for any of them.</summary>
    private bool HadNoHints => MissingHints > 0 && UsedHints == 0;

    /// <summary>The coins that the player should have now.</summary>
    private int ExpectedCoins => StartCoins + EarnedCoins.Values.Sum() - SpentCoins.Values.Sum();

    /// <summary>The dates of this day. The player can play past midnight, and each date has its own daily puzzle.</summary>
    private IEnumerable<DateTime> Dates => Enumerable.Range(0, (DailyPuzzle.Today - Date).Days + 1).Select(days => Date.AddDays(days));

    /// <summary>Compares the coins and rewards with what was recorded. Returns the difference as a message, or null.</summary>
    public string? FindError()
    {
        if (Coins != ExpectedCoins)
        {
            return $"the player has {Coins} coins instead of {ExpectedCoins}: {StartCoins} at first, "
                + $"earned {JoinCounts(EarnedCoins)}, spent {JoinCounts(SpentCoins)}";
        }
        foreach (var (source, countRewards) in RewardRecords)
        {
            var expected = countRewards(this) - EarlierRewardCounts.GetValueOrDefault(source);
            var received = RewardCounts.GetValueOrDefault(source);
            if (expected is not null && expected != received) return $"{source} paid {received} times instead of {expected}";
        }
        return null;
    }

    /// <summary>Adds up several days, such as a week.</summary>
    public static DayStatistics Sum(int number, IReadOnlyList<DayStatistics> days)
    {
        var sum = new DayStatistics { Number = number };
        foreach (var day in days)
        {
            Add(sum.EarnedCoins, day.EarnedCoins);
            Add(sum.SpentCoins, day.SpentCoins);
            Add(sum.DialogCounts, day.DialogCounts);
            Add(sum.PopupCounts, day.PopupCounts);
            sum.ReceivedHints += day.ReceivedHints;
            sum.UsedHints += day.UsedHints;
            sum.MissingHints += day.MissingHints;
            sum.DaysWithMissingHints += day.MissingHints > 0 ? 1 : 0;
            sum.DaysWithoutHints += day.HadNoHints ? 1 : 0;
            sum.LostHearts += day.LostHearts;
            sum.OtherLevelCount += day.OtherLevelCount;
        }
        return sum;
    }

    private static void Add(Dictionary<string, int> counts, string name, int count) => counts[name] = counts.GetValueOrDefault(name) + count;

    private static void Add(Dictionary<string, int> counts, Dictionary<string, int> others)
    {
        foreach (var (name, count) in others) Add(counts, name, count);
    }

    private static string JoinCounts(Dictionary<string, int> counts) =>
        string.Join(", ", counts.OrderByDescending(static entry => entry.Value)
            .Select(static entry => entry.Value == 1 ? entry.Key : $"{entry.Key} {entry.Value}"));
}
