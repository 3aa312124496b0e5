using System.Diagnostics;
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
    /// <summary>On which nothing comes by itself. Each game starts on it, so that a failure can be repeated, and a clock that jumps would bring another day's gift.</summary>
    private const string Day = "2026-03-04T12:00Z";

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
            using var game = Run(Data, "buy", "--speed", "10.0");
            // One purchase at least, so that each kill comes at another moment of a later one.
            Assert.Equal("bought", game.StandardOutput.ReadLine());
            Thread.Sleep(chance.Next(300));
            game.Kill();
            game.WaitForExit();

            using var store = new Store(Data);
            var record = Newtonsoft.Json.Linq.JObject.Parse(store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.PurchasedItem), "{}"));
            var bought = (int?)record["quillet.coins.1"] ?? 0;
            Assert.Equal(Const.DEFAULT_CURRENCY + 250 * bought, store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY));
            Assert.InRange(bought, most, int.MaxValue);
            most = bought;
        }
        Assert.InRange(most, 100, int.MaxValue);
        Open();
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
            using var game = Run(Data, "journey:gifts", "--speed", "4", "--now", "2026-12-02");
            last = game.StandardOutput.ReadLine() ?? "";
            Thread.Sleep(chance.Next(1500));
            game.Kill();
            game.WaitForExit();
            using var store = new Store(Data);
            var opened = Newtonsoft.Json.JsonConvert.DeserializeObject<int[]>(store.GetText(PrefKeys.TileGameOpenedGifts, "[]"))!;
            var coins = rows.Where(row => opened.Contains((int)row["Id"]!)).Sum(static row => int.Parse(((string)row["CheckpointReward"]!).Split(';').First(static piece => piece.StartsWith("10000,", StringComparison.Ordinal))[6..]));
            Assert.Equal(opened.Distinct().Count(), opened.Length);
            Assert.Equal(Const.DEFAULT_CURRENCY + coins, store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY));
            if (opened.Length == rows.Count(static row => (int?)row["Checkpoint"] == 1)) last = "all";
        }
        Assert.InRange(kills, 5, int.MaxValue);
        Open();
    }

    /// <summary>The first thirty levels of the journey, from catches to full bars, boxes and postcards: coins and pigs always add up.</summary>
    [Fact(Explicit = true)]
    public void AKilledJourneyAddsUp()
    {
        const int levels = 30, start = 200, bar = 15, firstBar = 10;
        var content = Stage.Bundles.Root;
        Stage.Close();
        var boxes = Newtonsoft.Json.Linq.JObject.Parse(File.ReadAllText(Path.Combine(content, "config", "postcardconfig.json")))["PostCards"]!.SelectMany(static card => card["Levels"]!).Select(static level => (int?)level["Gift"]?["coin"] ?? 0).ToArray();
        var (chance, told) = (new Random(1), new StringBuilder());
        // So many milliseconds, until a busy computer gets nowhere in them.
        var most = 2500;
        for (var (kills, level, pigs) = (0, 0, 0); ; kills++)
        {
            using var game = Run(Data, $"postcards:{levels}", "--speed", "5", "--now", "2027-01-06");
            var over = game.WaitForExit(chance.Next(most / 2, most));
            if (!over) game.Kill();
            game.WaitForExit();
            using var store = new Store(Data);
            var (unlocked, opened, count) = (store.GetInt(PrefKeys.GP_unlock_level, 0), store.GetInt(PrefKeys.GP_map_level, 0), store.GetInt(PrefKeys.GP_cur_c, 0));
            var inBars = store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY) - start - boxes.Take(opened).Sum();
            var caught = inBars == 0 ? count : firstBar + (inBars / bar - 1) * bar + count;
            told.AppendLine(CultureInfo.InvariantCulture, $"level {unlocked + 1}, boxes up to {opened}, {inBars / bar} full bars, {caught} pigs");
            Assert.Equal(0, inBars % bar);
            Assert.InRange(unlocked, level, levels);
            Assert.InRange(caught, Math.Max(pigs, unlocked * 2), unlocked * 8 + 12);
            if ((level, pigs) == (unlocked, caught)) most += most / 10;
            (level, pigs) = (unlocked, caught);
            if (!over) continue;
            Assert.Equal((0, levels, levels), (game.ExitCode, unlocked, opened));
            TestContext.Current.TestOutputHelper!.WriteLine($"{told}{kills} kills");
            break;
        }
        Open();
    }

    /// <summary>
    /// A month in all rooms, killed a hundred times, and then played to its end. Whenever the game comes back, the robot compares the purse
    /// with what it has noted.
    /// </summary>
    [Fact(Explicit = true)]
    public void AKilledMonthAddsUp()
    {
        Stage.Close();
        var (chance, table, now) = (new Random(1), new StringBuilder(), new DateTimeOffset(2026, 10, 5, 10, 0, 0, TimeSpan.Zero));
        var (day, rooms) = (new MonthDay(), new HashSet<string>());
        for (var kills = 0; kills <= 100; kills++)
        {
            using var game = Run(Data, $"month:{day.Number + 20}", "--speed", "3", "--now", $"{now:o}");
            game.OutputDataReceived += (_, line) => table.Append(line.Data is { } told ? told + "\n" : "");
            game.BeginOutputReadLine();
            var lasts = kills == 100;
            Assert.Equal(lasts, game.WaitForExit(lasts ? 600_000 : chance.Next(2500, 8000)));
            game.Kill();
            game.WaitForExit();
            if (lasts) Assert.Equal(0, game.ExitCode);
            using var store = new Store(Data);
            if (StoredJson.Read<MonthDay>(store.GetText(MonthDay.Key)) is not { } noted) continue;
            Assert.InRange(noted.Number, day.Number, int.MaxValue);
            day = noted;
            rooms.Add(day.Other);
            now = day.Over ? now.AddDays(1) : day.Time;
        }
        TestContext.Current.TestOutputHelper!.WriteLine($"{table}killed in days with {string.Join(", ", rooms)}");
        Open();
    }

    private void KillOverAndOver(int first, int end)
    {
        Stage.Close();
        StandAt(first, Data);
        var unkilled = Directory.CreateTempSubdirectory("quillet-unkilled-").FullName;
        StandAt(first, unkilled);
        using var other = Play(unkilled, end - first);

        var chance = new Random(first);
        for (var (level, coins) = (first, 0); level < end; Stage.Close())
        {
            var told = PlayAndKill(end - level, chance);
            var gift = GiftTaken();
            Open();
            Start();
            // A look at it takes no gift of the day.
            Player.PlayerData.LastDailySignClaimDate = gift;
            Assert.InRange(Player.LevelData.CurrentAbsUnlockLevel, level, end);
            Assert.InRange(Player.CurrencyData.CurrentBalance, coins, int.MaxValue);
            (level, coins) = (Player.LevelData.CurrentAbsUnlockLevel, Player.CurrencyData.CurrentBalance);
            CheckWords(told, level);
        }

        Assert.True(other.WaitForExit(TimeSpan.FromMinutes(10)));
        Assert.Equal(0, other.ExitCode);
        Assert.Equal(Possessions(unkilled), Possessions(Data));
        Directory.Delete(unkilled, recursive: true);
        Open();
    }

    private DateTime GiftTaken()
    {
        using var store = new Store(Data);
        return DateTime.TryParse(store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.PlayerLastDailySignClaimDate)), System.Globalization.CultureInfo.InvariantCulture, out var day) ? day : default;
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
        using var game = Play(Data, levels);
        var told = new char[chance.Next(40)];
        var length = game.StandardOutput.ReadBlock(told);
        if (length == told.Length) Thread.Sleep(chance.Next(500));
        else Assert.True(game.WaitForExit(TimeSpan.FromMinutes(1)));
        game.Kill();
        game.WaitForExit();
        if (length < told.Length) Assert.Equal(0, game.ExitCode);
        return new string(told, 0, length) + game.StandardOutput.ReadToEnd();
    }

    private static Process Play(string folder, int levels) => Run(folder, $"solve:{levels}", "--speed", "10.0");

    private static Process Run(string folder, string robot, params string[] more)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Quillet.Desktop");
        string[] options = ["--data", folder, "--robot", robot, "--size", "270x480", "--seed", "1", .. more.Contains("--now") ? more : [.. more, "--now", Day]];
        // In a language that writes 10,0, the day before the month, and another capital for i: that mustn't matter.
        return Process.Start(new ProcessStartInfo(program, options) { RedirectStandardOutput = true, Environment = { ["LC_ALL"] = "tr_TR" } })!;
    }

    private static void StandAt(int level, string folder)
    {
        using var store = new Store(folder);
        var place = LevelData.FromAbsolute(level);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_World), place.World);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Sub_World), place.SubWorld);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level), place.Level);
        store.SetText(CPlayerPrefs.GetKZRKey(PrefKeys.PlayerLastDailySignClaimDate), CUtils.DateTimeToString(LongTaken, CUtils.DATETIME_FORMAT));
    }

    private static (int Coins, int Owed, int Level) Possessions(string folder)
    {
        using var store = new Store(folder);
        return (store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY), store.GetInt(PrefKeys.CurrencyOwed),
            store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level)));
    }

    [GeneratedRegex(@"level (?<level>\d+), \w+:( (?<word>[A-Z]+))*")]
    private static partial Regex ToldLevel();
}
