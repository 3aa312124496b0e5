/*
 * Checks that coins and hearts are taken only when the player gets something for them, and that
 * reports name the right reason. Open enters a game with 1000 coins at level 4 and with the map
 * tutorials off. The first two tests compare the balance after an attempt that leads nowhere. The
 * last two go online, lose a level, pay to go on or begin anew, and count lines in the report
 * file, which they have to wait for.
 */
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>A price is only taken for what the player gets by it.</summary>
public class PriceTests : SideGameTest
{
    private const int Memory = 1, Pairs = 2;

    /// <summary>
    /// Searches the current page alone, so a button has to be looked up again after the page
    /// changes.
    /// </summary>
    private static Button Find(string name) => (Button)Pages.Current!.Node.FindDeep(name)!;

    private static void Open(int playMode)
    {
        EnterPuzzleGame(playMode);
        // With these tutorials on, a guide could lie over the page and catch the taps.
        Hub.CanGuideActivityOpen = Hub.CanGuideQuickEnterLevel = Hub.CanGuideRepeatPlay = false;
        Hub.CurLevel = Hub.MaxReachLevel = 4;
        Coins = 1000;
    }

    [Theory]
    [InlineData("UITileMapReplayPopup", "Confirm")]
    [InlineData("UITileStamina", "Buy")]
    public void AfterTheWeekNothingIsSoldThatItWouldNeed(string page, string button)
    {
        Open(Memory);
        // The parameter asks for level 2 at a price of 50.
        Pages.OpenUI(page, new UIMapReplayPopupParam(2, 50));
        WaitForPages();
        // The week ends after the page has opened, so the button is still there to be tapped. With
        // no hearts left, playing would also need one.
        AppFacade.Instance.ActivityManager.ServerTime = Hub.EndDateTime().AddSeconds(1);
        Hearts.SetCount(0);
        Tap(Find(button));
        WaitForPages();
        Assert.Equal((1000, 0, "UITileGameAllLevelFinish"), (Coins, Hearts.Count, Pages.GetCurrentUIName()));
    }

    /// <summary>The service may name a board that can't be had.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void ALevelWithoutABoardCostsNothing(int playMode)
    {
        Open(playMode);
        // No board has this number, so whichever level is entered, its board can't be found.
        foreach (var row in AppFacade.Instance.ConfigManager.TileLevelConfigs) row.Chessboard = "987654";
        var islands = Pages.GetCurrentUIName();
        Hub.EnterLevel();
        WaitForPages();
        WaitForPages();
        // The player is back on the same page with all five hearts, and none is held for a level
        // that didn't start.
        Assert.Equal((islands, 5, false), (Pages.GetCurrentUIName(), Hearts.Count, Hearts.IsHeartAtStake));
    }

    /// <summary>
    /// The quotes around the name keep "Tile_Level" apart from "Tile_LevelMap". An empty second
    /// text matches any line of the table.
    /// </summary>
    private static int Reports(string table, string with) => ReportFile.Read().Count(line => line.Contains($"\"{table}\"") && line.Contains(with));

    /// <summary>What a studio hears of a memory level that is lost, for which a heart is bought, and that begins anew.</summary>
    [Fact]
    public void ALevelThatBeginsAnewIsToldAsSuch()
    {
        Open(Memory);
        Hub.CanGuideFlipRules = Hub.CanGuideFlipProps = false;
        GoOnline();
        // The level takes the last heart, so beginning anew has to lead to the page that sells
        // one.
        Hearts.SetCount(1);
        EnterLevel(4);
        PlayFor(6);
        CurrentRun.Lose(SlotFullPageMode.RepeatPlay, 4, static () => ((Quillet.Game.Tiles.UITileGameMain2)Pages.GetCurrentFullPage()!).Restart());
        WaitForPages();
        Tap(Find("LeftBtn"));
        WaitForPages();
        Assert.Equal("UITileStamina", Pages.GetCurrentUIName());
        Tap(Find("Buy"));
        WaitForPages();
        // Buying returns to the page of the loss. The same button, which led to the shop for
        // hearts before, now starts the level.
        Tap(Find("LeftBtn"));
        WaitForPages();
        Assert.True(CurrentRun.IsPlaying);
        // The closing quote is left out here, so a report with either source ends the wait. The
        // check below then tells which one it was.
        PlayUntil(static () => Reports("Tile_LevelEntry", "") > 1 && Reports("Tile_GetReward", "\"Tile_Level") > 0);
        Assert.Equal((2, 1, 0), (Reports("Tile_LevelEntry", ""), Reports("Tile_GetReward", "\"Tile_Level\""), Reports("Tile_GetReward", "\"Tile_LevelMap\"")));
    }

    /// <summary>Pairs are dealt anew for it, but play goes on.</summary>
    [Fact]
    public void CoinsForGoingOnInPairsAreNoReplay()
    {
        Open(Pairs);
        Hub.CanGuideMajiangRules = Hub.CanGuideMajiangProps = Hub.CanGuideMajiangFlashlightProp = false;
        GoOnline();
        EnterLevel(4);
        CurrentRun.Lose(SlotFullPageMode.Failed, 4, static () => { });
        // The price is asked from the run itself, so the test doesn't depend on the amount in the
        // table.
        Assert.True(CurrentRun.TryPlayOn(CurrentRun.PlayOnPrice.rewardId, CurrentRun.PlayOnPrice.rewardCount));
        PlayUntil(static () => Reports("CoinConsumeNew", "") > 0);
        Assert.Equal((1, 0), (Reports("CoinConsumeNew", "\"Tile_PlayOn\""), Reports("CoinConsumeNew", "\"Tile_Replay\"")));
    }
}
