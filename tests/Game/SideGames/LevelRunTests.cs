using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>What becomes of hearts, progress, prices and the pace of ads, however a level ends.</summary>
public class LevelRunTests : SideGameTest
{
    private const int Sixth = 6, OfThisWeek = 1;

    /// <summary>A game as its own lane would write it: one file, and an entry in the list.</summary>
    private sealed class SixthGame(int playMode) : SideGame
    {
        public override int PlayMode => playMode;
        public override string Name => "sixth";
        public override string LevelSheet => "TileLevelConfig_3d";
        public override Picture MapButtonPicture => "ui/icon-dice";
        public override int RulesTextId => 95018;
        public override int StartTextId => 95027;
        public LevelRun? Entered { get; private set; }
        public override void OpenLevelPage(LevelRun run)
        {
            Entered = run;
            PageManager.Instance!.OpenUI("SixthPage", run);
        }
    }

    public sealed class SixthPage : LevelPage
    {
        protected override Node CreateView() => new Panel { Anchor = Anchor.Fill };
    }

    private readonly SixthGame game = new(OfThisWeek);

    public LevelRunTests()
    {
        Begin(game);
        OpenStartPage();
        (Hub.CurLevel, Hub.MaxReachLevel, Coins) = (9, 9, 1000);
    }

    private static void Begin(SixthGame game)
    {
        SideGame.All.Insert(0, game);
        StartGame();
        AppFacade.Instance.ConfigManager.Pages["SixthPage"] =
            new() { Name = "SixthPage", Path = typeof(SixthPage).AssemblyQualifiedName!, CloseOtherPage = true, CanBack = true };
        PlayUntil(static () => Hub.IsDuringOpenTime);
    }

    private void ComeBack()
    {
        Restart();
        Begin(game);
    }

    private static string Shown => Pages.GetCurrentUIName();

    [Fact]
    public void NewPuzzleGameNeedsOnlyAClassAndAnEntry()
    {
        var sixth = new SixthGame(Sixth);
        SideGame.All.Add(sixth);
        AppFacade.Instance.ActivityManager.OpenTestWeek(Sixth);
        OpenStartPage();
        foreach (var level in new[] { 1, 2 })
        {
            EnterLevel(level);
            Assert.Equal((level, "SixthPage"), (sixth.Entered!.Level, Shown));
            sixth.Entered.Lose(SlotFullPageMode.Failed, 3, static () => { });
            Assert.True(sixth.Entered.TryPlayOn(TileGamePropId.Quillet_Coin, 100));
            sixth.Entered.Win();
            WaitForPages();
            Assert.Equal("UITileGameSuccess", Shown);
        }
        EnterLevel(3);
        sixth.Entered!.Leave();
        WaitForPages();
        Assert.Equal(("UITileGameStart", 4, 3), (Shown, Hearts.Count, Hub.CurLevel));
    }

