using Quillet.Game.SideGames;
using static Quillet.Game.PropStatisticsData;

namespace Quillet.Desktop.Robots;

/// <summary>
/// What the player has earned, spent and seen on one day of <see cref="MonthRobot"/>. It is saved in the game's own store, which saves a
/// frame as a whole. So the balance has to match the statistics even after the game was killed. The names of the fields are stored.
/// </summary>
internal sealed class DayStatistics
{
    public const string StoreKey = "robot_month";

    /// <summary>The source of the coins that friends send.</summary>
    private const string FriendGiftSource = nameof(RewardLocation.activity_ranksend);

    /// <summary>The columns of the table for earned coins, each with the beginnings of the <see cref="RewardLocation"/>s that it sums up.</summary>
    private static readonly (string Name, string[] From)[] Sources =
    [
        ("road", ["coin_word", "bonus_", "sub_world"]), ("quests", ["quest", "daily_quest", "activity_event"]), ("puzzle", ["daily_game"]),
        ("garden", ["butterfly"]), ("nights", ["halloween", "holiday"]), ("cards", ["vezeridoraze"]), ("week", ["Tile"]),
        ("gifts", ["daily_sign", "GuidReward", "bestowal", "back_game", "rate"]), ("jar", ["piggybank"]), ("friend", ["activity_ranksend", "fb_"]),
        ("season", ["activity_level", "activity_comb", "EventsQuests"]), ("race", ["tournament", "activity_rank"]), ("else", [""]),

    ];

    /// <summary>The columns of the table for spent coins.</summary>
    private static readonly string[] Uses = ["hints", "lives", "moves", "week"];

    /// <summary>
    /// The sources whose number of rewards is also stored in the player's data, to compare it with <see cref="RewardCounts"/>. Null means that the
    /// number isn't known yet.
    /// </summary>
    private static readonly (string From, Func<DayStatistics, int?> Times)[] records =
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

    public bool IsOver;

    /// <summary>The local date on which the day began.</summary>
    public DateTime Date;

    /// <summary>The same date in UTC, by which the Halloween nights change. The game only stores the progress of the latest night.</summary>
    public DateTime UtcDate;

    /// <summary>The coins and the newest level at the beginning of the day.</summary>
    public int StartCoins, StartLevel;

    /// <summary>The earned coins by source.</summary>
    public Dictionary<string, int> EarnedCoins = [];

    /// <summary>How often each source has paid today, and how often the sources of <see cref="records"/> had paid before.</summary>
    public Dictionary<string, int> RewardCounts = [], EarlierRewardCounts = [];

    /// <summary>The spent coins by use.</summary>
    public Dictionary<string, int> SpentCoins = [];

    public int ReceivedHints, UsedHints;

    /// <summary>How often the player wanted a hint, but couldn't pay for it.</summary>
    public int MissingHints;

    /// <summary>How often each dialog was shown, and how often it opened by itself.</summary>
    public Dictionary<string, int> DialogCounts = [], PopupCounts = [];

    /// <summary>The game that is played besides the word game today, and how many of its levels were played.</summary>
    public string OtherGame = "";

    public int OtherLevelCount;

    /// <summary>The number of lost hearts.</summary>
    public int LostHearts;

    /// <summary>In a sum of days: on how many days the player couldn't pay for a hint, and on how many for none at all.</summary>
    public int DaysWithMissingHints, DaysWithoutHints;

    /// <summary>When the statistics were saved.</summary>
    public DateTimeOffset SaveTime;

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>Whether the player is signed in. On the first day that is the case if another robot, such as "friends", has used the same data.</summary>
    public static bool IsSignedIn => Player.FireBaseData.FBUserID != "";

    private static int Coins => Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance;

    /// <summary>The old levels that were played again, because all levels are won.</summary>
    public int ReplayedLevels;

    public int WonLevels => Player.LevelData.CurrentAbsUnlockLevel - StartLevel + ReplayedLevels;

    /// <summary>Whether the player wanted hints, but couldn't pay for any of them.</summary>
    private bool WasDry => MissingHints > 0 && UsedHints == 0;

