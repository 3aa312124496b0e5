using Quillet.Game.SideGames;
using static Quillet.Game.PropStatisticsData;

namespace Quillet.Desktop.Robots;

/// <summary>
/// What the purse and the game have done on one day of the month. It lies in the player's own store, so that each frame keeps both
/// or neither: after a kill too, the purse has to be what was earned and spent.
/// </summary>
internal sealed class DayStatistics
{
    public const string StoreKey = "robot_month";

    private const string Letters = nameof(RewardLocation.activity_ranksend);

    private static readonly (string Name, string[] From)[] Sources =
    [
        ("road", ["coin_word", "bonus_", "sub_world"]), ("quests", ["quest", "daily_quest", "activity_event"]), ("puzzle", ["daily_game"]),
        ("garden", ["butterfly"]), ("nights", ["halloween", "holiday"]), ("cards", ["vezeridoraze"]), ("week", ["Tile"]),
        ("gifts", ["daily_sign", "GuidReward", "bestowal", "back_game", "rate"]), ("jar", ["piggybank"]), ("friend", ["activity_ranksend", "fb_"]),
        ("season", ["activity_level", "activity_comb", "EventsQuests"]), ("race", ["tournament", "activity_rank"]), ("else", [""]),
    ];
    private static readonly string[] Uses = ["hints", "lives", "moves", "week"];

    /// <summary>Rooms that remember how often they have paid, by source. What they say has to be what came. None where it isn't known yet.</summary>
    private static readonly (string From, Func<DayStatistics, int?> Times)[] records =
    [
        ("daily_game_win", static day => day.Dates.Count(DailyPuzzle.IsWon)),
        ("daily_game_catch", static day => day.Dates.Sum(DailyPuzzle.GetFlowers)),
        // Half prices aren't counted.
        ("butterfly_box", static _ => Player.LevelData.ButterflyClaimBoxDic.Sum(static garden =>
            Enumerable.Range(0, garden.Value + 1).Select(box => Player.ButterflyData.GetGift(garden.Key, box))
                .Count(static gift => gift is { Coins: > 0 } or { Hint1Count: > 0 } or { Hint2Count: > 0 } or { Hint3Count: > 0 }))),
        ("halloween_reward", static day => Player.BigActivitysdata is { localHalloweenData: var night } nights && nights.Day == day.Night
            ? night.turn * LocalHalloweenData.BoxLevels.Length + night.rewardBoxIndex + 1
            : null),
        ("fb_login", static _ => Player.PlayerData.FbLoginGiftClaimed ? 1 : 0),
        (Letters, static _ => UPlayerPrefs.GetObject<string[]>(PrefKeys.GiftsPaid, []).Length),
    ];

    public int Number = 1;
    public bool Over;
    /// <summary>The date on which it began.</summary>
    public DateTime Date;
    /// <summary>The same in universal time, by which the nights of Halloween go. Of two, the game only knows the later one.</summary>
    public DateTime Night;
    /// <summary>Coins at its beginning, and the newest level.</summary>
    public int Purse, Level;
    /// <summary>Coins by source.</summary>
    public Dictionary<string, int> Earned = [];
    /// <summary>How often each source paid, and how often those that remember it had done so before.</summary>
    public Dictionary<string, int> Paid = [], PaidBefore = [];
    /// <summary>Coins by use.</summary>
    public Dictionary<string, int> Spent = [];
    public int HintsGot, HintsUsed;
    /// <summary>Hints that the purse was too empty for.</summary>
    public int Lacked;
    /// <summary>How often each was shown, and how often without having been asked for.</summary>
    public Dictionary<string, int> Dialogs = [], Spoke = [];
    /// <summary>The other game of the day, and how many of its levels were played.</summary>
    public string Other = "";
    public int Others;
    /// <summary>Hearts that were lost.</summary>
    public int Hearts;
    /// <summary>Of several days: on how many a hint was out of reach, and on how many all were.</summary>
    public int Short, Dry;
    public DateTimeOffset Time;

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    /// <summary>Somebody who played before, such as the robot "friends" in the same data.</summary>
    public static bool IsSignedIn => Player.FireBaseData.FBUserID != "";
    private static int Coins => Player.CurrencyData.CurrentBalance + Player.CurrencyData.PendingBalance;

    /// <summary>Old levels, for who has come to the end of the road.</summary>
    public int Again;

    public int Won => Player.LevelData.CurrentAbsUnlockLevel - Level + Again;
    /// <summary>Whether no help could be had when it was wanted, all day long.</summary>
    private bool WasDry => Lacked > 0 && HintsUsed == 0;
    /// <summary>What should be in the purse by now.</summary>
    private int Expected => Purse + Earned.Values.Sum() - Spent.Values.Sum();

    /// <summary>It can go on past midnight, and each date has a puzzle of its own.</summary>
    private IEnumerable<DateTime> Dates => Enumerable.Range(0, (DailyPuzzle.Today - Date).Days + 1).Select(days => Date.AddDays(days));

    /// <summary>Goes on with a day that was cut short, or begins the next one.</summary>
    public static DayStatistics ResumeOrStart()
    {
        var day = UPlayerPrefs.GetObject<DayStatistics?>(StoreKey, null);
        if (day is not { Over: false })
        {
            day = new()
            {
                Number = (day?.Number ?? 0) + 1, Date = DailyPuzzle.Today, Night = Stage.Clock.UtcNow.Date,
                Purse = day?.Expected ?? (IsSignedIn ? Coins : Const.DEFAULT_CURRENCY), Level = Player.LevelData.CurrentAbsUnlockLevel,
            };
            day.PaidBefore = records.ToDictionary(static record => record.From, record => record.Times(day) ?? 0);
        }
        Player.PropStatisticsData.OnRewarded += day.Earn;
        Player.PropStatisticsData.OnConsumed += day.Use;
        Player.CurrencyData.OnDeBalanced += day.Spend;
        HeartManager.Instance.ConsumeHeartAction += day.LoseHeart;
        day.Save();
        return day;
    }

