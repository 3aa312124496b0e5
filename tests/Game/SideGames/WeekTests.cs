using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>The games take turns by the week, whenever somebody plays.</summary>
public class WeekTests : SideGameTest
{
    private static readonly DateTimeOffset monday = new(2026, 3, 2, 0, 0, 0, TimeSpan.Zero);

    private DateTimeOffset now = monday.AddMinutes(-10);

    protected override StageOptions Options => base.Options with { Now = now };

    private void StartAt(DateTimeOffset time)
    {
        now = time;
        Restart();
        StartGame();
        PlayUntil(static () => Hub.IsActivityInitialize);
    }

    /// <summary>After hours away the game leads out of a level by itself.</summary>
    [Fact]
    public void ANewWeekHasItsOwnGameForWhoWasLedOutOfALevel()
    {
        EnterPuzzleGame();
        EnterLevel(1);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => PageManager.Instance is null);
        Assert.Equal((4, false), (Hearts.Count, Hearts.IsHeartAtStake));
        AppFacade.Instance.ActivityManager.OpenTestWeek(2);
        Hub.EnterScene(Hub.EnterLevel);
        PlayUntil(static () => PageManager.Instance?.Current is { isOpened: true });
        Assert.Equal(2, CurrentRun.Game!.PlayMode);
    }

    /// <summary>Each game comes every five weeks, with three sets of boards in turn.</summary>
    [Fact]
    public void AGameThatIsNeverClosedHasTheBoardsOfTheWeek()
    {
        StartAt(monday.AddDays(22));
        GoOnline();
        var tables = AppFacade.Instance.ConfigManager;
        var sets = new List<string> { Boards() };
        for (var turn = 1; turn < 3; turn++)
        {
            Stage.Clock.SkipAhead(TimeSpan.FromDays(35));
            PlayUntil(() => !sets.Contains(Boards()));
            sets.Add(Boards());
        }
        Stage.Clock.SkipAhead(TimeSpan.FromDays(35));
        PlayUntil(() => Boards() == sets[0]);

        string Boards() => string.Concat(Enumerable.Range(1, 60).Select(tables.Blocks.LoadBlockLevelById));
    }

    [Fact]
    public void AWeekEndsInTheMiddleOfALevel()
    {
        StartGame();
        PlayUntil(static () => Hub.IsDuringOpenTime);
        var week = Hub.EventId;
        OpenStartPage();
        Hub.JoinActivity();
        (Hub.CurLevel, Hub.MaxReachLevel) = (6, 6);
        EnterLevel(6);
        PlayFrame(900);
        PlayFor(6);
        Assert.Equal((false, week), (Hub.IsDuringOpenTime, Hub.EventId));

        // The hearts of a question don't lead out of the level that is played.
        Hearts.SetCount(3);
        CurrentRun.AskToLeave();
        WaitForPages();
        Tap(Pages.Current!.Node.FindDeep("Hearts")!);
        WaitForPages();
        Assert.Equal("UITileStamina", Pages.GetCurrentUIName());
        Pages.CloseCurrentPage();
        WaitForPages();
        CurrentRun.CancelLeave();
        WaitForPages();
        CurrentRun.Win();
        WaitForPages();
        Assert.Equal(7, Hub.CurLevel);
        Hub.OpenGameStartPage(new(OpenReason.LevelPass));
        PlayFor(6);
        // Nor does a hand point at what can't be played any more.
        Assert.Null(Pages.Guide);
        EnterLevel(7);
        Assert.Equal(UITileGameAllLevelFinishParams.TimeIsUp, Pages.Current!.pageParam);

        // Back on the word map the next game waits.
        Stage.Scenes.Load(SceneNames.Map);
        PlayFor(1);
        Assert.Equal((true, week + 1, 1), (Hub.IsDuringOpenTime, Hub.EventId, Hub.CurLevel));
    }

    /// <summary>A map ends when the player enters another one. What was earned there and not opened is given then.</summary>
    [Fact]
    public void WhatWasLeftOnTheOldIslandsIsGivenOnTheNewOnes()
    {
        StartAt(monday.AddDays(-1));
        OpenStartPage();
        (Hub.CurLevel, Hub.MaxReachLevel, Hub.OpenedGifts) = (12, 12, [5]);
        var left = TileRewardItemData.ParsePrizes(AppFacade.Instance.ConfigManager.GetTileLevelConfigById(10)!.CheckpointReward);
        var coins = left.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        StartAt(monday.AddDays(1));
        var before = Coins;
        Assert.Equal((1, before), (Hub.CurLevel, Coins));
        OpenStartPage();
        Assert.Equal((1, before + coins, "UITileGameReward"), (Hub.CurLevel, Coins, Pages.GetCurrentUIName()));
        Assert.Empty(Hub.OpenedGifts);
        // Back on the old ones, as after a clock that was wrong, the way begins anew and pays no gift a second time.
        StartAt(monday.AddDays(-1));
        OpenStartPage();
        Assert.Equal((1, before + coins), (Hub.CurLevel, Coins));
    }

    /// <summary>In the last minute of a week and in the first one of the next, in all years.</summary>
    [Fact]
    public void AGameIsOpenWheneverSomebodyStarts()
    {
        StartGame();
        var weeks = AppFacade.Instance.ConfigManager.GetTileOpenConfigs().Select(static row => new TimeComponent(row.OpenTime, row.EndTime, 60)).ToArray();
        for (var turn = new DateTime(2025, 1, 6); turn.Year <= 2040; turn = turn.AddDays(7))
            foreach (var seconds in new[] { -61, -60, -30, -1, 0, 30, 3 * 86400 })
                Assert.Equal(1, weeks.Count(time => time.IsInStartupTime(turn.AddSeconds(seconds))));
    }

    [Fact]
    public void TheTurnIsTakenAtTheLastMinute()
    {
        StartAt(monday.AddSeconds(-90));
        var game = Hub.PlayMode;
        StartAt(monday.AddSeconds(-30));
        Assert.Equal((game + 1) % 5, Hub.PlayMode);
        StartAt(monday.AddSeconds(30));
        Assert.Equal((game + 1) % 5, Hub.PlayMode);
    }
}