    /// <summary>The coins that the player should have now.</summary>
    private int Expected => StartCoins + EarnedCoins.Values.Sum() - SpentCoins.Values.Sum();

    /// <summary>The dates of this day. The player can play past midnight, and each date has its own daily puzzle.</summary>
    private IEnumerable<DateTime> Dates => Enumerable.Range(0, (DailyPuzzle.Today - Date).Days + 1).Select(days => Date.AddDays(days));

    /// <summary>Continues a day that was interrupted, or starts the next one.</summary>
    public static DayStatistics ResumeOrStart()
    {
        var day = UPlayerPrefs.GetObject<DayStatistics?>(StoreKey, null);
        if (day is not { IsOver: false })
        {
            day = new()
            {
                Number = (day?.Number ?? 0) + 1, Date = DailyPuzzle.Today, UtcDate = Stage.Clock.UtcNow.Date,
                StartCoins = day?.Expected ?? (IsSignedIn ? Coins : Const.DEFAULT_CURRENCY), StartLevel = Player.LevelData.CurrentAbsUnlockLevel,
            };
            day.EarlierRewardCounts = records.ToDictionary(static record => record.From, record => record.Times(day) ?? 0);
        }
        Player.PropStatisticsData.Rewarded += day.Earn;
        Player.PropStatisticsData.Consumed += day.Use;
        Player.CurrencyData.OnDeBalanced += day.Spend;
        HeartManager.Instance.ConsumeHeartAction += day.LoseHeart;
        day.Save();
        return day;
    }

    /// <summary>
    /// Marks the day as over, so that the next start of the game begins another one. Until then it keeps counting, because the game still
    /// credits an open gift while it closes.
    /// </summary>
    public void MarkOver()
    {
        IsOver = true;
        Save();
    }

    /// <summary>Ends the day at once, for robots that continue without a restart.</summary>
    public void StopRecording()
    {
        Player.PropStatisticsData.Rewarded -= Earn;
        Player.PropStatisticsData.Consumed -= Use;
        Player.CurrencyData.OnDeBalanced -= Spend;
        HeartManager.Instance.ConsumeHeartAction -= LoseHeart;
        MarkOver();
    }

    public void CountDialog(string dialog, bool byItself)
    {
        Add(DialogCounts, dialog, 1);
        if (byItself) Add(PopupCounts, dialog, 1);
        Save();
    }

    public void SetOtherGame(string other)
    {
        OtherGame = other;
        OtherLevelCount = 0;
        Save();
    }

    public void CountReplay()
    {
        ReplayedLevels++;
        Save();
    }

    public void CountOtherLevel()
    {
        OtherLevelCount++;
        Save();
    }

    public void CountMissingHint()
    {
        MissingHints++;
        Save();
    }

    public void Save()
    {
        SaveTime = Stage.Clock.UtcNow;
        UPlayerPrefs.SetObject(StoreKey, this);
    }

    /// <summary>Compares the coins and rewards with what was recorded. Returns the difference as a message, or null.</summary>
    public string? FindError()
    {
        if (Coins != Expected) return $"{Coins} coins are there, but {StartCoins} were, {List(EarnedCoins)} came and {List(SpentCoins)} went";
        foreach (var (from, times) in records)
            if (times(this) - EarlierRewardCounts.GetValueOrDefault(from) is { } earned && earned != RewardCounts.GetValueOrDefault(from))
                return $"{from} paid {RewardCounts.GetValueOrDefault(from)} times, where {earned} were earned";
        return null;
    }

