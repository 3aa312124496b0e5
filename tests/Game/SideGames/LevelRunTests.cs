/*
 * Checks what the end of a level does to hearts, progress, coins and the ad counter, with a small
 * puzzle game defined here whose page is empty. The constructor registers that game, opens its
 * start page, moves to level 9 and sets 1000 coins, and xUnit runs it before each test case. A
 * test enters a level, takes the LevelRun handed to the game or the current one, and calls Win,
 * Lose, TryPlayOn or Leave on it as a real game would. Pages need WaitForPages before they can be
 * checked, while the values are often read at once, since they must be settled by the call itself.
 */
using Quillet.Game.SideGames;

namespace Quillet.Tests;

/// <summary>Hearts, progress, prices and ads after a level of the puzzle games, however it ends.</summary>
public class LevelRunTests : SideGameTest
{
    /// <summary>
    /// This week's mode is that of the memory game, so the game made here takes its place. The
    /// other number is for the test that adds a game as a further entry.
    /// </summary>
    private const int NewPlayMode = 6, PlayModeOfThisWeek = Memory;

    /// <summary>A new puzzle game. It needs only this class and an entry in the list of games.</summary>
    private sealed class NewGame(int playMode) : SideGame
    {
        public override int PlayMode => playMode;
        public override string Name => "new";
        public override string LevelSheet => "TileLevelConfig_3d";
        public override Picture MapButtonPicture => "ui/icon-dice";
        public override int RulesTextId => 95018;
        public override int StartTextId => 95027;
        /// <summary>
        /// The run of the last level opened. Each new level replaces it, so a test that enters
        /// several levels must read it again.
        /// </summary>
        public LevelRun? EnteredRun { get; private set; }
        public override void OpenLevelPage(LevelRun run)
        {
            EnteredRun = run;
            // The page is opened by its class name, which therefore has to match the key StartWith
            // puts into the page configuration.
            PageManager.Instance!.OpenUI(nameof(NewGamePage), run);
        }
    }

    public sealed class NewGamePage : LevelPage
    {
        protected override Node CreateView() => new Panel { Anchor = Anchor.Fill };
    }

    private readonly NewGame game = new(PlayModeOfThisWeek);

    public LevelRunTests()
    {
        // The order counts: the game must be registered and its week open before the start page
        // can show it, and only then are level and coins set.
        StartWith(game);
        OpenStartPage();
        ReachLevel(9);
        Coins = 1000;
    }

    private static void StartWith(NewGame game)
    {
        // Put in front so that it comes before the shipped game with the same play mode, and
        // before the start, so that the game finds it there.
        SideGame.All.Insert(0, game);
        StartGame();
        // Can be set only once the game has started and its configuration exists. A restart loads
        // a new one, so RestartGame goes through here again.
        AppFacade.Instance.ConfigManager.Pages[nameof(NewGamePage)] =
            new() { Name = nameof(NewGamePage), Path = typeof(NewGamePage).AssemblyQualifiedName!, CloseOtherPage = true, CanBack = true };
        // Returns when the week is open, so that callers can enter a level right away.
        PlayUntil(static () => Hub.IsDuringOpenTime);
    }

    private void RestartGame()
    {
        Restart();
        StartWith(game);
    }

    [Fact]
    public void NewPuzzleGameNeedsOnlyAClassAndAnEntry()
    {
        var newGame = new NewGame(NewPlayMode);
        SideGame.All.Add(newGame);
        AppFacade.Instance.ActivityManager.OpenTestWeek(NewPlayMode);
        OpenStartPage();
        foreach (var level in new[] { 1, 2 })
        {
            EnterLevel(level);
            Assert.Equal(level, newGame.EnteredRun!.Level);
            Assert.Equal(nameof(NewGamePage), CurrentPage);
            newGame.EnteredRun.Lose(SlotFullPageMode.Failed, 3, static () => { });
            Assert.True(newGame.EnteredRun.TryPlayOn(TileGamePropId.Quillet_Coin, 100));
            // The same run is lost, continued for coins and won, so a loss must leave it usable.
            newGame.EnteredRun.Win();
            WaitForPages();
            Assert.Equal("UITileGameSuccess", CurrentPage);
        }

        EnterLevel(3);
        newGame.EnteredRun!.Leave();
        WaitForPages();
        Assert.Equal("UITileGameStart", CurrentPage);
        // The two wins cost nothing, and leaving level 3 takes one of five hearts without moving
        // progress on.
        Assert.Equal(4, Hearts.Count);
        Assert.Equal(3, Hub.CurLevel);
    }

