/*
 * Checks the hints, the reward video and the bees that open letters in a level, together with what
 * they cost and what they store. The constructor starts the game, makes the hints usable and opens
 * three words that don't cross, so that an opened letter shows up in one word alone. A test then
 * sets the stock and the coins, presses a button and compares ShownWords, where a dot is a hidden
 * letter, with the player's counters. Offers of bees and the request for a rating depend on the
 * level number, so those tests open further levels through OpenLevel.
 */
namespace Quillet.Tests;

/// <summary>Hints and bees in a level: which letters they reveal, what they cost, and what is saved.</summary>
public class HintTests : GameTest
{
    private const float EntranceDuration = 3;

    private static BaseGame Board => LevelMaster.Instance.gamePtr;
    private static SkillManager Hints => Board._skillManager;

    /// <summary>A level with three words that don't cross.</summary>
    private static readonly LevelLayout separateWords = new()
    {
        Letters = "PINET", RowCount = 5, ColumnCount = 4, Answers = ["0|0|H|PINE", "2|0|H|TINE", "4|0|H|NITE"],
    };

    public HintTests()
    {
        // Must come first, as the player data and the board used below belong to the running game.
        StartGame();
        Player.SkillData.UnlockMultiHint();
        // The first level has hidden the buttons of the hints.
        EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, true);
        OpenLevel(separateWords);
    }

    /// <summary>
    /// Opens the layout under the number current for a player who has reached newest. Equal numbers
    /// make it a new level, a smaller current one a repeated level, which matters for the offers.
    /// </summary>
    private static void OpenLevel(LevelLayout layout, int newest = 7, int current = 7)
    {
        var level = Player.LevelData;
        SetNewestLevel(newest);
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = LevelPositions.FromNumber(current);
        // Emptied so that letters from the previous level aren't restored onto this one.
        level.LevelProgress = [];
        level.gameLevelData.LoadData(new GameLevel(layout));
        Board.Restart();
        // Also gives offers and requests that come with a new level the time to open their dialog.
        PlayFor(EntranceDuration);
    }

    private static HintBase GetHint(PropType kind) => kind switch
    {
        PropType.normalHint => Hints.normalHint,
        PropType.specificHint => Hints.specificHint,
        _ => Hints.multiHint,
    };

    /// <summary>
    /// Uses a hint up to its effect. The specific hint takes a second step: once active, it waits
    /// for a cell, here the N of TINE. If it couldn't be started, for lack of coins for example, no
    /// cell is clicked.
    /// </summary>
    private static void UseHint(PropType kind)
    {
        GetHint(kind).hintButton.Press();
        if (Hints.specificHint.isActive) Board.wordList[1].cellList[2].OnClick();
    }

    [Theory]
    // Free hints are used first.
    [InlineData(PropType.normalHint, 2, 500, false, "P... .... ....", 1, 500)]
    [InlineData(PropType.specificHint, 1, 0, false, ".... ..N. ....", 0, 0)]
    [InlineData(PropType.multiHint, 3, 500, false, "PINE T... N...", 2, 500)]
    // Without free hints the player pays the price, or half of it during a sale.
    [InlineData(PropType.normalHint, 0, 50, false, "P... .... ....", 0, 0)]
    [InlineData(PropType.specificHint, 0, 120, false, ".... ..N. ....", 0, 20)]
    [InlineData(PropType.multiHint, 0, 280, false, "PINE T... N...", 0, 0)]
    [InlineData(PropType.normalHint, 0, 50, true, "P... .... ....", 0, 25)]
    [InlineData(PropType.specificHint, 0, 50, true, ".... ..N. ....", 0, 0)]
    [InlineData(PropType.multiHint, 0, 141, true, "PINE T... N...", 0, 1)]
    // Without enough coins no letter is revealed, and the shop or the offer of a video opens.
    [InlineData(PropType.normalHint, 0, 49, false, ".... .... ....", 0, 49)]
    [InlineData(PropType.specificHint, 0, 49, true, ".... .... ....", 0, 49)]
    [InlineData(PropType.multiHint, 0, 279, false, ".... .... ....", 0, 279)]
    public void HintsRevealLettersForFreeHintsOrCoins(
        PropType kind, int freeHints, int coins, bool isOnSale, string shownWords, int freeHintsAfter, int coinsAfter)
    {
        Player.SkillData[kind].Count = freeHints;
        Player.CurrencyData.SetBalance(coins);
        // Indexed by the number of the PropType below, so the order must match that enum.
        PrizeKind[] halfPrices = [PrizeKind.NormalHalfPrice, PrizeKind.SpecificHalfPrice, PrizeKind.MultiHalfPrice];
        if (isOnSale) halfPrices[(int)kind].Give(60);

        UseHint(kind);

        // The cases show full prices of 50, 100 and 280 coins. In a sale the multi hint costs 140,
        // so 141 coins leave 1. In this layout it opens six letters: the first of each word, then
        // the rest of PINE.
        Assert.Equal(shownWords, ShownWords);
        Assert.Equal(freeHintsAfter, Player.SkillData[kind].Count);
        Assert.Equal(coinsAfter, Player.CurrencyData.CurrentBalance);
        // Derived from the expected letters: a case without an opened letter is one in which the
        // hint was refused.
        var isUsed = shownWords.Any(char.IsLetter);
        var isVideoOffered = LevelMaster.Instance.gameTV!.Tip.ActiveInHierarchy;
        // A refused hint has to lead to the shop or the video, and a used one to neither.
        Assert.Equal(!isUsed, Dialogs.IsDialogShowing(DialogType.Shop) || isVideoOffered);

        var consumed = Player.PropStatisticsData.Consume;
        Assert.Equal(isUsed ? 1 : 0, consumed.NormalHints + consumed.SpecificHints + consumed.MultiHints);
        // The letters are saved at once, while their animation still runs.
        Assert.Equal(shownWords.Count(char.IsLetter), Player.LevelData.LevelProgress.Sum(static word => word.Count(static letter => letter == '1')));
    }

    /// <summary>The player has one hint left. The second click must not open the shop.</summary>
    [Theory]
    [InlineData(PropType.normalHint)]
    [InlineData(PropType.specificHint)]
    [InlineData(PropType.multiHint)]
    public void DoubleClickUsesOneHint(PropType kind)
    {
        Player.SkillData[kind].Count = 1;
        // Taken once, so that the second tap hits the same point of the screen whatever the first
        // one has changed there.
        var button = GetScreenPosition(GetHint(kind).hintButton);
        Tap(button);
        PlayFor(0.2f);
        Tap(button);
        Assert.Equal(kind == PropType.specificHint, Hints.specificHint.isActive);
        // The specific hint is charged when a cell is picked, so its stock is still 1 while it
        // waits. The other two have spent theirs, and the second tap neither takes coins nor opens
        // the shop.
        Assert.Equal(kind == PropType.specificHint ? 1 : 0, Player.SkillData[kind].Count);
        Assert.False(Dialogs.IsDialogShowing());
    }

    [Theory]
    [InlineData(PropType.normalHint)]
    [InlineData(PropType.specificHint)]
    [InlineData(PropType.multiHint)]
    public void HintsCostNothingWhenAllLettersAreShown(PropType kind)
    {
        // The word is the fourth field of an answer such as 0|0|H|PINE.
        foreach (var word in separateWords.Answers) Board.AnswerCheckQueue(word.Split('|')[3]);
        Assert.True(Board.IsGameFinish());
        // Both a free hint and enough coins are at hand, so a charge of either kind would be
        // noticed.
        Player.SkillData[kind].Count = 1;
        Player.CurrencyData.SetBalance(500);

        UseHint(kind);

        Assert.Equal(1, Player.SkillData[kind].Count);
        Assert.Equal(500, Player.CurrencyData.CurrentBalance);
        Assert.Equal(0, Player.PropStatisticsData.Consume.FullPriceOfHints);
        Assert.False(Hints.specificHint.isActive);
    }

    [Theory]
    [InlineData(PropType.normalHint, 1)]
    [InlineData(PropType.specificHint, 1)]
    [InlineData(PropType.multiHint, 0)]
    public void OnlyHintsForASingleLetterCollectItsCoin(PropType kind, int coins)
    {
        // With a coin on every letter, the balance tells how many were collected, whichever
        // letters a hint opens.
        foreach (var cell in Board.allCells) cell.isCoin = true;
        Player.SkillData[kind].Count = 1;
        var before = Player.CurrencyData.CurrentBalance;
        UseHint(kind);
        // Coins reach the balance after their flight, not at the click.
        PlayFor(2);
        Assert.Equal(before + coins, Player.CurrencyData.CurrentBalance);
        // A shown letter has no coin any more. Otherwise it would be saved as hidden.
        Assert.DoesNotContain(Board.allCells, static cell => cell is { isShown: true, isCoin: true });
    }

    [Fact]
    public void MultiHintRevealsOneLetterInEachOfManyWords()
    {
        OpenLevel(new()
        {
            Letters = "PINETS", RowCount = 8, ColumnCount = 3,
            Answers = ["0|0|H|PIN", "1|0|H|TIN", "2|0|H|NET", "3|0|H|PET", "4|0|H|TEN", "5|0|H|SIT", "6|0|H|SET", "7|0|H|PEN"],
        });
        Player.SkillData.MultiHintRemainCount = 1;
        UseHint(PropType.multiHint);
        // Eight words get one letter each, so the number of letters grows with the number of
        // words, beyond the six opened in the three words of the usual layout.
        Assert.Equal("P.. T.. N.. P.. T.. S.. S.. P..", ShownWords);
    }

    [Fact]
    public void MultiHintRevealsALetterWithAButterfly()
    {
        Player.LevelData.gameMode = LevelData.GameMode.ButterFly;
        Player.SkillData.MultiHintRemainCount = 2;
        // Without a butterfly on the board the hint isn't used.
        UseHint(PropType.multiHint);
        Assert.Equal(".... .... ....", ShownWords);
        Assert.Equal(2, Player.SkillData.MultiHintRemainCount);

        // The N of TINE. The hint must go to this letter alone instead of the usual six.
        var cell = Board.wordList[1].cellList[2];
        cell.butterFly = cell.Node.Add<ButterFly>();
        UseHint(PropType.multiHint);
        Assert.Equal(".... ..N. ....", ShownWords);
        Assert.Equal(1, Player.SkillData.MultiHintRemainCount);
        // An opened cell with a butterfly is moved out of the board into another group.
        Assert.Same(Board.cellShowTrans, cell.Node.Parent);
    }

    [Fact]
    public void RevealingTheLastLetterEndsTheLevel()
    {
        // Leaves the four letters of NITE, fewer than the multi hint can open, so a single use
        // finishes the level.
        Board.AnswerCheckQueue("PINE");
        Board.AnswerCheckQueue("TINE");
        Player.SkillData.MultiHintRemainCount = 1;
        UseHint(PropType.multiHint);
        Assert.True(Board.IsGameFinish());
        // No word can be swiped after the last letter was revealed.
        Assert.False(Board.Wheel.lineDrawer.canControl);
    }

    /// <summary>Ways to leave the mode in which the player chooses a letter to reveal.</summary>
    public enum Exit { BackKey, CloseButton, HintButton, Cell, CellWithoutCoins, NextLevel, Tutorial }

    [Theory]
    [InlineData(Exit.BackKey)]
    [InlineData(Exit.CloseButton)]
    [InlineData(Exit.HintButton)]
    [InlineData(Exit.Cell)]
    [InlineData(Exit.CellWithoutCoins)]
    [InlineData(Exit.NextLevel)]
    [InlineData(Exit.Tutorial)]
    public void BoardIsRestoredHoweverChoosingALetterEnds(Exit exit)
    {
        var node = Board.Node;
        var hint = Hints.specificHint;
        // Parent, index and position together describe where the board belongs. Choosing a letter
        // moves it elsewhere, and each way out must bring back all three.
        var originalPlace = (node.Parent, node.Index, node.WorldPosition);
        // Exactly the price of this hint. One coin less, as set further down, makes the click on a
        // cell fail.
        Player.CurrencyData.SetBalance(100);
        hint.SpecificHintClick();
        Assert.True(hint.isActive && !Board.Wheel.lineDrawer.canControl && node.Parent != originalPlace.Parent);
        // Three words of four letters, none shared and none shown yet.
        Assert.Equal(12, Board.allCells.Count(static cell => cell.CanBePicked));

        PlayFor(0.5f);

        var cell = Board.allCells[5];
        if (exit == Exit.BackKey) Assert.True(hint.OnBackPressed());
        else if (exit == Exit.CloseButton) Tap(hint.SpecialHintCloseButton);
        else if (exit == Exit.HintButton) hint.SpecificHintClick();
        else if (exit == Exit.NextLevel) OpenLevel(separateWords);
        else if (exit == Exit.Tutorial) EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, false);
        else
        {
            if (exit == Exit.CellWithoutCoins) Player.CurrencyData.SetBalance(99);
            cell.OnClick();
            // Without the coins the letter stays hidden, but the mode ends all the same.
            Assert.Equal(exit == Exit.Cell, cell.isShown);
        }

        Assert.Equal(originalPlace, (node.Parent, node.Index, node.WorldPosition));
        Assert.True(Board.Wheel.lineDrawer.canControl && hint.hintButton.Active);
        Assert.False(hint.isActive || StaticUI.Instance.isSpecialHintShowing || Board.allCells.Exists(static other => other.CanBePicked));
        // Other parts of the game receive the back key again.
        Assert.False(hint.OnBackPressed());
        // The cover and the close button may need a moment to fade, whereas the board and the
        // flags had to be right at once.
        PlayFor(1);
        Assert.False(hint._rawImage.Active || hint.SpecialHintCloseButton.Active);
    }

    [Fact]
    public void HintOfATutorialIsFreeOnce()
    {
        // With no coins, the hint can open a letter here just because it is free.
        Player.CurrencyData.SetBalance(0);
        var hint = Hints.specificHint;
        hint.freeTime = true;
        hint.SpecificHintClick();
        // During the free trial the close button has no effect; the player has to pick a letter.
        hint.SpecialHintCloseButton.Press();
        Assert.True(hint.isActive);
        Board.allCells[0].OnClick();
        Assert.True(Board.allCells[0].isShown);
        Assert.Equal(0, Player.CurrencyData.CurrentBalance);
        Assert.False(hint.freeTime);
    }

    [Fact]
    public void LeavingTheSceneWhileChoosingALetterBlocksNothing()
    {
        Hints.specificHint.freeTime = true;
        Hints.specificHint.SpecificHintClick();
        // StaticUI outlives the scene, so unloading it has to clear the flag, even for a free hint
        // that can't be closed by its button.
        Stage.Scenes.Unload(SceneNames.Play);
        Assert.False(StaticUI.Instance.isSpecialHintShowing);
    }

    [Fact]
    public void HintButtonShowsTheNumberOrThePrice()
    {
        var hint = Hints.normalHint;
        // Joins the number of free hints, the normal price and the sale with its remaining time by
        // bars. A part that is hidden is left empty.
        string Describe() => $"{hint.CountBadge.Text}|{(hint.PricePlate.Active ? hint.PriceLabel.Text : "")}|" +
            (hint.SaleDisplay.hintHalfObject.Active ? $"{hint.SaleDisplay.PriceLabel.Text} {hint.SaleDisplay.TimeLabel.Text}" : "");
        Assert.Equal("|50|", Describe());

        Player.SkillData.AddHintHalfTime(1, 0);
        Assert.Equal("||25 1:00:00", Describe());
        Player.SkillData.AddHintHalfTime(24, 0);
        // The sale now lasts 25 hours. Once a second has passed, less than that remains, so the
        // label shows one day and 0 hours.
        PlayFor(1.5f);
        Assert.Equal("||25 1d:0h", Describe());

        // Free hints hide the price and the sale, which goes on running and shows again when both
        // are used.
        Player.SkillData.AddNormalHintCount(2);
        Assert.Equal("2||", Describe());
        hint.HintClick();
        hint.HintClick();
        Assert.StartsWith("||25 1d:0h", Describe());

        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(2));
        PlayFor(0.1f);
        Assert.Equal("|50|", Describe());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void VideoPaysOnlyIfWatchedToTheEnd(bool watchesToTheEnd)
    {
        var ads = AppFacade.Instance.GetAdManager;
        Assert.True(ads.GameVideoIsAvailable());
        Assert.True(ads.ShowGameRewardVideo());
        // A second request is refused while the first video is showing.
        Assert.False(ads.ShowGameRewardVideo());

        // Stops in the middle of the video, so that the back key breaks it off; four more seconds
        // bring it to its end.
        PlayFor(2);
        if (watchesToTheEnd) PlayFor(4);
        else AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
        PlayFor(0.2f);

        Assert.Equal(watchesToTheEnd, Dialogs.IsDialogShowing(DialogType.HintRewardDialog));
        Assert.Equal(watchesToTheEnd ? 1 : 0, Player.PlayerData.VideoShowTimes);
        Assert.True(ads.NormalVideoIsAvailable());
        // The wait before the next video applies to a broken-off one too. It concerns the videos
        // offered in a level, while the normal ones stay available.
        Assert.False(ads.GameVideoIsAvailable());
        PlayFor(120);
        Assert.True(ads.GameVideoIsAvailable());
    }

    /// <param name="newest">The player's newest level; 0 if each started level is the newest.</param>
    /// <param name="rate">Probability of an offer in percent.</param>
    /// <param name="levels">Levels that are started one after the other.</param>
    /// <param name="offers">Levels that begin with an offer.</param>
    [Theory]
    // Only new levels from 30 on have an offer, each of them once. After two declined offers there are no more.
    [InlineData(30, 100, "29 30 29 30", "30")]
    [InlineData(0, 100, "24 30 31 32", "30 31")]
    [InlineData(30, 0, "30 30", "")]
    public void BeesAreOfferedOnlyInNewLevels(int newest, int rate, string levels, string offers)
    {
        Player.BeeData.Config!.BeforeGame_RV_Rate = rate;
        Player.BeeData.Config.BeforeGame_RV_Limit = 2;
        var levelsWithOffer = new List<string>();
        foreach (var level in levels.Split(' '))
        {
            // With 0 each level becomes the newest as it starts. In 24 30 31 32 the first is too
            // early, 30 and 31 are offered and declined, and the limit of 2 keeps 32 quiet.
            OpenLevel(separateWords, newest == 0 ? int.Parse(level) : newest, int.Parse(level));
            if (CurrentDialog is not BeeRewardVideoDialog offer) continue;
            levelsWithOffer.Add(level);
            offer.CloseButton();
            PlayFor(1);
        }
        Assert.Equal(offers, string.Join(' ', levelsWithOffer));
    }

    [Fact]
    public void RatingIsRequestedOncePerLevel()
    {
        // Read from the configuration, so that the test follows the level set there.
        var level = Player.BusinessData.ConfigData.ConfigRateDialog!.FirstBeginLevel;
        foreach (var isRequested in new[] { true, false })
        {
            OpenLevel(separateWords, newest: level, current: level);
            Assert.Equal(isRequested, CurrentDialog is RateDialog);
            Dialogs.CloseCurrentDialog();
            PlayFor(1);
        }
    }

    [Fact]
    public void BeesAreNotOfferedIfTheLevelHasTooFewWords()
    {
        Player.BeeData.Config!.BeforeGame_RV_Rate = 100;
        // One bee more than there are words, here 4 for 3, is enough to suppress the offer at a
        // rate of 100 percent.
        Player.BeeData.Config.BeforeGame_RV_BeeCount = separateWords.Answers.Length + 1;
        OpenLevel(separateWords, newest: 30, current: 30);
        Assert.Null(Dialogs.Current);
    }

    [Fact]
    public void BeesAreNotOfferedAfterAnotherDialog()
    {
        Player.BeeData.Config!.BeforeGame_RV_Rate = 100;
        // Opened before the level, so that the screen is taken when the offer would come.
        Dialogs.ShowDialog(DialogType.RateDialog);
        OpenLevel(separateWords, newest: 30, current: 30);
        Dialogs.CloseCurrentDialog();
        PlayFor(2);
        // The missed offer isn't made up for once the dialog has closed, but the next new level
        // has one again.
        Assert.Null(Dialogs.Current);
        OpenLevel(separateWords, newest: 31, current: 31);
        Assert.IsType<BeeRewardVideoDialog>(CurrentDialog);
    }

    [Fact]
    public void BeesComeAfterTheirVideo()
    {
        Player.BeeData.Config!.BeforeGame_RV_Rate = 100;
        OpenLevel(separateWords, newest: 30, current: 30);
        Tap(CurrentDialog!.Node.FindDeep("Button")!);
        // Waits for the beginning first: before it the second condition is already true and would
        // end the wait too early.
        PlayUntil(static () => TestAdLibrary.IsShowing);
        PlayUntil(static () => !TestAdLibrary.IsShowing);
        Assert.Null(CurrentDialog);
        PlayFor(1);
        // One letter per bee, as the words don't cross and so no letter counts twice.
        Assert.Equal(Player.BeeData.Config.BeforeGame_RV_BeeCount, ShownWords.Count(char.IsLetter));
    }

    [Fact]
    public void BeesRevealLettersAndLeaveCoins()
    {
        Board.AnswerCheckQueue("PINE");
        PlayFor(1);
        Board.ShowBee();
        // Letters and coins are saved before the bees have arrived.
        Assert.Equal("PINE T... N...", ShownWords);
        // PINE was found before. In the other two words a bee opens the first letter and leaves
        // coins on the remaining three, hence 1222.
        Assert.Equal(["1111", "1222", "1222"], Player.LevelData.LevelProgress);
        Assert.True(Board.forbidenCtrlCover.Active);

        PlayFor(6);
        Assert.False(Board.forbidenCtrlCover.Active);
        // The label is filled when the bee arrives, unlike the saved progress, which was complete
        // from the start.
        Assert.Equal("N", Board.wordList[2].cellList[0].letterText.Text);

        var coins = Player.CurrencyData.CurrentBalance;
        Board.AnswerCheckQueue("TINE");
        PlayFor(2);
        // The I, N and E of TINE still had coins; the T was opened by the bee and pays nothing.
        Assert.Equal(coins + 3, Player.CurrencyData.CurrentBalance);
    }

    [Fact]
    public void BeeThatRevealsTheLastLetterEndsTheLevel()
    {
        Board.AnswerCheckQueue("PINE");
        Board.AnswerCheckQueue("TINE");
        // Three letters of NITE are opened, which leaves one for the bee.
        for (var i = 0; i < 3; i++) Hints.normalHint.HintClick();
        Assert.False(Board.IsGameFinish());
        Board.ShowBee();
        PlayFor(6);
        // The cover stays on after the last letter, so that nothing can be touched while the level
        // is being completed.
        Assert.True(Board.IsGameFinish() && Board.forbidenCtrlCover.Active);
        // Another check must not complete the level a second time.
        Board.CheckComplete();
        PlayFor(4);
        // The test began in level 7. A level completed twice would have led to 9.
        Assert.Equal(8, Player.LevelData.CurrentAbsUnlockLevel);
    }
}
