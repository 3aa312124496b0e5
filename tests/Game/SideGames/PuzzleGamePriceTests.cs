/*
 * Buys packs, hearts and continued levels through the same pages and calls as the game, then
 * checks coins, hearts, props and the lines of the report file. Most tests begin with
 * OpenStartPageOf, which gives them a known state: level 4, no tutorials and 1000 coins. The tests
 * of reports go online first and play until the expected lines have arrived, since CountReports
 * only reads what is in the file at that moment.
 */
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>Prices of the puzzle games are only paid for what the player really gets, and are reported correctly.</summary>
public class PuzzleGamePriceTests : SideGameTest
{
    /// <summary>
    /// Searches only the current page, so call WaitForPages first whenever a tap has changed the
    /// page.
    /// </summary>
    private static Button FindButton(string name) => (Button)Pages.Current!.Node.FindDeep(name)!;

    private static void OpenStartPageOf(int playMode)
    {
        EnterPuzzleGame(playMode);
        SkipMapTutorials();
        SkipLevelTutorials();
        ReachLevel(4);
        // A fixed amount, so an unchanged 1000 at the end proves that nothing was paid.
        Coins = 1000;
    }

    /// <summary>Buys each pack of all puzzle games, and counts what the player owns after a restart.</summary>
    [Fact]
    public void PacksContainWhatTheyPromise()
    {
        StartGame();
        PlayUntil(static () => Hub.IsDuringOpenTime);
        // Starts without coins, so that coins counted at the end can only come from the packs.
        Coins = 0;
        var packs = AppFacade.Instance.ConfigManager.GetTileShopConfig();
        foreach (var pack in packs)
        {
            Hub.Get<TileStore>()!.Buy(pack, "");
            ((Button)Stage.Persistent.FindDeep<TestPurchase>()!.Node.FindDeep("Buy")!).Press();
            Assert.Equal(TilePropManager.MaxPackNum - 1, TileStore.GetRemainingCount(pack));
        }

        // The counts below must come from stored values, not from what was still in memory after
        // buying.
        Restart();
        StartGame();
        // Each pack lists entries of id and count. Packs with "19002,1" and "19002,3;19004,2"
        // would give the expected sums 4 for 19002 and 2 for 19004.
        var contents = packs.SelectMany(static pack => pack.PropString.Split(';', StringSplitOptions.RemoveEmptyEntries))
            .Select(static item => item.Split(',')).ToLookup(static item => int.Parse(item[0]), static item => int.Parse(item[1]));
        Assert.All(contents, static item => Assert.Equal(item.Sum(), CountProps(item.Key)));
    }

    [Theory]
    [InlineData("UITileMapReplayPopup", "Confirm")]
    [InlineData("UITileStamina", "Buy")]
    public void NothingIsSoldAfterTheWeekHasEnded(string page, string button)
    {
        OpenStartPageOf(Memory);
        Pages.OpenUI(page, new UIMapReplayPopupParam(2, 50));
        WaitForPages();
        // The page was opened in time, and the week ends while it is shown. The button must check
        // the time again when it is tapped.
        AppFacade.Instance.ActivityManager.ServerTime = Hub.EndDateTime().AddSeconds(1);
        // Without hearts there is a reason to buy one, and a sale would show in the count.
        Hearts.SetCount(0);
        Tap(FindButton(button));
        WaitForPages();
        Assert.Equal(1000, Coins);
        Assert.Equal(0, Hearts.Count);
        Assert.Equal("UITileGameAllLevelFinish", CurrentPage);
    }

    /// <summary>The service can configure a board that doesn't exist.</summary>
    [Theory]
    [InlineData(Tiles)]
    [InlineData(Memory)]
    [InlineData(Pairs)]
    [InlineData(Bowl)]
    [InlineData(Blocks)]
    public void LevelWithoutABoardCostsNothing(int playMode)
    {
        OpenStartPageOf(playMode);
        // Changes all rows, so it doesn't matter which one the game and level use.
        foreach (var row in AppFacade.Instance.ConfigManager.TileLevelConfigs) row.Chessboard = "987654";
        var startPage = CurrentPage;
        Hub.EnterLevel();
        // Checked before waiting, while the message is still on the screen.
        Assert.Contains("can't be opened", Toast.Instance!.currentAToast?.Text);
        WaitForPages();
        WaitForPages();
        Assert.Equal(startPage, CurrentPage);
        Assert.Equal(5, Hearts.Count);
        Assert.False(Hearts.IsHeartAtStake);
    }