    /// <summary>Hearts, the next level, what going on costs in it, and how many ended levels the next ad counts: a win shows one here.</summary>
    [Theory]
    [InlineData("new", "won", 5, 10, 100, 0)]
    [InlineData("new", "given up", 4, 9, 100, 1)]
    [InlineData("new", "gone on", 5, 9, 150, 1)]
    [InlineData("new", "gone on and won", 5, 10, 100, 0)]
    [InlineData("new", "left", 4, 9, 100, 0)]
    [InlineData("new", "killed", 4, 9, 100, 0)]
    [InlineData("new", "lost and killed", 4, 9, 100, 1)]
    [InlineData("new", "won and killed", 5, 10, 100, 0)]
    [InlineData("passed", "won", 5, 9, 100, 0)]
    [InlineData("passed", "given up", 5, 9, 100, 1)]
    [InlineData("passed", "gone on", 5, 9, 150, 1)]
    [InlineData("passed", "left", 5, 9, 100, 0)]
    [InlineData("passed", "killed", 5, 9, 100, 0)]
    [InlineData("none", "won", 5, 9, 100, 0)]
    [InlineData("none", "given up", 5, 9, 100, 1)]
    [InlineData("none", "gone on", 5, 9, 150, 1)]
    [InlineData("none", "left", 5, 9, 100, 0)]
    [InlineData("none", "killed", 5, 9, 100, 0)]
    public void LevelEndSettlesHeartsAndProgress(string level, string end, int hearts, int next, int price, int ended)
    {
        if (level == "none") Hub.Play(game, new(null));
        else Hub.EnterLevel(level == "new" ? 9 : 3, checkHeart: true);
        WaitForPages();
        var run = game.Entered!;
        foreach (var step in end.Split(" and "))
        {
            if (step is "given up" or "gone on" or "lost") run.Lose(SlotFullPageMode.Failed, 3, static () => { });
            if (step == "won") run.Win();
            if (step is "given up" or "left") run.Leave();
            if (step == "gone on") Assert.True(run.TryPlayOn(run.PlayOnPrice.rewardId, run.PlayOnPrice.rewardCount));
            WaitForPages();
            if (step != "killed") continue;
            ComeBack();
        }
        var asked = AppFacade.Instance.ConfigManager.GetLevelReplayCoin(TileGameArchive.GetCoinPlayonTimes());
        Assert.Equal((hearts, next, price, ended), (Hearts.Count, Hub.CurLevel, asked, UPlayerPrefs.GetInt(PrefKeys.TileGameInterCount)));
        if (end == "gone on") return;
        // Nothing is settled a second time.
        ComeBack();
        Assert.Equal((hearts, next), (Hearts.Count, Hub.CurLevel));
    }

    /// <summary>An ad that comes counts anew.</summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(4, 0)]
    public void TheFirstAdFollowsTheFourthLevel(int level, int ended)
    {
        (Hub.CurLevel, Hub.MaxReachLevel) = (level, level);
        EnterLevel(level);
        CurrentRun.Win();
        WaitForPages();
        Assert.Equal(ended, UPlayerPrefs.GetInt(PrefKeys.TileGameInterCount));
    }

    /// <summary>As in the word game. An ad would come over it, too.</summary>
    [Fact]
    public void WhatFollowsAWinWaitsForTheShop()
    {
        EnterLevel(9);
        game.Entered!.Win(Celebrate());
        DialogController.instance!.ShowDialog(DialogType.Shop);
        PlayFor(3);
        Assert.Equal((typeof(StoreDialog), false, "SixthPage"), (DialogController.instance.current?.GetType(), TestAdLibrary.IsShowing, Shown));
        while (DialogController.instance.current is { } open)
        {
            open.Close();
            PlayFor(1);
        }
        PlayUntil(static () => Shown == "UITileGameSuccess");

        static IEnumerator<Wait> Celebrate() { yield return Wait.Seconds(1); }
    }

    [Fact]
    public void ALevelHasOneResultUntilPlayGoesOn()
    {
        EnterLevel(9);
        var run = game.Entered!;
        var before = Coins;
        run.Lose(SlotFullPageMode.Failed, 3, static () => { });
        run.Lose(SlotFullPageMode.Tile3DTimeup, 3);
        run.Win();
        Assert.Equal((9, before), (Hub.CurLevel, Coins));
        WaitForPages();
        Assert.Equal("UITileSlotFull", Shown);
        // The back key never gives a level up.
        Stage.Input.KeyDown(Key.Escape);
        WaitForPages();
        Assert.Equal("UITileSlotFull", Shown);

        Coins = 99;
        Assert.False(run.TryPlayOn(TileGamePropId.Quillet_Coin, 100));
        Assert.Equal((99, "UITileSlotFull"), (Coins, Shown));
        Coins = 100;
        Assert.True(run.TryPlayOn(TileGamePropId.Quillet_Coin, 100));
        Assert.False(run.TryPlayOn(TileGamePropId.Quillet_Coin, 0));
        WaitForPages();
        Assert.Equal((0, "SixthPage"), (Coins, Shown));
        run.Win();
        run.Win();
        // What it brings is there at once, whatever is still to be seen.
        Assert.Equal((10, 40, 1), (Hub.CurLevel, Coins, TilePropManager.Instance.GetPropCount(TileGamePropId.TILE3D_REVERT)));
        WaitForPages();
        Assert.Equal("UITileGameSuccess", Shown);
    }

