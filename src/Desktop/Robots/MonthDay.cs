using static Quillet.Game.PropStatisticsData;

namespace Quillet.Desktop.Robots;

/// <summary>
/// What the purse and the game have done on one day of the month. It lies in the player's own store, so that each frame keeps both
/// or neither: after a kill too, the purse has to be what was earned and spent.
/// </summary>
internal sealed class MonthDay
{
    public const string Key = "robot_month";

    private static readonly (string Name, string[] From)[] Sources =
    [
        ("road", ["coin_word", "bonus_", "sub_world"]), ("quests", ["quest", "daily_quest"]), ("puzzle", ["daily_game"]), ("garden", ["butterfly"]),
        ("gifts", ["daily_sign", "GuidReward"]), ("jar", ["piggybank"]), ("friend", ["activity_ranksend"]), ("season", ["activity_level", "activity_comb", "EventsQuests"]), ("race", ["tournament", "activity_rank"]), ("else", [""]),
    ];

    public int Number = 1;
    public bool Over;
    /// <summary>Coins at its beginning, and the newest level.</summary>
    public int Purse, Level;
    /// <summary>Coins by source.</summary>
    public Dictionary<string, int> Earned = [];
    public int Spent, HintsGot, HintsUsed;
    /// <summary>Hints that the purse was too empty for.</summary>
    public int Lacked;
    /// <summary>How often each was shown.</summary>
    public Dictionary<string, int> Dialogs = [];
    public int Gardens;
    public DateTimeOffset Time;

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    /// <summary>Somebody who played before, such as the robot "friends" in the same data.</summary>
    public static bool HasFriends => Player.FireBaseData.FBUserID != "";
    private static int Coins => Player.CurrencyData.CurrentBalance + Player.CurrencyData.Owed;

    public int Won => Player.LevelData.CurrentAbsUnlockLevel - Level;
    /// <summary>What should be in the purse by now.</summary>
    private int Expected => Purse + Earned.Values.Sum() - Spent;

    /// <summary>Goes on with a day that was cut short, or begins the next one.</summary>
    public static MonthDay Begin()
    {
        var day = UPlayerPrefs.GetObject<MonthDay?>(Key, null);
        if (day is not { Over: false })
            day = new() { Number = (day?.Number ?? 0) + 1, Purse = day?.Expected ?? (HasFriends ? Coins : Const.DEFAULT_CURRENCY), Level = Player.LevelData.CurrentAbsUnlockLevel };
        Player.PropStatisticsData.OnRewarded += day.Earn;
        Player.PropStatisticsData.OnConsumed += day.Spend;
        day.Save();
        return day;
    }

    public void Meet(string dialog)
    {
        Dialogs[dialog] = Dialogs.GetValueOrDefault(dialog) + 1;
        Save();
    }

    public void Lack()
    {
        Lacked++;
        Save();
    }

    public void Save()
    {
        Time = Stage.Clock.UtcNow;
        UPlayerPrefs.SetObject(Key, this);
    }

    /// <summary>What is wrong with the purse, if anything is.</summary>
    public string? Fault() => Coins == Expected ? null : $"{Coins} coins are there, but {Purse} were, {List(Earned)} came and {Spent} went";

    public static string Head() => $"day level coins | {string.Join(' ', Sources.Select(static source => $"{source.Name,6}"))} | earned spent | hints got used lacked |   MB  KB | segment ads | dialogs";

    public override string ToString()
    {
        var sources = string.Join(' ', Sources.Select(source => $"{EarnedBy(source.Name),6}"));
        return $"{Number,3} {Player.LevelData.CurrentAbsUnlockLevel,5} {Coins,5} | {sources} | "
            + $"{Earned.Values.Sum(),6} {Spent,5} | {HintsGot,9} {HintsUsed,4} {Lacked,6} | "
            + $"{GC.GetTotalMemory(true) / 1e6,4:0} {StoreSize() / 1000,3} | {Player.BusinessData.PlayerTag} {Player.PlayerData.InterAdShowTimes} | {Dialogs.Values.Sum(),2}: {List(Dialogs)}";
    }

    private void Earn(RewardLocation from)
    {
        var got = Player.PropStatisticsData.RewardOnce;
        if (got.coin > 0) Earned[$"{from}"] = Earned.GetValueOrDefault($"{from}") + got.coin;
        // Lessons count the hint that they show as a use of it.
        if (from != RewardLocation.GuidUse) HintsGot += got.hint1 + got.hint2 + got.hint3;
        Save();
    }

    private void Spend(ConsumeLocation on)
    {
        var used = Player.PropStatisticsData.ConsumeOnce;
        Spent += used.coin;
        HintsUsed += used.hint1 + used.hint2 + used.hint3;
        Save();
    }

    private int EarnedBy(string name) => Earned.Where(one => Sources.First(source => source.From.Any(one.Key.StartsWith)).Name == name).Sum(static one => one.Value);

    /// <summary>All that the game has written for this player.</summary>
    private static long StoreSize() => new DirectoryInfo(Stage.Data).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length);

    private static string List(Dictionary<string, int> counts) =>
        string.Join(", ", counts.OrderByDescending(static one => one.Value).Select(static one => one.Value == 1 ? one.Key : $"{one.Key} {one.Value}"));
}
