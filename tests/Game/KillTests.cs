using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Quillet.Desktop.Robots;

namespace Quillet.Tests;

/// <summary>
/// The program itself, played by its robot and killed over and over. Each time the game comes back with all words that the
/// robot had found, and at the end the player owns what a run without kills brings.
/// </summary>
public partial class KillTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>From one level up to another: over the gift of a sub-world, and over a word with coins.</summary>
    [Theory]
    [InlineData(12, 13)]
    [InlineData(18, 19)]
    public void AKilledGameLosesNothingAndPaysNothingTwice(int first, int end) => KillOverAndOver(first, end);

    /// <summary>The same for some minutes: ./test -explicit only -class "*KillTests". Later on bees bring coins by chance.</summary>
    [Fact(Explicit = true)]
    public void AKilledGameLosesNothingAndPaysNothingTwiceForLong() => KillOverAndOver(1, 25);

    /// <summary>Each purchase is unknown or delivered, whenever the end comes.</summary>
    [Fact(Explicit = true)]
    public void AKilledPurchaseIsPaidForAndDeliveredOrNeither()
    {
        Stage.Close();
        var chance = new Random(1);
        var most = 0;
        for (var i = 0; i < 100; i++)
        {
            using var game = new GameProcess(DataFolder, "buy", ["--speed", "10.0"]);
            // One purchase at least, so that each kill comes at another moment of a later one.
            Assert.Equal("bought", game.Output.ReadLine());
            Thread.Sleep(chance.Next(300));
            game.Kill();

            using var store = new Store(DataFolder);
            var record = Newtonsoft.Json.Linq.JObject.Parse(store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.PurchasedItem), "{}"));
            var bought = (int?)record["quillet.coins.1"] ?? 0;
            Assert.Equal(Const.DEFAULT_CURRENCY + 250 * bought, store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY));
            Assert.InRange(bought, most, int.MaxValue);
            most = bought;
        }
        Assert.InRange(most, 100, int.MaxValue);
        OpenStage();
    }

    /// <summary>Twelve gifts of the journey, in a week of tiles, each opened by touches in a row.</summary>
    [Fact(Explicit = true)]
    public void AKilledGiftIsPaidOnce()
    {
        var content = Stage.Bundles.Root;
        Stage.Close();
        var (chance, kills) = (new Random(1), 0);
        var rows = Newtonsoft.Json.Linq.JObject.Parse(File.ReadAllText(Path.Combine(content, "config", "tile", "TileLevelConfig_Normal.json")))["dataList"]!;
        for (var last = ""; last != "all"; kills++)
        {
            using var game = new GameProcess(DataFolder, "journey:gifts", ["--speed", "4", "--now", "2026-12-02"]);
            // Within the first gift or the second, however fast they go.
            for (var gift = chance.Next(2); gift >= 0 && last != "all"; gift--) last = game.Output.ReadLine() ?? "";
            Thread.Sleep(chance.Next(500));
            game.Kill();
            using var store = new Store(DataFolder);
            var opened = Newtonsoft.Json.JsonConvert.DeserializeObject<int[]>(store.GetText(PrefKeys.TileGameOpenedGifts, "[]"))!;
            var coins = rows.Where(row => opened.Contains((int)row["Id"]!))
                .Select(static row => ((string)row["CheckpointReward"]!).Split(';'))
                .Sum(static pieces => int.Parse(pieces.First(static piece => piece.StartsWith("10000,", StringComparison.Ordinal))[6..]));
            Assert.Equal(opened.Distinct().Count(), opened.Length);
            Assert.Equal(Const.DEFAULT_CURRENCY + coins, store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY));
            if (opened.Length == rows.Count(static row => (int?)row["Checkpoint"] == 1)) last = "all";
        }
        Assert.InRange(kills, 5, int.MaxValue);
        TestContext.Current.TestOutputHelper!.WriteLine($"{kills} kills");
        OpenStage();
    }

    /// <summary>The first thirty levels of the journey, from catches to full bars, boxes and postcards: coins and pigs always add up.</summary>
    [Fact(Explicit = true)]
    public void AKilledJourneyAddsUp()
    {
        const int levels = 30, start = 200, bar = 15, firstBar = 10;
        var content = Stage.Bundles.Root;
        Stage.Close();
        var cards = Newtonsoft.Json.Linq.JObject.Parse(File.ReadAllText(Path.Combine(content, "config", "postcardconfig.json")))["PostCards"]!;
        var boxes = cards.SelectMany(static card => card["Levels"]!).Select(static level => (int?)level["Gift"]?["coin"] ?? 0).ToArray();
        var (chance, told) = (new Random(1), new StringBuilder());
        // So many milliseconds, until a busy computer gets nowhere in them.
        var most = 2500;
        for (var (kills, level, pigs) = (0, 0, 0); ; kills++)
        {
            using var game = new GameProcess(DataFolder, $"postcards:{levels}", ["--speed", "5", "--now", "2027-01-06"]);
            game.WaitForExit(TimeSpan.FromMilliseconds(chance.Next(most / 2, most)));
            var over = !game.Kill();
            using var store = new Store(DataFolder);
            var (unlocked, opened, count) =
                (store.GetInt(PrefKeys.GP_unlock_level, 0), store.GetInt(PrefKeys.GP_map_level, 0), store.GetInt(PrefKeys.GP_cur_c, 0));
            var inBars = store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY) - start - boxes.Take(opened).Sum();
            var caught = inBars == 0 ? count : firstBar + (inBars / bar - 1) * bar + count;
            told.AppendLine(CultureInfo.InvariantCulture, $"level {unlocked + 1}, boxes up to {opened}, {inBars / bar} full bars, {caught} pigs");
            Assert.Equal(0, inBars % bar);
            Assert.InRange(unlocked, level, levels);
            Assert.InRange(caught, Math.Max(pigs, unlocked * 2), unlocked * 8 + 12);
            if ((level, pigs) == (unlocked, caught)) most += most / 10;
            (level, pigs) = (unlocked, caught);
            if (!over) continue;
            Assert.Equal((levels, levels), (unlocked, opened));
            TestContext.Current.TestOutputHelper!.WriteLine($"{told}{kills} kills");
            break;
        }
        OpenStage();
    }

    /// <summary>A month in all rooms, killed a hundred times, and then played on.</summary>
    [Fact(Explicit = true)]
    public void AKilledMonthAddsUp()
    {
        Stage.Close();
        var (days, now) = KillDays("month:9999", 100, new(2026, 10, 5, 10, 0, 0, TimeSpan.Zero), int.MaxValue);
        TestContext.Current.TestOutputHelper!.WriteLine(PlayToEnd($"month:{days[^1].Number + 20}", now));
        OpenStage();
    }

    /// <summary>Somebody who comes for one room only.</summary>
    /// <param name="paid">What it must have paid in the end.</param>
    /// <param name="days">After so many the next ones are a year later.</param>
    [Theory(Explicit = true)]
    [InlineData("gardens", "butterfly_box", 60, "2026-05-04", 100)]
    [InlineData("nights", "halloween_reward", 60, "2026-10-22", 9)]
    [InlineData("puzzle", "daily_game_win", 60, "2026-05-04", 100)]
    [InlineData("tournament", "tournament", 70, "2026-05-07", 100)]
    [InlineData("friends", "activity_ranksend", 60, "2026-05-04", 300)]
    public void AKilledRoomAddsUp(string room, string paid, int level, string begin, int days)
    {
        Stage.Close();
        StandAt(level, DataFolder);
        var (played, _) = KillDays($"month:{room}", 80, DateTimeOffset.Parse($"{begin}T10:00Z", CultureInfo.InvariantCulture), days, paid);
        Assert.Contains(played, day => day.Paid.ContainsKey(paid));
        OpenStage();
    }

    private string PlayToEnd(string robot, DateTimeOffset now)
    {
        using var game = new GameProcess(DataFolder, robot, ["--speed", "3", "--now", $"{now:o}"]);
        var told = game.Output.ReadToEnd();
        Assert.True(game.WaitForExit(TimeSpan.FromMinutes(1)));
        game.Kill();
        return told;
    }

    /// <summary>
    /// Plays day after day, and strikes at any moment. Whenever the game comes back, the robot compares the purse with what it has noted, and
    /// that with what the rooms remember.
    /// </summary>
    /// <param name="awaited">It goes on until this was paid: who is killed each day seldom wins a tournament.</param>
    /// <returns>The days that were played, and what time it is.</returns>
    private (List<DayStatistics> Days, DateTimeOffset Now) KillDays(string robot, int count, DateTimeOffset begin, int season, string? awaited = null)
    {
        var (chance, now, played) = (new Random(1), begin, new SortedDictionary<int, DayStatistics>());
        // So many milliseconds, until a busy computer gets nowhere in them.
        var (most, kills) = (6000, 0);
        for (; kills < count || (kills < count * 4 && awaited is not null && !played.Values.Any(day => day.Paid.ContainsKey(awaited))); kills++)
        {
            using var game = new GameProcess(DataFolder, robot, ["--speed", "3", "--now", $"{now:o}"]);
            _ = game.Output.ReadToEndAsync();
            game.WaitForExit(TimeSpan.FromMilliseconds(chance.Next(most / 3, most)));
            Assert.True(game.Kill(), "The robot came to an end.");
            using var store = new Store(DataFolder);
            var (before, day) = (played.Values.LastOrDefault(), StoredJson.Deserialize<DayStatistics>(store.GetText(DayStatistics.StoreKey)));
            if (day is null || before is not null && day.Time == before.Time)
            {
                most += most / 10;
                continue;
            }
            Assert.InRange(day.Number, before?.Number ?? 1, int.MaxValue);
            played[day.Number] = day;
            now = day.Over ? new(day.Time.UtcDateTime.Date.AddDays(1).AddHours(begin.Hour), TimeSpan.Zero) : day.Time;
            if (day.Over && (now - begin).TotalDays > season) now = begin = begin.AddYears(1);
        }
        var paid = played.Values.SelectMany(static day => day.Paid)
            .GroupBy(static one => one.Key, static one => one.Value).Select(static one => $"{one.Key} {one.Sum()}");
        var rooms = played.Values.Select(static day => day.Other).Where(static room => room != "").Distinct();
        TestContext.Current.TestOutputHelper!.WriteLine(
            $"{kills} kills in {played.Count} days with {string.Join(", ", rooms)}; paid: {string.Join(", ", paid)}");
        return ([.. played.Values], now);
    }

    private void KillOverAndOver(int first, int end)
    {
        Stage.Close();
        StandAt(first, DataFolder);
        var unkilled = Directory.CreateTempSubdirectory("quillet-unkilled-").FullName;
        StandAt(first, unkilled);
        using var other = Solve(unkilled, end - first);

        var (chance, kills) = (new Random(first), 0);
        for (var (level, coins) = (first, 0); level < end; Stage.Close(), kills++)
        {
            var told = PlayAndKill(end - level, chance);
            var gift = GiftTaken();
            OpenStage();
            StartGame();
            // A look at it takes no gift of the day.
            Player.PlayerData.LastDailySignClaimDate = gift;
            Assert.InRange(Player.LevelData.CurrentAbsUnlockLevel, level, end);
            Assert.InRange(Player.CurrencyData.CurrentBalance, coins, int.MaxValue);
            (level, coins) = (Player.LevelData.CurrentAbsUnlockLevel, Player.CurrencyData.CurrentBalance);
            CheckWords(told, level);
        }

        Assert.True(other.WaitForExit(TimeSpan.FromMinutes(10)));
        other.Kill();
        Assert.Equal(Possessions(unkilled), Possessions(DataFolder));
        Directory.Delete(unkilled, recursive: true);
        TestContext.Current.TestOutputHelper!.WriteLine($"{kills} kills");
        OpenStage();
    }

    private DateTime GiftTaken()
    {
        using var store = new Store(DataFolder);
        var taken = store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.PlayerLastDailySignClaimDate));
        return DateTime.TryParse(taken, System.Globalization.CultureInfo.InvariantCulture, out var day) ? day : default;
    }

    /// <summary>What it told of the newest level has to be on the board.</summary>
    private static void CheckWords(string told, int newest)
    {
        var levels = ToldLevel().Matches(told);
        if (levels.Count == 0 || int.Parse(levels[^1].Groups["level"].Value) is var last && last < newest) return;
        Assert.Equal(newest, last);
        var board = LevelMaster.instance.gamePtr;
        Assert.All(levels[^1].Groups["word"].Captures, word => Assert.True(board.wordList.Find(other => other.answer == word.Value)!.hasFind, word.Value));
    }

    /// <summary>Lets it tell something, and strikes a little later: between two words, in a win, on the way to the next level.</summary>
    private string PlayAndKill(int levels, Random chance)
    {
        using var game = Solve(DataFolder, levels);
        var told = new char[chance.Next(40)];
        var length = game.Output.ReadBlock(told);
        if (length == told.Length) Thread.Sleep(chance.Next(500));
        else Assert.True(game.WaitForExit(TimeSpan.FromMinutes(1)));
        game.Kill();
        return new string(told, 0, length) + game.Output.ReadToEnd();
    }

    private static GameProcess Solve(string folder, int levels) => new(folder, $"solve:{levels}", ["--speed", "10.0"]);

    private static void StandAt(int level, string folder)
    {
        using var store = new Store(folder);
        StandAt(level, store);
    }

    internal static void StandAt(int level, Store store)
    {
        var place = LevelData.FromAbsoluteLevel(level);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_World), place.World);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Sub_World), place.SubWorld);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level), place.Level);
        store.SetText(CPlayerPrefs.GetKZRKey(PrefKeys.PlayerLastDailySignClaimDate), CUtils.DateTimeToString(FarFuture, CUtils.DATETIME_FORMAT));
    }

    private static (int Coins, int Owed, int Level) Possessions(string folder)
    {
        using var store = new Store(folder);
        return (store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY), store.GetInt(PrefKeys.PendingBalance),
            store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level)));
    }

    [GeneratedRegex(@"level (?<level>\d+), \w+:( (?<word>[A-Z]+))*")]
    private static partial Regex ToldLevel();
}