    [Fact]
    public void TheQuestionAboutLeavingCanBeTakenBack()
    {
        EnterLevel(9);
        PlayFor(2);
        Assert.InRange(CurrentRun.PlayTime, 2, 3.5f);
        var played = CurrentRun.PlayTime;
        Stage.Input.KeyDown(Key.Escape);
        Stage.Input.KeyUp(Key.Escape);
        WaitForPages();
        Assert.Equal("UITileSlotFull", Shown);
        Stage.Input.KeyDown(Key.Escape);
        Stage.Input.KeyUp(Key.Escape);
        PlayFor(0.1f);
        Assert.InRange(CurrentRun.PlayTime, played, played + 0.2f);
        WaitForPages();
        Assert.Equal("SixthPage", Shown);
        Assert.True(CurrentRun.IsPlaying);
    }

    [Theory]
    [InlineData(9, true)]
    [InlineData(3, false)]
    public void WhoWantsToLeaveHearsOfTheHeartThatGoes(int level, bool costs)
    {
        EnterLevel(level);
        CurrentRun.AskToLeave();
        WaitForPages();
        Assert.Equal(costs, Pages.Current!.Node.FindDeep<Card>()!.Children.OfType<Label>().Any(static label => label.ActiveInHierarchy && label.Text.Contains("heart")));
    }

    /// <summary>Only the memory game asks for a heart.</summary>
    [Fact]
    public void TheNextHeartIsAtStakeOnceTheLastOneIsLost()
    {
        EnterLevel(9);
        var run = game.Entered!;
        run.Lose(SlotFullPageMode.RepeatPlay, 3, static () => { });
        Assert.Equal((4, false), (Hearts.Count, Hearts.IsHeartAtStake));
        Assert.True(run.TryPlayOn(run.PlayOnPrice.rewardId, run.PlayOnPrice.rewardCount));
        Assert.Equal((4, true), (Hearts.Count, Hearts.IsHeartAtStake));
        WaitForPages();
        run.Lose(SlotFullPageMode.RepeatPlay, 3, static () => { });
        run.Leave();
        Assert.Equal(3, Hearts.Count);
    }

    [Fact]
    public void WhoPaysToGoOnStandsAtTheLostLevelAgain()
    {
        AppFacade.Instance.ActivityManager.TileGameActivity!.TileOpenConfig.MapType = 1;
        Hub.CurCheckLevel = 5;
        EnterLevel(9);
        CurrentRun.Lose(SlotFullPageMode.Tile3DTimeup, 3, static () => { });
        Assert.Equal((5, 50), (Hub.CurLevel, CurrentRun.PlayOnPrice.rewardCount));
        Assert.True(CurrentRun.TryPlayOn(TileGamePropId.Quillet_Coin, 50));
        Assert.Equal(9, Hub.CurLevel);
        CurrentRun.Lose(SlotFullPageMode.Tile3DTimeup, 3);
        CurrentRun.Leave();
        WaitForPages();
        Coins = 0;
        EnterLevel(5);
        CurrentRun.Win();
        // It has paid before.
        Assert.Equal((6, 9, 0), (Hub.CurLevel, Hub.MaxReachLevel, Coins));
    }

    [Fact]
    public void AFaultInTheLastAnimationKeepsNobody()
    {
        EnterLevel(9);
        game.Entered!.Win(Broken());
        WaitForPages();
        Assert.Equal("UITileGameSuccess", Shown);
        Assert.Contains("as ordered", Assert.Single(Errors));
        Errors.Clear();

        static IEnumerator<Wait> Broken()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("as ordered");
        }
    }

    [Fact]
    public void WhereTheBoardWaitsNoHeartIsLost()
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(0);
        EnterLevel(9);
        new GoBackCanReturnPopup(new(CurrentRun, SlotFullPageMode.GoBack, 0, 0, 0)).OnClickLeftBtn();
        WaitForPages();
        Assert.Equal(("UITileGameStart", HeartManager.maxCount), (Shown, Hearts.Count));
    }
}
