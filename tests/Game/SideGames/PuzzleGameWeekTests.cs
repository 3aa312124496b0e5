using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>The weekly change of the puzzle games.</summary>
public class PuzzleGameWeekTests : SideGameTest
{
    private static readonly DateTimeOffset monday = new(2026, 3, 2, 0, 0, 0, TimeSpan.Zero);

    private DateTimeOffset now = monday.AddMinutes(-10);

    protected override StageOptions Options => base.Options with { Now = now };

    private void StartAt(DateTimeOffset time)
    {
        now = time;
        Restart();
        StartGame();
        PlayUntil(static () => Hub.HasActivity);
    }

    /// <summary>After hours of absence the game leaves a level by itself. The week can have changed by then.</summary>
    [Fact]
    public void NewWeekStartsItsGameAfterALevelWasLeft()
    {
        EnterPuzzleGame();
        EnterLevel(1);
        LoadScene(SceneNames.Map);
        PlayUntil(static () => PageManager.Instance is null);
        Assert.Equal(4, Hearts.Count);
        Assert.False(Hearts.IsHeartAtStake);
        AppFacade.Instance.ActivityManager.OpenTestWeek(Pairs);
        Hub.EnterScene(Hub.EnterLevel);
        PlayUntil(static () => PageManager.Instance?.Current is { isOpened: true });
        Assert.Equal(Pairs, CurrentRun.Game!.PlayMode);
    }

    /// <summary>Each game returns every five weeks, with one of three sets of boards.</summary>
    [Fact]
    public void GameThatStaysOpenLoadsTheBoardsOfTheWeek()
    {
        StartAt(monday.AddDays(22));
        GoOnline();
        var tables = AppFacade.Instance.ConfigManager;
        var boardSets = new List<string> { GetBoards() };
        for (var turn = 1; turn < 3; turn++)
        {
            Stage.Clock.SkipAhead(TimeSpan.FromDays(35));
            PlayUntil(() => !boardSets.Contains(GetBoards()));
            boardSets.Add(GetBoards());
        }
        Stage.Clock.SkipAhead(TimeSpan.FromDays(35));
        PlayUntil(() => GetBoards() == boardSets[0]);

        string GetBoards() => string.Concat(Enumerable.Range(1, 60).Select(tables.Blocks.LoadBoard));
    }

    [Fact]
    public void WeekCanEndDuringALevel()
    {
        StartGame();
        PlayUntil(static () => Hub.IsDuringOpenTime);
        var week = Hub.EventId;
        OpenStartPage();
        Hub.JoinActivity();
        ReachLevel(6);
        EnterLevel(6);
        PlayFrame(900);
        PlayFor(6);
        Assert.False(Hub.IsDuringOpenTime);
        Assert.Equal(week, Hub.EventId);

        // Tapping the hearts in a dialog must not leave the level.
        Hearts.SetCount(3);
        CurrentRun.AskToLeave();
        WaitForPages();
        Tap(Pages.Current!.Node.FindDeep("Hearts")!);
        WaitForPages();
        Assert.Equal("UITileStamina", CurrentPage);

        Pages.CloseCurrentPage();
        WaitForPages();
        CurrentRun.CancelLeave();
        WaitForPages();
        CurrentRun.Win();
        WaitForPages();
        Assert.Equal(7, Hub.CurLevel);

        Hub.OpenGameStartPage(new(OpenReason.LevelPass));
        PlayFor(6);
        // No tutorial points to a level that can't be played any more.
        Assert.Null(Pages.Guide);

        EnterLevel(7);
        Assert.Equal(UITileGameAllLevelFinishParams.TimeIsUp, Pages.Current!.pageParam);

        // The game of the next week is available on the main map.
        Stage.Scenes.Load(SceneNames.Map);
        PlayFor(1);
        Assert.True(Hub.IsDuringOpenTime);
        Assert.Equal(week + 1, Hub.EventId);
        Assert.Equal(1, Hub.CurLevel);
    }

