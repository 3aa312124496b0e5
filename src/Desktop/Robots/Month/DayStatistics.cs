using Newtonsoft.Json;
using static Quillet.Game.PropStatisticsData;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Counts what the player earns, spends and sees on one day of <see cref="MonthRobot"/>. Stored together with the player's coins, so both match even
/// if the game was killed.
/// </summary>
internal sealed partial class DayStatistics
{
    public const string StoreKey = "robot_month";

    /// <summary>The name under which the game reports coins from friends.</summary>
    private const string FriendGiftSource = nameof(RewardLocation.activity_ranksend);

    /// <summary>
    /// The sources of rewards that can be checked. <c>CountRewards</c> returns how many rewards a source has paid according to the player's data, or
    /// null if that isn't known yet. This number must match the rewards in <see cref="RewardCounts"/>.
    /// </summary>
    private static readonly (string Source, Func<DayStatistics, int?> CountRewards)[] RewardRecords =
    [
        ("daily_game_win", static day => day.Dates.Count(DailyPuzzle.IsWon)),
        ("daily_game_catch", static day => day.Dates.Sum(DailyPuzzle.GetFlowers)),
        ("butterfly_box", static _ => Player.LevelData.ButterflyClaimBoxDic.Sum(static garden => CountGardenBoxes(garden.Key, garden.Value))),
        ("halloween_reward", static day => day.CountHalloweenBoxes()),
        ("fb_login", static _ => Player.PlayerData.FbLoginGiftClaimed ? 1 : 0),
        (FriendGiftSource, static _ => UPlayerPrefs.GetObject<string[]>(PrefKeys.GiftsPaid, []).Length),
    ];

    /// <summary>The number of the day, starting with 1.</summary>
    public int Number = 1;

    [JsonProperty("Over")]
    public bool IsOver;

    /// <summary>The date on which the day began, in the player's time zone.</summary>
    public DateTime Date;

    /// <summary>
    /// The date in UTC, which decides when a new day of the Halloween event begins. The game only stores the player's progress on the latest day of
    /// the event.
    /// </summary>
    [JsonProperty("Night")]
    public DateTime UtcDate;

    /// <summary>When the statistics were last stored.</summary>
    [JsonProperty("Time")]
    public DateTimeOffset SaveTime;

    /// <summary>The player's coins at the beginning of the day.</summary>
    [JsonProperty("Purse")]
    public int StartCoins;

    /// <summary>The earned coins, by the source of the reward.</summary>
    [JsonProperty("Earned")]
    public Dictionary<string, int> EarnedCoins = [];

    /// <summary>The spent coins, by what they were spent on.</summary>
    [JsonProperty("Spent")]
    public Dictionary<string, int> SpentCoins = [];

    /// <summary>How many rewards the player received today, by the source of the reward.</summary>
    [JsonProperty("Paid")]
    public Dictionary<string, int> RewardCounts = [];

    /// <summary>How many rewards the sources in <see cref="RewardRecords"/> had paid before today.</summary>
    [JsonProperty("PaidBefore")]
    public Dictionary<string, int> EarlierRewardCounts = [];

    [JsonProperty("HintsGot")]
    public int ReceivedHints;

    [JsonProperty("HintsUsed")]
    public int UsedHints;

    /// <summary>How often the player wanted to use a hint, but couldn't pay for it.</summary>
    [JsonProperty("Lacked")]
    public int MissingHints;

    /// <summary>
    /// The number of days on which the player couldn't pay for a hint at least once. Only set if these statistics add up several days.
    /// </summary>
    [JsonProperty("Short")]
    public int DaysWithMissingHints;

    /// <summary>
    /// The number of days on which the player wanted hints, but couldn't pay for any. Only set if these statistics add up several days.
    /// </summary>
    [JsonProperty("Dry")]
    public int DaysWithoutHints;

    /// <summary>How often each dialog was shown, by the dialog's name.</summary>
    [JsonProperty("Dialogs")]
    public Dictionary<string, int> DialogCounts = [];

    /// <summary>How often each dialog opened without a click of the player, by the dialog's name.</summary>
    [JsonProperty("Spoke")]
    public Dictionary<string, int> PopupCounts = [];

    /// <summary>The newest level that the player had reached at the beginning of the day.</summary>
    [JsonProperty("Level")]
    public int StartLevel;

    /// <summary>How many old levels the player played again after winning all levels.</summary>
    [JsonProperty("Again")]
    public int ReplayedLevels;

    /// <summary>The game that the player plays today in addition to the word game.</summary>
    [JsonProperty("Other")]
    public string OtherGame = "";

    /// <summary>How many levels of <see cref="OtherGame"/> the player played today.</summary>
    [JsonProperty("Others")]
    public int OtherLevelCount;

    /// <summary>How many hearts (lives in the puzzle games) the player lost today.</summary>
    [JsonProperty("Hearts")]
    public int LostHearts;

    [JsonProperty("Won")]
    public int WonLevels => Player.LevelData.CurrentAbsUnlockLevel - StartLevel + ReplayedLevels;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>
    /// Whether the player is signed in, which gives access to friends and gifts. On the first day, this is only the case if another robot, such as
    /// "friends", has used the same data folder before.
    /// </summary>
    public static bool IsSignedIn => Player.FireBaseData.FBUserID != "";

    private static int Coins => Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance;

    /// <summary>Whether the player wanted to use hints today, but couldn't pay for any.</summary>
    private bool HadNoHints => MissingHints > 0 && UsedHints == 0;

    /// <summary>The number of coins that the player should have now, according to the statistics.</summary>
    private int ExpectedCoins => StartCoins + EarnedCoins.Values.Sum() - SpentCoins.Values.Sum();

    /// <summary>
    /// The dates on which the player played today. These can be two, if the player was still playing at midnight. Each date has its own daily puzzle.
    /// </summary>
    private IEnumerable<DateTime> Dates => Enumerable.Range(0, (DailyPuzzle.Today - Date).Days + 1).Select(days => Date.AddDays(days));

    /// <summary>Returns how many rewards the player received from a source today.</summary>
    public int GetRewardCount(string source) => RewardCounts.GetValueOrDefault(source);

    /// <summary>Returns how often a dialog was shown today.</summary>
    public int GetDialogCount(string dialog) => DialogCounts.GetValueOrDefault(dialog);

    /// <summary>Returns how many boxes of a garden the player has opened. Leaves out boxes that only contain hints at half price.</summary>
    private static int CountGardenBoxes(int garden, int lastOpenedBox) =>
        Enumerable.Range(0, lastOpenedBox + 1).Select(box => Player.ButterflyData.GetGift(garden, box))
            .Count(static gift => gift is { Coins: > 0 } or { Hint1Count: > 0 } or { Hint2Count: > 0 } or { Hint3Count: > 0 });

    /// <summary>
    /// Returns how many boxes of the Halloween event the player has opened today. Null if the game has already stored the progress of another day.
    /// </summary>
    private int? CountHalloweenBoxes()
    {
        if (Player.BigActivitysdata.Day != UtcDate) return null;
        var progress = Player.BigActivitysdata.localHalloweenData;
        return progress.Round * LocalHalloweenData.BoxLevels.Length + progress.rewardBoxIndex + 1;
    }

    /// <summary>Checks the player's coins and rewards against the statistics. Returns a message if they differ, otherwise null.</summary>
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

    /// <summary>Adds up the statistics of several days, such as a week.</summary>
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