    /// <summary>Adds up several days, such as a week.</summary>
    public static DayStatistics Sum(int number, IReadOnlyList<DayStatistics> days)
    {
        var sum = new DayStatistics { Number = number };
        foreach (var day in days)
        {
            foreach (var (counts, more) in new[] { (sum.EarnedCoins, day.EarnedCoins), (sum.SpentCoins, day.SpentCoins), (sum.DialogCounts, day.DialogCounts), (sum.PopupCounts, day.PopupCounts) })
                foreach (var (name, count) in more) Add(counts, name, count);
            sum.ReceivedHints += day.ReceivedHints;
            sum.UsedHints += day.UsedHints;
            sum.MissingHints += day.MissingHints;
            sum.DaysWithMissingHints += day.MissingHints > 0 ? 1 : 0;
            sum.DaysWithoutHints += day.WasDry ? 1 : 0;
            sum.LostHearts += day.LostHearts;
            sum.OtherLevelCount += day.OtherLevelCount;
        }
        return sum;
    }

    public static string GetTableHeader(string row)
    {
        var sources = string.Join(' ', Sources.Select(static source => $"{source.Name,6}"));
        var uses = string.Join(' ', Uses.Select(static use => $"{use,5}"));
        return $"{row,4} level coins | {sources} | earned | {uses} | "
            + "hints got used lacked on-days dry | hearts |   MB  KB | segment ads | by itself";
    }

    public override string ToString()
    {
        var sources = string.Join(' ', Sources.Select(source => $"{EarnedBy(source.Name),6}"));
        var uses = string.Join(' ', Uses.Select(use => $"{SpentCoins.GetValueOrDefault(use),5}"));
        return $"{Number,4} {Player.LevelData.CurrentAbsUnlockLevel,5} {Coins,5} | {sources} | {EarnedCoins.Values.Sum(),6} | {uses} | "
            + $"{ReceivedHints,9} {UsedHints,4} {MissingHints,6} {DaysWithMissingHints,7} {DaysWithoutHints,3} | {LostHearts,6} | {GC.GetTotalMemory(true) / 1e6,4:0} {StoreSize() / 1000,3} | "
            + $"{Player.BusinessData.PlayerTag} {Player.PlayerData.InterAdShowTimes} | {PopupCounts.Values.Sum(),2}: {List(PopupCounts)}";
    }

    private void Earn(RewardLocation from)
    {
        var reward = Player.PropStatisticsData.RewardOnce;
        // The gifts of several friends can be collected at once.
        Add(RewardCounts, $"{from}", $"{from}" == FriendGiftSource ? reward.coin / FriendGifts.CoinsPerGift : 1);
        if (reward.coin > 0) Add(EarnedCoins, $"{from}", reward.coin);
        // The hint of a lesson is reported as a reward when it is used, but the player gets none.
        if (from != RewardLocation.GuidUse) ReceivedHints += reward.hint1 + reward.hint2 + reward.hint3;
        Save();
    }

    /// <summary>
    /// Counts spent coins for the puzzle games ("week") at first, because these don't report what they were spent on. If <see cref="Use"/>
    /// follows, it moves them to the right use.
    /// </summary>
    private void Spend(int coins)
    {
        Add(SpentCoins, "week", coins);
        Save();
    }

    private void LoseHeart()
    {
        LostHearts++;
        Save();
    }

    private void Use(ConsumeLocation on)
    {
        var consumed = Player.PropStatisticsData.ConsumeOnce;
        Add(SpentCoins, "week", -consumed.coin);
        Add(SpentCoins, on switch { ConsumeLocation.butterfly_life => "lives", ConsumeLocation.butterfly_move => "moves", _ => "hints" }, consumed.coin);
        UsedHints += consumed.hint1 + consumed.hint2 + consumed.hint3;
        Save();
    }

    private static void Add(Dictionary<string, int> counts, string name, int count) => counts[name] = counts.GetValueOrDefault(name) + count;

    private int EarnedBy(string name) =>
        EarnedCoins.Where(entry => Sources.First(source => source.From.Any(entry.Key.StartsWith)).Name == name).Sum(static entry => entry.Value);

    /// <summary>Returns the size of all files of the player's data, in bytes.</summary>
    private static long StoreSize() => new DirectoryInfo(Stage.DataFolder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length);

    private static string List(Dictionary<string, int> counts) =>
        string.Join(", ", counts.OrderByDescending(static entry => entry.Value)
            .Select(static entry => entry.Value == 1 ? entry.Key : $"{entry.Key} {entry.Value}"));
}
