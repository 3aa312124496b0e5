/*
 * Runs the testers' tools against a started game and reads the result from the player's data. Text
 * commands go through ConsoleCommands.Run, which gives null when nothing was run; the dialog test
 * sends one through the text field instead. Options are found by the name of their SROptions
 * member and set through Option or directly.
 */
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Tools for testers: console commands, and options that are created from attributes.</summary>
public class ConsoleTests : GameTest
{
    public ConsoleTests() => StartGame();

    /// <summary>
    /// The player starts with 200 coins. Surplus arguments are ignored, and a balance beyond a
    /// limit ends at 0 or UPlayerPrefs.MaxInt instead of overflowing. Names are case-sensitive, and
    /// an inherited method such as ToString is no command. "add,4;25" does run, as its false shows,
    /// but changes no coins.
    /// </summary>
    [Theory]
    [InlineData("Addcoin,500", 700, true)]
    [InlineData("Addcoin,500,7", 700, true)]
    [InlineData("add,0;25", 225, false)]
    [InlineData("Addcoin,-1000", 0, true)]
    [InlineData("Addcoin,2147483647", UPlayerPrefs.MaxInt, true)]
    // Unknown commands and invalid arguments.
    [InlineData("add,4;25", 200, false)]
    [InlineData("addcoin,500", 200, null)]
    [InlineData("Addcoin", 200, null)]
    [InlineData("Addcoin,many", 200, null)]
    [InlineData("ToString", 200, null)]
    public void CommandsAreExecutedWithTheirArguments(string line, int coins, bool? closesConsole)
    {
        Assert.Equal(closesConsole, ConsoleCommands.Run(line, out _)?.ClosesConsole);
        Assert.Equal(coins, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void UnlockedLevelsStayWithinTheMap()
    {
        foreach (var line in new[] { "Unlockworld,9999", "Unlocksubworld,-3", "Unlocklevel,77" }) Assert.NotNull(ConsoleCommands.Run(line, out _));
        var level = Player.LevelData;
        var before = level.CurrentAbsUnlockLevel;
        // The repair must find nothing to change: the commands themselves have to keep the level
        // within the map.
        level.RepairUnlockedLevel();
        Assert.Equal(before, level.CurrentAbsUnlockLevel);
    }

    [Fact]
    public void PriceOfTheMultiHintCanBeSet()
    {
        ConsoleCommands.Run("SetMultiHintCost,7", out _);
        Assert.Equal(7, Player.SkillData.MultiHintCost);
    }

    [Fact]
    public void RangeOfDailyPuzzlesIsWonWithoutItsLastDay()
    {
        ConsoleCommands.Run("DailyPlay,3.1-3.3", out _);
        // The argument gives month and day, and the year is 2018. The end day itself keeps 0
        // stars.
        Assert.Equal([2, 2, 0], new[] { 1, 2, 3 }.Select(static day => CUtils.GetDailyStars(2018, 3, day)));
        // If the range is reversed, only the first day is won.
        ConsoleCommands.Run("DailyPlay,5.2-4.1", out _);
        Assert.Equal(2, CUtils.GetDailyStars(2018, 5, 2));
    }

    [Fact]
    public void SegmentCanBeChosenOnlyInTestBuilds()
    {
        ConsoleCommands.Run("Tag,7", out _);
        Assert.Equal("campaign", Player.BusinessData.PlayerTag);
        ConsoleManager.Instance!.UseTestURL = true;
        ConsoleCommands.Run("Tag,12", out _);
        Assert.Equal("pay_mid", Player.BusinessData.PlayerTag);
    }

    [Fact]
    public void ConsoleShowsFactsAndRunsCommands()
    {
        var console = Dialogs.Open(new ConsoleDialog());
        PlayUntil(() => !console.isAnimPlaying);
        Assert.Equal(40, CountFacts(console.Node));
        Assert.True(console.ShowTable("""{"one": 1, "more": {"two": 2, "at": "12:30"}}"""));
        // The table adds three facts, "one", "two" and "at"; the group "more" is not counted
        // itself.
        Assert.Equal(43, CountFacts(console.Node));

        console.Node.FindDeep<TextField>()!.Text = "Addcoin,5";
        console.RunCommand();
        PlayUntil(static () => Dialogs.Current is null);
        Assert.Equal(205, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void OptionsAreLimitedToTheirRange()
    {
        FindOption(nameof(SROptions.Coin)).SetNumber(5_000_000);
        Assert.Equal(999_999, Player.CurrencyData.CurrentBalance);
        // A speed of 0 ends as 1, so the clock can't be stopped this way.
        FindOption(nameof(SROptions.GameSpeed)).SetNumber(0);
        Assert.Equal(1, Stage.Clock.Scale);

        var puzzleGames = AppFacade.Instance.AdditionalGameManager;
        FindOption(nameof(SROptions.TileLevelNum)).SetNumber(100_000);
        Assert.Equal(puzzleGames.EndLevelId, puzzleGames.CurLevel);
        Assert.Equal(puzzleGames.EndLevelId, puzzleGames.MaxReachLevel);

        // An unknown tag is read as campaign, and choosing campaign stores the default tag.
        Player.BusinessData.PlayerTag = "nobody";
        Assert.Equal(UserLayer.campaign, SROptions.Current.UserTag);
        SROptions.Current.UserTag = UserLayer.pay_high;
        Assert.Equal("pay_high", Player.BusinessData.PlayerTag);
        SROptions.Current.UserTag = UserLayer.campaign;
        Assert.Equal(Segments.DefaultTag, Player.BusinessData.PlayerTag);
    }

    [Fact]
    public void EveryOptionHasAReadableTitleAndAValue()
    {
        var options = Option.All.SelectMany(static category => category).ToList();
        Assert.All(options, static option => Assert.DoesNotContain(option.Title, static letter => letter > 0x2000));
        Assert.All(options.Where(static option => !option.IsAction), static option => Assert.NotNull(option.Value));
    }

    [Fact]
    public void ClearingTheCacheDeletesAllStoredValues()
    {
        SROptions.Current.ClearCache();
        PlayUntil(static () => Stage.IsQuitting);
        // The store is checked after a restart, so that something written back while quitting
        // would be noticed.
        Restart();
        Assert.Empty(Stage.Store.Keys);
    }

    /// <summary>
    /// Counts recursively. The search stops at a fact, so facts nested in another one would not be
    /// counted.
    /// </summary>
    private static int CountFacts(Node node) => node is ToolFact ? 1 : node.Children.Sum(CountFacts);

    private static Option FindOption(string name) => Option.All.SelectMany(static category => category).First(option => option.Name == name);
}