    /// <summary>Unopened gifts of the last week's map are given when the player opens the map of the new week.</summary>
    [Fact]
    public void UnopenedGiftsAreGivenInTheNextWeek()
    {
        StartAt(monday.AddDays(-1));
        OpenStartPage();
        ReachLevel(12);
        Hub.OpenedGifts = [5];
        var unopenedGift = TileRewardItemData.ParsePrizes(AppFacade.Instance.ConfigManager.GetTileLevelConfigById(10)!.CheckpointReward);
        var coins = unopenedGift.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        StartAt(monday.AddDays(1));
        var before = Coins;
        Assert.Equal(1, Hub.CurLevel);
        Assert.Equal(before, Coins);

        OpenStartPage();
        Assert.Equal(1, Hub.CurLevel);
        Assert.Equal(before + coins, Coins);
        Assert.Equal("UITileGameReward", CurrentPage);
        Assert.Empty(Hub.OpenedGifts);

        // If a wrong clock leads back to the old map, it starts again, and pays no gift a second time.
        StartAt(monday.AddDays(-1));
        OpenStartPage();
        Assert.Equal(1, Hub.CurLevel);
        Assert.Equal(before + coins, Coins);
    }

    /// <summary>The first visit of a week refills the hearts and starts a new map. Helpers stay, and the next visits change nothing.</summary>
    [Fact]
    public void NewWeekRefillsTheHeartsOnce()
    {
        StartAt(monday.AddMinutes(-10));
        OpenStartPage();
        ReachLevel(4);
        Hub.CurCheckLevel = 3;
        Hub.RewardsAlreadyGet = new() { [1] = 3 };
        Hearts.SetCount(1);
        TilePropManager.Instance.AddProp(TileGamePropId.TILE_SHUFFLE_ID, 3);
        var pack = AppFacade.Instance.ConfigManager.GetTileShopConfig()[0];
        UPlayerPrefs.SetInt(pack.ProductID, 0);

        StartAt(monday.AddMinutes(1));
        Assert.Equal(1, Hearts.Count);
        OpenStartPage();
        Assert.Equal((5, 1, 1, 1), (Hearts.Count, Hub.CurLevel, Hub.MaxReachLevel, Hub.CurCheckLevel));
        Assert.Empty(Hub.RewardsAlreadyGet);
        Assert.Equal(3, CountProps(TileGamePropId.TILE_SHUFFLE_ID));
        Assert.True(TileStore.IsForSale(pack));

        EnterLevel(1);
        CurrentRun.Win();
        Hub.RewardsAlreadyGet = new() { [1] = 2 };
        Hearts.SetCount(2);
        StartAt(monday.AddMinutes(5));
        OpenStartPage();
        Assert.Equal((2, 2, 2), (Hearts.Count, Hub.CurLevel, Hub.RewardsAlreadyGet[1]));
    }

    /// <summary>Exactly one game is open at any time until 2040, also around the change between two weeks.</summary>
    [Fact]
    public void ExactlyOneGameIsOpenAtAnyTime()
    {
        StartGame();
        var weeks = AppFacade.Instance.ConfigManager.GetTileOpenConfigs().Select(static row => new TimeComponent(row.OpenTime, row.EndTime, 60)).ToArray();
        for (var change = new DateTime(2025, 1, 6); change.Year <= 2040; change = change.AddDays(7))
            foreach (var seconds in new[] { -61, -60, -30, -1, 0, 30, 3 * 86400 })
                Assert.Equal(1, weeks.Count(time => time.IsInStartupTime(change.AddSeconds(seconds))));
    }

    [Fact]
    public void NextGameOpensOneMinuteBeforeMonday()
    {
        StartAt(monday.AddSeconds(-90));
        var game = Hub.PlayMode;
        StartAt(monday.AddSeconds(-30));
        Assert.Equal((game + 1) % 5, Hub.PlayMode);
        StartAt(monday.AddSeconds(30));
        Assert.Equal((game + 1) % 5, Hub.PlayMode);
    }
}
