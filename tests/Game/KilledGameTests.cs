using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Desktop.Robots;

namespace Quillet.Tests;

/// <summary>
/// The game runs as a process of its own, is played by a robot, and is killed again and again. No progress is lost, and nothing is paid twice:
/// after each kill all words are there that the robot has reported, and at the end the player owns as much as after a run without kills.
/// </summary>
public partial class KilledGameTests : GameTest
{
    /// <summary>Plays from one level to another: past the gift at the end of a sub-world, and past a word that brings coins.</summary>
    [Theory]
    [InlineData(12, 13)]
    [InlineData(18, 19)]
    public void KilledGameLosesNoProgressAndPaysNothingTwice(int firstLevel, int lastLevel) => PlayAndKillRepeatedly(firstLevel, lastLevel);

    /// <summary>
    /// The same for some minutes: ./test -explicit only -class "*KilledGameTests". It ends before bees bring random coins, which would make two runs differ.
    /// </summary>
    [Fact(Explicit = true)]
    public void KilledGameLosesNoProgressAndPaysNothingTwiceInManyLevels() => PlayAndKillRepeatedly(1, 25);

    /// <summary>Whenever the game is killed, a purchase is either delivered or not recorded at all.</summary>
    [Fact(Explicit = true)]
    public void KilledPurchaseIsRecordedAndDeliveredOrNeither()
    {
        Stage.Close();
        var random = new Random(1);
        var lastBought = 0;
        for (var i = 0; i < 100; i++)
        {
            using var game = new GameProcess(DataFolder, "buy", ["--speed", "10.0"]);
            // Waits for one purchase, so that the kill hits a later one at a random moment.
            Assert.Equal("bought", game.Output.ReadLine());
            Thread.Sleep(random.Next(300));
            game.Kill();

            using var store = new Store(DataFolder);
            var record = JObject.Parse(store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.PurchasedItem), "{}"));
            var bought = (int?)record["quillet.coins.1"] ?? 0;
            Assert.Equal(Const.DEFAULT_CURRENCY + 250 * bought, store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY));
            Assert.InRange(bought, lastBought, int.MaxValue);
            lastBought = bought;
        }
        Assert.InRange(lastBought, 100, int.MaxValue);
        OpenStage();
    }

    /// <summary>Opens all gifts of the puzzle games' journey with several quick taps each.</summary>
    [Fact(Explicit = true)]
    public void JourneyGiftsArePaidOnceDespiteKills()
    {
        var content = Stage.Bundles.Root;
        Stage.Close();
        var random = new Random(1);
        var kills = 0;
        var levels = JObject.Parse(File.ReadAllText(Path.Combine(content, "config", "tile", "TileLevelConfig_Normal.json")))["dataList"]!;
        var lastLine = "";
        while (lastLine != "all")
        {
            using var game = new GameProcess(DataFolder, "journey:gifts", ["--speed", "4", "--now", "2026-12-02"]);
            // Kills the game during the first or second gift, however fast the computer is.
            for (var gift = random.Next(2); gift >= 0 && lastLine != "all"; gift--) lastLine = game.Output.ReadLine() ?? "";
            Thread.Sleep(random.Next(500));
            game.Kill();
            using var store = new Store(DataFolder);
            var opened = JsonConvert.DeserializeObject<int[]>(store.GetText(PrefKeys.TileGameOpenedGifts, "[]"))!;
            const string coinPrefix = "10000,";
            var coins = levels.Where(level => opened.Contains((int)level["Id"]!))
                .Select(static level => ((string)level["CheckpointReward"]!).Split(';'))
                .Sum(static rewards => int.Parse(rewards.First(static reward => reward.StartsWith(coinPrefix, StringComparison.Ordinal))[coinPrefix.Length..]));
            Assert.Equal(opened.Distinct().Count(), opened.Length);
            Assert.Equal(Const.DEFAULT_CURRENCY + coins, store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY));
            if (opened.Length == levels.Count(static level => (int?)level["Checkpoint"] == 1)) lastLine = "all";
            kills++;
        }
        Assert.InRange(kills, 5, int.MaxValue);
        TestContext.Current.TestOutputHelper!.WriteLine($"{kills} kills");
        OpenStage();
    }

    /// <summary>
    /// Plays the first thirty levels of the postcards. After each kill the coins match the opened boxes and the full bars, and no caught pig is lost.
    /// </summary>
    [Fact(Explicit = true)]
    public void CoinsAndPigsOfPostcardsAddUpDespiteKills()
    {
        const int levels = 30, startCoins = 200, barCoins = 15, barPigs = 15, firstBarPigs = 10;
        var content = Stage.Bundles.Root;
        Stage.Close();
        var cards = JObject.Parse(File.ReadAllText(Path.Combine(content, "config", "postcardconfig.json")))["PostCards"]!;
        var boxCoins = cards.SelectMany(static card => card["Levels"]!).Select(static level => (int?)level["Gift"]?["coin"] ?? 0).ToArray();
        var random = new Random(1);
        var summary = new StringBuilder();
        // Raised when a busy computer makes no progress in that time.
        var maxMilliseconds = 2500;
        var level = 0;
        var pigs = 0;
        for (var kills = 0; ; kills++)
        {
            using var game = new GameProcess(DataFolder, $"postcards:{levels}", ["--speed", "5", "--now", "2027-01-06"]);
            game.WaitForExit(TimeSpan.FromMilliseconds(random.Next(maxMilliseconds / 2, maxMilliseconds)));
            var hasFinished = !game.Kill();
            using var store = new Store(DataFolder);
            var unlocked = store.GetInt(PrefKeys.GP_unlock_level, 0);
            var openedBoxes = store.GetInt(PrefKeys.GP_map_level, 0);
            var pigsInBar = store.GetInt(PrefKeys.GP_cur_c, 0);
            var coins = store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY);
            var coinsFromBars = coins - startCoins - boxCoins.Take(openedBoxes).Sum();
            var fullBars = coinsFromBars / barCoins;
            var caught = fullBars == 0 ? pigsInBar : firstBarPigs + (fullBars - 1) * barPigs + pigsInBar;
            summary.AppendLine(CultureInfo.InvariantCulture, $"level {unlocked + 1}, boxes up to {openedBoxes}, {fullBars} full bars, {caught} pigs");
            Assert.Equal(0, coinsFromBars % barCoins);
            Assert.InRange(unlocked, level, levels);
            Assert.InRange(caught, Math.Max(pigs, unlocked * 2), unlocked * 8 + 12);
            var hasProgress = unlocked != level || caught != pigs;
            if (!hasProgress) maxMilliseconds += maxMilliseconds / 10;
            level = unlocked;
            pigs = caught;
            if (hasFinished)
            {
                Assert.Equal(levels, unlocked);
                Assert.Equal(levels, openedBoxes);
                TestContext.Current.TestOutputHelper!.WriteLine($"{summary}{kills} kills");
                break;
            }
        }
        OpenStage();
    }

    /// <summary>Plays all features day by day with a hundred kills, and then twenty more days without.</summary>
    [Fact(Explicit = true)]
    public void CoinsOfAllFeaturesAddUpDespiteKills()
    {
        Stage.Close();
        var (days, now) = PlayDaysAndKill("month:9999", 100, new(2026, 10, 5, 10, 0, 0, TimeSpan.Zero), int.MaxValue);
        TestContext.Current.TestOutputHelper!.WriteLine(PlayToEnd($"month:{days[^1].Number + 20}", now));
        OpenStage();
    }

    /// <summary>Plays only one feature each day.</summary>
    /// <param name="feature">Name of the feature for the robot "month".</param>
    /// <param name="source">Source of rewards, see <see cref="PropStatisticsData.RewardLocation"/>, that must have paid in the end.</param>
    /// <param name="level">Level at which the player starts.</param>
    /// <param name="seasonDays">Length of the feature's season. After it, play goes on one year later.</param>
    [Theory(Explicit = true)]
    [InlineData("gardens", "butterfly_box", 60, "2026-05-04", 100)]
    [InlineData("nights", "halloween_reward", 60, "2026-10-22", 9)]
    [InlineData("puzzle", "daily_game_win", 60, "2026-05-04", 100)]
    [InlineData("tournament", "tournament", 70, "2026-05-07", 100)]
    [InlineData("friends", "activity_ranksend", 60, "2026-05-04", 300)]
    public void CoinsOfOneFeatureAddUpDespiteKills(string feature, string source, int level, string firstDay, int seasonDays)
    {
        Stage.Close();
        StandAt(level, DataFolder);
        var begin = DateTimeOffset.Parse($"{firstDay}T10:00Z", CultureInfo.InvariantCulture);
        var (days, _) = PlayDaysAndKill($"month:{feature}", 80, begin, seasonDays, source);
        Assert.Contains(days, day => day.RewardCounts.ContainsKey(source));
        OpenStage();
    }

    private string PlayToEnd(string robot, DateTimeOffset now)
    {
        using var game = new GameProcess(DataFolder, robot, ["--speed", "3", "--now", $"{now:o}"]);
        var output = game.Output.ReadToEnd();
        Assert.True(game.WaitForExit(TimeSpan.FromMinutes(1)));
        game.Kill();
        return output;
    }

    /// <summary>
    /// Plays day after day, and kills the game at random moments. At each start the robot compares the player's coins with its own statistics,
    /// and these with what the features have stored.
    /// </summary>
    /// <param name="minKills">How often to kill the game at least.</param>
    /// <param name="seasonDays">After so many days play goes on one year later.</param>
    /// <param name="awaitedSource">
    /// Source of rewards that must have paid before the end, within four times as many kills. A player who is killed every day seldom wins a tournament.
    /// </param>
    /// <returns>The days that were played, and the time in the game.</returns>
    private (List<DayStatistics> Days, DateTimeOffset Now) PlayDaysAndKill(
        string robot, int minKills, DateTimeOffset begin, int seasonDays, string? awaitedSource = null)
    {
        var random = new Random(1);
        var now = begin;
        var played = new SortedDictionary<int, DayStatistics>();
        // Raised when a busy computer makes no progress in that time.
        var maxMilliseconds = 6000;
        var kills = 0;
        while (kills < minKills || (kills < minKills * 4 && IsRewardMissing()))
        {
            kills++;
            using var game = new GameProcess(DataFolder, robot, ["--speed", "3", "--now", $"{now:o}"]);
            _ = game.Output.ReadToEndAsync();
            game.WaitForExit(TimeSpan.FromMilliseconds(random.Next(maxMilliseconds / 3, maxMilliseconds)));
            Assert.True(game.Kill(), "The robot has finished, although it should play until it is killed.");
            using var store = new Store(DataFolder);
            var lastDay = played.Values.LastOrDefault();
            var day = StoredJson.Deserialize<DayStatistics>(store.GetText(DayStatistics.StoreKey));
            if (day is null || lastDay is not null && day.SaveTime == lastDay.SaveTime)
            {
                maxMilliseconds += maxMilliseconds / 10;
                continue;
            }
            Assert.InRange(day.Number, lastDay?.Number ?? 1, int.MaxValue);
            played[day.Number] = day;
            now = day.IsOver ? new(day.SaveTime.UtcDateTime.Date.AddDays(1).AddHours(begin.Hour), TimeSpan.Zero) : day.SaveTime;
            if (day.IsOver && (now - begin).TotalDays > seasonDays) now = begin = begin.AddYears(1);
        }
        var paid = played.Values.SelectMany(static day => day.RewardCounts)
            .GroupBy(static payment => payment.Key, static payment => payment.Value).Select(static source => $"{source.Key} {source.Sum()}");
        var features = played.Values.Select(static day => day.OtherGame).Where(static feature => feature != "").Distinct();
        TestContext.Current.TestOutputHelper!.WriteLine(
            $"{kills} kills in {played.Count} days with {string.Join(", ", features)}; paid: {string.Join(", ", paid)}");
        return ([.. played.Values], now);

        bool IsRewardMissing() => awaitedSource is not null && !played.Values.Any(day => day.RewardCounts.ContainsKey(awaitedSource));
    }

    /// <summary>Plays the same levels with and without kills, and compares what the player owns at the end.</summary>
    private void PlayAndKillRepeatedly(int firstLevel, int lastLevel)
    {
        Stage.Close();
        StandAt(firstLevel, DataFolder);
        var undisturbedFolder = Directory.CreateTempSubdirectory("quillet-unkilled-").FullName;
        StandAt(firstLevel, undisturbedFolder);
        using var undisturbedGame = StartSolving(undisturbedFolder, lastLevel - firstLevel);

        var random = new Random(firstLevel);
        var kills = 0;
        var level = firstLevel;
        var coins = 0;
        while (level < lastLevel)
        {
            var output = PlayAndKill(lastLevel - level, random);
            var lastGift = ReadLastGiftDate();
            OpenStage();
            StartGame();
            // StartGame has changed the date, so that no gift opens. The robot goes on with the real one.
            Player.PlayerData.LastDailySignClaimDate = lastGift;
            Assert.InRange(Player.LevelData.CurrentAbsUnlockLevel, level, lastLevel);
            Assert.InRange(Player.CurrencyData.CurrentBalance, coins, int.MaxValue);
            level = Player.LevelData.CurrentAbsUnlockLevel;
            coins = Player.CurrencyData.CurrentBalance;
            AssertWordsAreFound(output, level);
            Stage.Close();
            kills++;
        }

        Assert.True(undisturbedGame.WaitForExit(TimeSpan.FromMinutes(10)));
        undisturbedGame.Kill();
        Assert.Equal(ReadPossessions(undisturbedFolder), ReadPossessions(DataFolder));
        Directory.Delete(undisturbedFolder, recursive: true);
        TestContext.Current.TestOutputHelper!.WriteLine($"{kills} kills");
        OpenStage();
    }

    private DateTime ReadLastGiftDate()
    {
        using var store = new Store(DataFolder);
        var text = store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.PlayerLastDailySignClaimDate));
        return DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date) ? date : default;
    }

    /// <summary>All words that the robot has reported in the newest level must be on the board.</summary>
    private static void AssertWordsAreFound(string output, int newestLevel)
    {
        var levels = ReportedLevel().Matches(output);
        if (levels.Count == 0) return;
        var lastReported = int.Parse(levels[^1].Groups["level"].Value);
        if (lastReported < newestLevel) return;
        Assert.Equal(newestLevel, lastReported);
        var board = LevelMaster.Instance.gamePtr;
        Assert.All(levels[^1].Groups["word"].Captures, word => Assert.True(board.wordList.Find(other => other.Answer == word.Value)!.hasFind, word.Value));
    }

    /// <summary>
    /// Waits for some output of the robot, and kills the game up to half a second later: between two words, during a win, or between two levels.
    /// </summary>
    /// <returns>The output of the robot.</returns>
    private string PlayAndKill(int levels, Random random)
    {
        using var game = StartSolving(DataFolder, levels);
        var output = new char[random.Next(40)];
        var length = game.Output.ReadBlock(output);
        if (length == output.Length) Thread.Sleep(random.Next(500));
        else Assert.True(game.WaitForExit(TimeSpan.FromMinutes(1)));
        game.Kill();
        return new string(output, 0, length) + game.Output.ReadToEnd();
    }

    private static GameProcess StartSolving(string folder, int levels) => new(folder, $"solve:{levels}", ["--speed", "10.0"]);

    private static void StandAt(int level, string folder)
    {
        using var store = new Store(folder);
        StandAt(level, store);
    }

    /// <summary>Stores that level as the newest one, and a date that keeps daily gifts from opening.</summary>
    internal static void StandAt(int level, Store store)
    {
        var place = LevelPositions.FromNumber(level);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_World), place.World);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Sub_World), place.SubWorld);
        store.SetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level), place.Level);
        store.SetText(CPlayerPrefs.GetKZRKey(PrefKeys.PlayerLastDailySignClaimDate), CUtils.DateTimeToString(FarFuture, CUtils.DATETIME_FORMAT));
    }

    private static (int Coins, int Owed, int Level) ReadPossessions(string folder)
    {
        using var store = new Store(folder);
        return (store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Currency), Const.DEFAULT_CURRENCY), store.GetInt(PrefKeys.PendingBalance),
            store.GetInt(CPlayerPrefs.GetKZRKey(PrefKeys.Unlocked_Level)));
    }

    [GeneratedRegex(@"level (?<level>\d+), \w+:( (?<word>[A-Z]+))*")]
    private static partial Regex ReportedLevel();
}