    /// <param name="level">"new" for the next level, "passed" for a replay, "none" for a game without levels.</param>
    /// <param name="end">How the level ends.</param>
    /// <param name="price">Coins for which the next lost level can be continued.</param>
    /// <param name="ended">Levels that count towards the next ad. A win shows one here, and resets the number.</param>
    [Theory]
    [InlineData("new", "won", 5, 10, 100, 0)]
    [InlineData("new", "given up", 4, 9, 100, 1)]
    [InlineData("new", "gone on", 5, 9, 150, 1)]
    [InlineData("new", "gone on and won", 5, 10, 100, 0)]
    [InlineData("new", "left", 4, 9, 100, 0)]
    [InlineData("new", "killed", 4, 9, 100, 0)]
    [InlineData("new", "lost and killed", 4, 9, 100, 1)]
    [InlineData("new", "won and killed", 5, 10, 100, 0)]
    [InlineData("new", "gone on and restarted and killed", 3, 9, 100, 1)]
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
        // Level 9 is the player's current one and puts a heart at stake. Level 3 is already
        // passed, and a run without a level has no progress at all, so neither of these may cost a
        // heart.
        if (level == "none") Hub.Play(game, new(null));
        else Hub.EnterLevel(level == "new" ? 9 : 3, checkHeart: true);
        WaitForPages();
        var run = game.EnteredRun!;
        // A text such as "gone on and restarted and killed" is played step by step. There the
        // restart loses the first heart and stakes a second, which the kill takes, so 5 becomes 3.
        foreach (var step in end.Split(" and "))
        {
            if (step is "given up" or "gone on" or "lost") run.Lose(SlotFullPageMode.Failed, 3, static () => { });
            if (step == "won") run.Win();
            if (step is "given up" or "left") run.Leave();
            // Pays exactly what the run asks for, so the price and the payment are tested
            // together.
            if (step == "gone on") Assert.True(run.TryPlayOn(run.PlayOnPrice.rewardId, run.PlayOnPrice.rewardCount));
            if (step == "restarted") Assert.True(run.TryRestart());
            if (step is "won" or "given up" or "left")
            {
                // The level has ended, so another result changes nothing.
                run.Win();
                run.Lose(SlotFullPageMode.Failed, 3);
            }
            WaitForPages();
            // A kill is a restart without Leave or any other result. It is the last step wherever
            // it occurs, so the old run isn't used afterwards.
            if (step != "killed") continue;
            RestartGame();
        }

        // The price depends on how often the level was continued with coins: 100 at first and 150
        // after one time. It is back at 100 as soon as the level has ended.
        var nextPrice = AppFacade.Instance.ConfigManager.GetLevelReplayCoin(TileGameArchive.GetCoinPlayonTimes());
        Assert.Equal(hearts, Hearts.Count);
        Assert.Equal(next, Hub.CurLevel);
        Assert.Equal(price, nextPrice);
        // The loss is what counts, not the leaving: "lost and killed" gives 1, but "left" and
        // "killed" give 0.
        Assert.Equal(ended, UPlayerPrefs.GetInt(PrefKeys.TileGameInterCount));