    /// <summary>
    /// The table name is matched with both quotes, so a longer name that begins alike isn't
    /// counted. An empty content matches each line of the table.
    /// </summary>
    private static int CountReports(string table, string content) =>
        ReportFile.ReadLines().Count(line => line.Contains($"\"{table}\"") && line.Contains(content));

    /// <summary>A level of the memory game is lost, a heart is bought for it, and it is started again.</summary>
    [Fact]
    public void RestartedLevelIsReportedAsSuch()
    {
        OpenStartPageOf(Memory);
        GoOnline();
        // The last heart. Losing it forces the purchase before the level can start again.
        Hearts.SetCount(1);
        EnterLevel(4);
        PlayFor(6);
        CurrentRun.Lose(SlotFullPageMode.RepeatPlay, 4, static () => ((Quillet.Game.Tiles.UITileGameMain2)Pages.GetCurrentFullPage()!).Restart());
        WaitForPages();
        // With no heart left, this button leads to the page that sells hearts. After the purchase,
        // the same button restarts the level.
        Tap(FindButton("LeftBtn"));
        WaitForPages();
        Assert.Equal("UITileStamina", CurrentPage);

        Tap(FindButton("Buy"));
        WaitForPages();
        Tap(FindButton("LeftBtn"));
        WaitForPages();
        Assert.True(CurrentRun.IsPlaying);

        // Without its closing quote the text matches "Tile_LevelMap" too, so the wait ends with
        // either source, and the checks below tell which one was reported.
        PlayUntil(static () => CountReports("Tile_LevelEntry", "") > 1 && CountReports("Tile_GetReward", "\"Tile_Level") > 0);
        Assert.Equal(2, CountReports("Tile_LevelEntry", ""));
        Assert.Equal(1, CountReports("Tile_GetReward", "\"Tile_Level\""));
        Assert.Equal(0, CountReports("Tile_GetReward", "\"Tile_LevelMap\""));
    }

    /// <summary>Continuing in the game of pairs deals new tiles, but doesn't count as a replay.</summary>
    [Fact]
    public void ContinuingInPairsIsNotReportedAsAReplay()
    {
        OpenStartPageOf(Pairs);
        GoOnline();
        EnterLevel(4);
        CurrentRun.Lose(SlotFullPageMode.Failed, 4, static () => { });
        // Pays exactly the price the run asks for. The report must name it as playing on, not as a
        // replay.
        Assert.True(CurrentRun.TryPlayOn(CurrentRun.PlayOnPrice.rewardId, CurrentRun.PlayOnPrice.rewardCount));
        PlayUntil(static () => CountReports("CoinConsumeNew", "") > 0);
        Assert.Equal(1, CountReports("CoinConsumeNew", "\"Tile_PlayOn\""));
        Assert.Equal(0, CountReports("CoinConsumeNew", "\"Tile_Replay\""));
    }

    /// <summary>A won level of the blocks is played again, in a week that sends players back after a loss.</summary>
    [Fact]
    public void ContinuedBlocksAreReportedWithTheirNumberOfLosses()
    {
        OpenStartPageOf(Blocks);
        GoOnline();
        AppFacade.Instance.ActivityManager.TileGameActivity!.TileOpenConfig.MapType = 1;
        // Level 2 lies below the reached level 4, so it counts as won before, and no heart is
        // asked for.
        Hub.EnterLevel(2, checkHeart: false);
        CurrentRun.Lose(SlotFullPageMode.BlockFailed, 4, static () => { });
        Assert.True(CurrentRun.TryPlayOn(TileGamePropId.Quillet_Coin, 50));
        CurrentRun.Win();
        PlayUntil(static () => CountReports("Tile_LevelEntry", "") > 0 && CountReports("Tile_LevelPass", "") > 0);
        Assert.Equal(1, CountReports("Tile_LevelEntry", "\"isReplay\":0"));
        // One loss was continued for 50 coins before the win, hence the 1.
        Assert.Equal(1, CountReports("Tile_LevelPass", "\"playOnTimes\":1"));
    }
}