    /// <summary>The next start begins another day. What the end of the game brings is still this one's: a gift that lies open is given then.</summary>
    public void MarkOver()
    {
        Over = true;
        Save();
    }

    /// <summary>From here on it hears of nothing more.</summary>
    public void StopRecording()
    {
        Player.PropStatisticsData.OnRewarded -= Earn;
        Player.PropStatisticsData.OnConsumed -= Use;
        Player.CurrencyData.OnDeBalanced -= Spend;
        HeartManager.Instance.ConsumeHeartAction -= LoseHeart;
        MarkOver();
    }

    public void CountDialog(string dialog, bool byItself)
    {
        Add(Dialogs, dialog, 1);
        if (byItself) Add(Spoke, dialog, 1);
        Save();
    }

    public void SetOtherGame(string other)
    {
        (Other, Others) = (other, 0);
        Save();
    }

    public void CountReplay()
    {
        Again++;
        Save();
    }

    public void CountOtherLevel()
    {
        Others++;
        Save();
    }

    public void CountMissingHint()
    {
        Lacked++;
        Save();
    }

    public void Save()
    {
        Time = Stage.Clock.UtcNow;
        UPlayerPrefs.SetObject(StoreKey, this);
    }

    /// <summary>What is wrong with the purse, if anything is.</summary>
    public string? FindError()
    {
        if (Coins != Expected) return $"{Coins} coins are there, but {Purse} were, {List(Earned)} came and {List(Spent)} went";
        foreach (var (from, times) in records)
            if (times(this) - PaidBefore.GetValueOrDefault(from) is { } earned && earned != Paid.GetValueOrDefault(from))
                return $"{from} paid {Paid.GetValueOrDefault(from)} times, where {earned} were earned";
        return null;
    }

    /// <summary>Several days as one, such as a week.</summary>
    public static DayStatistics Sum(int number, IReadOnlyList<DayStatistics> days)
    {
        var sum = new DayStatistics { Number = number };
        foreach (var day in days)
        {
            foreach (var (counts, more) in new[] { (sum.Earned, day.Earned), (sum.Spent, day.Spent), (sum.Dialogs, day.Dialogs), (sum.Spoke, day.Spoke) })
                foreach (var (name, count) in more) Add(counts, name, count);
            sum.HintsGot += day.HintsGot;
            sum.HintsUsed += day.HintsUsed;
            sum.Lacked += day.Lacked;
            sum.Short += day.Lacked > 0 ? 1 : 0;
            sum.Dry += day.WasDry ? 1 : 0;
            sum.Hearts += day.Hearts;
            sum.Others += day.Others;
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
        var uses = string.Join(' ', Uses.Select(use => $"{Spent.GetValueOrDefault(use),5}"));
        return $"{Number,4} {Player.LevelData.CurrentAbsUnlockLevel,5} {Coins,5} | {sources} | {Earned.Values.Sum(),6} | {uses} | "
            + $"{HintsGot,9} {HintsUsed,4} {Lacked,6} {Short,7} {Dry,3} | {Hearts,6} | {GC.GetTotalMemory(true) / 1e6,4:0} {StoreSize() / 1000,3} | "
            + $"{Player.BusinessData.PlayerTag} {Player.PlayerData.InterAdShowTimes} | {Spoke.Values.Sum(),2}: {List(Spoke)}";
    }

    private void Earn(RewardLocation from)
    {
        var got = Player.PropStatisticsData.RewardOnce;
        // Several letters are collected at once.
        Add(Paid, $"{from}", $"{from}" == Letters ? got.coin / FriendGifts.CoinsPerGift : 1);
        if (got.coin > 0) Add(Earned, $"{from}", got.coin);
        // Lessons count the hint that they show as a use of it.
        if (from != RewardLocation.GuidUse) HintsGot += got.hint1 + got.hint2 + got.hint3;
        Save();
    }

    /// <summary>What for is told a moment later, and not by the puzzle games of the week.</summary>
    private void Spend(int coins)
    {
        Add(Spent, "week", coins);
        Save();
    }

    private void LoseHeart()
    {
        Hearts++;
        Save();
    }

    private void Use(ConsumeLocation on)
    {
        var used = Player.PropStatisticsData.ConsumeOnce;
        Add(Spent, "week", -used.coin);
        Add(Spent, on switch { ConsumeLocation.butterfly_life => "lives", ConsumeLocation.butterfly_move => "moves", _ => "hints" }, used.coin);
        HintsUsed += used.hint1 + used.hint2 + used.hint3;
        Save();
    }

    private static void Add(Dictionary<string, int> counts, string name, int count) => counts[name] = counts.GetValueOrDefault(name) + count;

    private int EarnedBy(string name) =>
        Earned.Where(one => Sources.First(source => source.From.Any(one.Key.StartsWith)).Name == name).Sum(static one => one.Value);

    /// <summary>All that the game has written for this player.</summary>
    private static long StoreSize() => new DirectoryInfo(Stage.DataFolder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length);

    private static string List(Dictionary<string, int> counts) =>
        string.Join(", ", counts.OrderByDescending(static one => one.Value).Select(static one => one.Value == 1 ? one.Key : $"{one.Key} {one.Value}"));
}