        // After "gone on" the level is still being played, so a restart would count as a kill and
        // change the hearts. In the other rows the level is settled.
        if (end == "gone on") return;
        // Another restart changes nothing.
        RestartGame();
        Assert.Equal(hearts, Hearts.Count);
        Assert.Equal(next, Hub.CurLevel);
    }

    /// <summary>Showing an ad resets the number of ended levels.</summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(4, 0)]
    public void FirstAdIsShownAfterTheFourthLevel(int level, int ended)
    {
        ReachLevel(level);
        EnterLevel(level);
        CurrentRun.Win();
        WaitForPages();
        // One win is played in both cases. At level 3 it is counted and stays at 1, and at level 4
        // the ad is shown and the number returns to 0.
        Assert.Equal(ended, UPlayerPrefs.GetInt(PrefKeys.TileGameInterCount));
    }

    /// <summary>Neither the page of the win nor an ad opens over the shop.</summary>
    [Fact]
    public void WinPageWaitsForTheShop()
    {
        EnterLevel(9);
        game.EnteredRun!.Win(Celebrate());
        Dialogs.ShowDialog(DialogType.Shop);
        // Longer than the one second of the animation, so by now only the open shop can be holding
        // back the next page.
        PlayFor(3);
        Assert.Equal(typeof(StoreDialog), CurrentDialog?.GetType());
        Assert.False(TestAdLibrary.IsShowing);
        Assert.Equal(nameof(NewGamePage), CurrentPage);

        // Closing the shop may bring up another dialog, so this goes on until none is left.
        while (CurrentDialog is { } open)
        {
            open.Close();
            PlayFor(1);
        }
        PlayUntil(static () => CurrentPage == "UITileGameSuccess");

        static IEnumerator<Wait> Celebrate() { yield return Wait.Seconds(1); }
    }

    [Fact]
    public void LevelHasOneResultUntilItIsContinued()
    {
        EnterLevel(9);
        var run = game.EnteredRun!;
        var before = Coins;
        run.Lose(SlotFullPageMode.Failed, 3, static () => { });
        // Both this loss and the win after it come too late and must be ignored. Otherwise the
        // level would become 10 or coins would be paid.
        run.Lose(SlotFullPageMode.Tile3DTimeup, 3);
        run.Win();
        Assert.Equal(9, Hub.CurLevel);
        Assert.Equal(before, Coins);

        WaitForPages();
        Assert.Equal("UITileSlotFull", CurrentPage);
        // The back key doesn't give up the level.
        Stage.Input.KeyDown(Key.Escape);
        WaitForPages();
        Assert.Equal("UITileSlotFull", CurrentPage);

        // One coin short: the offer is refused, nothing is taken, and the question stays open.
        Coins = 99;
        Assert.False(run.TryPlayOn(TileGamePropId.Quillet_Coin, 100));
        Assert.Equal(99, Coins);
        Assert.Equal("UITileSlotFull", CurrentPage);

        Coins = 100;
        Assert.True(run.TryPlayOn(TileGamePropId.Quillet_Coin, 100));
        // Fails even for nothing, because the run is already being played again and there is no
        // loss to continue from.
        Assert.False(run.TryPlayOn(TileGamePropId.Quillet_Coin, 0));
        WaitForPages();
        Assert.Equal(0, Coins);
        Assert.Equal(nameof(NewGamePage), CurrentPage);

        run.Win();
        // The second win is ignored: progress is 10 and not 11, and the reward below is paid once.
        run.Win();
        // The reward is credited at once, before the animation.
        Assert.Equal(10, Hub.CurLevel);
        // The balance was 0 after paying to continue, so these 40 coins are the reward alone.
        Assert.Equal(40, Coins);
        Assert.Equal(1, CountProps(TileGamePropId.TILE3D_REVERT));
        WaitForPages();
        Assert.Equal("UITileGameSuccess", CurrentPage);
    }

    [Fact]
    public void LeavingALevelCanBeCancelled()
    {
        EnterLevel(9);
        PlayFor(2);
        Assert.InRange(CurrentRun.PlayTime, 2, 3.5f);
        // Taken before the question opens, to be compared after it closes.
        var playTime = CurrentRun.PlayTime;
        Stage.Input.KeyDown(Key.Escape);
        Stage.Input.KeyUp(Key.Escape);
        WaitForPages();
        Assert.Equal("UITileSlotFull", CurrentPage);

        Stage.Input.KeyDown(Key.Escape);
        Stage.Input.KeyUp(Key.Escape);
        PlayFor(0.1f);
        // The pages took time to open, yet the play time may have grown by 0.2 seconds at most, so
        // it must stand still while the question is shown.
        Assert.InRange(CurrentRun.PlayTime, playTime, playTime + 0.2f);

        WaitForPages();
        Assert.Equal(nameof(NewGamePage), CurrentPage);
        Assert.True(CurrentRun.IsPlaying);
    }

    [Theory]
    [InlineData(9, true)]
    [InlineData(3, false)]
    public void LeavingWarnsIfItCostsAHeart(int level, bool costsHeart)
    {
        EnterLevel(level);
        CurrentRun.AskToLeave();
        WaitForPages();
        var labels = Pages.Current!.Node.FindDeep<Card>()!.Children.OfType<Label>();
        // Only a label that is really visible counts, since the warning may exist in the card but
        // be hidden. Level 9 is new and costs a heart, level 3 is a replay.
        Assert.Equal(costsHeart, labels.Any(static label => label.ActiveInHierarchy && label.Text.Contains("heart")));
    }

    /// <summary>In the memory game the player can continue a lost level with another heart.</summary>
    [Fact]
    public void ContinuingALostLevelPutsAnotherHeartAtStake()
    {
        EnterLevel(9);
        var run = game.EnteredRun!;
        run.Lose(SlotFullPageMode.RepeatPlay, 3, static () => { });
        // With this question the heart is gone at the loss itself, before the player answers, and
        // none is at stake until play goes on.
        Assert.Equal(4, Hearts.Count);
        Assert.False(Hearts.IsHeartAtStake);
        Assert.True(run.TryPlayOn(run.PlayOnPrice.rewardId, run.PlayOnPrice.rewardCount));
        // Going on stakes a second heart but doesn't lower the count yet. The next loss does that,
        // so two losses take 5 down to 3.
        Assert.Equal(4, Hearts.Count);
        Assert.True(Hearts.IsHeartAtStake);
        WaitForPages();
        run.Lose(SlotFullPageMode.RepeatPlay, 3, static () => { });
        run.Leave();
        Assert.Equal(3, Hearts.Count);
    }

    /// <summary>The back key can't answer the questions after a loss, so one of their buttons has to end the level.</summary>
    [Fact]
    public void EachQuestionCanEndTheLevel()
    {
        // Goes through the registered questions themselves, so one that is added later is tested
        // without a change here.
        foreach (var question in UITileSlotFull.Popups.Keys)
        {
            // Each round costs a heart, so the count is filled up again for the next.
            Hearts.SetCount(5);
            EnterLevel(9);
            // The two GoBack questions come up when the player wants to leave, so no loss comes
            // before them. They end on the start page, the others on the page for a failed level.
            var isLost = question is not (SlotFullPageMode.GoBack or SlotFullPageMode.GoBack3D);
            if (isLost) CurrentRun.Lose(question, 3, static () => { });
            else CurrentRun.AskToLeave(question);
            WaitForPages();
            // RepeatPlay has its button for giving up on the right, the other questions have it on
            // the left.
            Tap(Pages.Current!.Node.FindDeep(question == SlotFullPageMode.RepeatPlay ? "RightBtn" : "LeftBtn")!);
            WaitForPages();
            Assert.Equal(isLost ? "UITileGameFail" : "UITileGameStart", CurrentPage);
            Assert.Equal(4, Hearts.Count);
        }
    }

    /// <summary>Some lost levels can be continued with a helper. Players without helpers can watch a video to get one.</summary>
    [Theory]
    [InlineData(SlotFullPageMode.UseMagnet, TileGamePropId.TILE_MAGNETNEW_ID)]
    [InlineData(SlotFullPageMode.BlockFailed, TileGamePropId.BLOCK_BOMB)]
    public void LostLevelCanBeContinuedForAVideo(SlotFullPageMode question, int prop)
    {
        // A video for another helper was already watched today.
        TilePropManager.Instance.TileWatchData.SetNewWatchDateTimeAndGetTime(TileGamePropId.TILE_SHUFFLE_ID);
        EnterLevel(9);
        var continued = 0;
        // The callback tells when play really goes on, which must not happen before the helper is
        // used.
        CurrentRun.Lose(question, 3, () => continued++);
        WaitForPages();
        // The player owns no such helper yet, so the button leads to the pack that sells it
        // instead of continuing.
        TapButton("RightBtn");
        Assert.Equal("UITilePropPack", CurrentPage);
        // The page can also be closed after a cancelled purchase.
        TapButton("Buy");
        ((Button)Stage.Persistent.FindDeep<TestPurchase>()!.Node.FindDeep("Cancel")!).Press();
        TapButton("Close");
        Assert.Equal("UITileWatchAds", CurrentPage);
        TapButton("Watch");
        PlayUntil(static () => CurrentPage == "UITileGameReward");
        WaitForPages();
        Assert.Equal(1, CountProps(prop));

        TapButton("Claim");
        Assert.Equal("UITileSlotFull", CurrentPage);
        // Claiming the helper only leads back to the question. The player has to press the button
        // again, and that press uses it up.
        Assert.Equal(0, continued);
        TapButton("RightBtn");
        Assert.Equal(nameof(NewGamePage), CurrentPage);
        Assert.Equal(1, continued);
        Assert.True(CurrentRun.IsPlaying);
        // The helper is spent, no coins were taken, and the heart at stake isn't lost.
        Assert.Equal((0, 1000, 5), (CountProps(prop), Coins, Hearts.Count));

        // Waits after each tap, so that the next step finds the page that the tap has opened.
        static void TapButton(string name)
        {
            Tap(Pages.Current!.Node.FindDeep(name)!);
            WaitForPages();
        }
    }

    [Fact]
    public void PayingToContinueRestoresTheLostLevel()
    {
        // With this map type a loss sends the player back to the last checkpoint, here from level
        // 9 to 5.
        AppFacade.Instance.ActivityManager.TileGameActivity!.TileOpenConfig.MapType = 1;
        Hub.CurCheckLevel = 5;
        EnterLevel(9);
        CurrentRun.Lose(SlotFullPageMode.Tile3DTimeup, 3, static () => { });
        Assert.Equal(5, Hub.CurLevel);
        Assert.Equal(50, CurrentRun.PlayOnPrice.rewardCount);
        Assert.True(CurrentRun.TryPlayOn(TileGamePropId.Quillet_Coin, 50));
        // Paying undoes the fall, so progress is at 9 again and not at the checkpoint.
        Assert.Equal(9, Hub.CurLevel);

        CurrentRun.Lose(SlotFullPageMode.Tile3DTimeup, 3);
        // This time the loss is accepted, so the player stays at level 5.
        CurrentRun.Leave();
        WaitForPages();
        Coins = 0;
        EnterLevel(5);
        CurrentRun.Win();
        // A replayed level pays no reward.
        Assert.Equal(6, Hub.CurLevel);
        // Winning level 5 moves the current level to 6, but the highest reached is still 9. That
        // is how the level counts as replayed, and why the balance stays at 0.
        Assert.Equal(9, Hub.MaxReachLevel);
        Assert.Equal(0, Coins);
    }

    [Fact]
    public void ErrorInTheWinAnimationDoesNotBlockTheGame()
    {
        EnterLevel(9);
        // The animation throws after one frame. The run must still reach the page of the win, with
        // the error recorded exactly once.
        game.EnteredRun!.Win(FailingAnimation());
        WaitForPages();
        Assert.Equal("UITileGameSuccess", CurrentPage);
        Assert.Contains("as ordered", Assert.Single(Errors));
        Errors.Clear();

        static IEnumerator<Wait> FailingAnimation()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("as ordered");
        }
    }

    [Fact]
    public void LeavingAGameThatCanBeResumedCostsNoHeart()
    {
        // Switches from the game made here to the tile game, whose level can be resumed later.
        AppFacade.Instance.ActivityManager.OpenTestWeek(Tiles);
        EnterLevel(9);
        // Calls the handler of the left button directly on a question built here, without opening
        // its page first.
        new GoBackCanReturnPopup(new(CurrentRun, SlotFullPageMode.GoBack, 0, 0, 0)).OnClickLeftBtn();
        WaitForPages();
        Assert.Equal("UITileGameStart", CurrentPage);
        Assert.Equal(HeartManager.maxCount, Hearts.Count);
    }
}
