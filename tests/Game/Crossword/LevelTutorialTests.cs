/*
 * Plays levels through simulated swipes, taps and passing time, and checks which tutorial is
 * active, what it blocks and what is saved once it ends. Most tests begin with StartAtLevel, which
 * starts the game and waits until the level's opening has played, then drive the tutorial and
 * often end with AssertNoTutorial. After Restart, the game must be started again before the board
 * or the guide is read. The later tests check state around the tutorials directly: completion
 * flags, the promised word, half prices and help pages.
 */
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Tests;

/// <summary>Tutorials in the levels, for players who follow them and for players who don't.</summary>
public sealed class LevelTutorialTests : GameTest
{
    /// <summary>
    /// Read from LevelMaster.Instance at each use, so these properties follow the game into a newly
    /// opened level. A test that replaces the LevelMaster must keep its own references to the old
    /// objects.
    /// </summary>
    private static BaseGame Board => LevelMaster.Instance.gamePtr;
    private static UserGuid Guide => LevelMaster.Instance.userGuide!;
    private static SkillManager Hints => Board._skillManager;

    /// <summary>
    /// StartGame continues at the player's current level, which is 1 for a new player, so level 1
    /// only needs time to appear. Other levels are opened on top of the started game.
    /// </summary>
    private static void StartAtLevel(int level)
    {
        StartGame();
        if (level == 1) PlayFor(4);
        else OpenLevel(level);
    }

    private static void OpenLevel(int level)
    {
        // Otherwise the coin jar would introduce itself.
        Player.PiggyBankData.IsActive = true;
        TestLevel.Open($"{level}");
        // The wait covers the opening of the level. Checking for the offer earlier could miss it,
        // and it would then cover the tutorial. Other dialogs, such as the introduction at level
        // 50, stay open for the test to handle.
        PlayFor(6);
        // Some levels start with an offer of bees, by chance.
        if (CurrentDialog is not BeeRewardVideoDialog offer) return;
        offer.CloseButton();
        PlayFor(1);
    }

    /// <summary>Checks that no tutorial is active, and that everything can be used again.</summary>
    private static void AssertNoTutorial()
    {
        // The status alone isn't enough: a mask, a blocked wheel or a disabled back button left
        // behind would still stop the player.
        Assert.Equal(GuideType.None, Guide.GuideTypeStatus);
        Assert.False(Guide.maskImage.IsOn);
        Assert.False(StaticUI.Instance.HasSomethingShow());
        Assert.True(Board.Wheel.lineDrawer.canControl);
        Assert.True(Hints.BackSkill.Active);
        // The board must be back in its usual group as the first child, not just visible.
        Assert.Same(LevelMaster.Instance.BaseUIGroup, Board.Node.Parent);
        Assert.Equal(0, Board.Node.Index);
    }

    /// <summary>
    /// The tutorial follows the order of wordList, and finding its two words finishes the level.
    /// </summary>
    [Fact]
    public void FirstLevelTeachesOneWordAfterTheOther()
    {
        StartAtLevel(1);
        Assert.Equal(GuideType.FirstWord, Guide.GuideTypeStatus);
        var first = Board.wordList[0].Answer;
        var second = Board.wordList[1].Answer;

        // Only the tutorial's word can be swiped. Swiping the other one fails, and the tutorial starts again.
        Swipe(second);
        Assert.Equal(0, Board.FoundWordsCount());
        PlayFor(1);
        Assert.Equal(GuideType.FirstWord, Guide.GuideTypeStatus);
        Assert.Equal(first, Board.Wheel.GetFixedAnswer());

        // Presses the wheel's letter that equals the first character of the word. The press alone
        // must end the step and remove the mask, before any word is complete.
        Press(GetScreenPosition(Board.Wheel.panLettersList.Find(letter => letter.Letter == first[..1])!.Node));
        Assert.Equal(GuideType.None, Guide.GuideTypeStatus);
        Assert.False(Guide.maskImage.IsOn);
        // Releasing after a single letter finds nothing, and the full swipe that follows must
        // still be accepted.
        Release();

        Swipe(first);
        // The next step waits until the letters have landed.
        PlayFor(0.5f);
        Assert.False(Guide.maskImage.IsOn);

        // Together with the half second above, 1.5 seconds have passed since the swipe when the
        // second step is expected.
        PlayFor(1);
        Assert.Equal(GuideType.SecondWord, Guide.GuideTypeStatus);
        Assert.Equal(second, Board.Wheel.GetFixedAnswer());
        Swipe(second);
        Assert.True(Board.IsGameFinish());
        Assert.Equal(GuideType.None, Guide.GuideTypeStatus);
        Assert.Equal("", Board.Wheel.GetFixedAnswer());
    }

    /// <summary>
    /// Covers two tutorials that end with the "GotIt" button. The level is then opened again to
    /// check that completion was remembered.
    /// </summary>
    [Theory]
    [InlineData(3, GuideType.ShuffleAndHint)]
    [InlineData(18, GuideType.ChallengeWord)]
    public void TutorialIsShownOnceAndEndsWithItsButton(int level, GuideType tutorial)
    {
        StartAtLevel(level);
        Assert.Equal(tutorial, Guide.GuideTypeStatus);
        // Everything outside the spotlight is blocked.
        var shuffled = Board.Wheel.Circle.Order.ToArray();
        // The order was copied with ToArray, so a shuffle that changes the list in place would
        // still be noticed.
        Tap(Board.Wheel.ShuffleButton);
        Swipe(Board.wordList[0].Answer);
        Assert.Equal(shuffled, Board.Wheel.Circle.Order);
        Assert.Equal(0, Board.FoundWordsCount());

        Tap(Guide.Node.FindDeep("GotIt")!);
        AssertNoTutorial();
        OpenLevel(level);
        AssertNoTutorial();
    }

    /// <summary>The text and the pointing hand are moved when the size of the window changes.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(18)]
    public void TutorialAdaptsToTheSizeOfTheWindow(int level)
    {
        StartAtLevel(level);
        // Resizes while the tutorial is open, so the positions read next come from its adaptation
        // to the new size.
        Stage.Screen.Resize((1280, 800));
        PlayFor(1);
        var positions = GetPositions();
        var tutorial = Guide.GuideTypeStatus;
        // Ending the tutorial and starting it again lays it out afresh in the resized window.
        // Those positions are the reference that the adapted ones must match.
        Guide.InitUserGuide(GuideType.None);
        Guide.InitUserGuide(tutorial);
        PlayFor(1);
        Assert.Equal(GetPositions(), positions);

        // A tutorial without a hand gives null in both readings, which counts as equal.
        static Vec2?[] GetPositions() => [Guide.Node.FindDeep("Board")!.WorldPosition, Guide.Node.FindDeep("Hand")?.WorldPosition];
    }

    /// <summary>
    /// Choosing a letter shows exactly one more cell, and Escape shows none. Either way the coins
    /// are unchanged and one specific hint remains.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TutorialGivesTheLetterHintForFree(bool choosesLetter)
    {
        StartAtLevel(4);
        var coins = Player.CurrencyData.CurrentBalance;
        var hidden = Board.GetUnShowedCells().Count;
        // The button of the tutorial switches on the choice of a letter; the hint isn't spent
        // until a cell is tapped.
        Tap(Guide.Node.FindDeep("GuideButton")!);
        PlayFor(0.5f);
        Assert.True(Hints.specificHint.isActive);

        // The list is read again here, and its second hidden cell is tapped. With 10 hidden cells,
        // 9 remain afterwards, or still 10 after Escape.
        if (choosesLetter) Tap(Board.GetUnShowedCells()[1].Node);
        else PressEscape();
        PlayFor(2);
        AssertNoTutorial();
        Assert.Equal(hidden - (choosesLetter ? 1 : 0), Board.GetUnShowedCells().Count);
        Assert.Equal(coins, Player.CurrencyData.CurrentBalance);
        Assert.Equal(1, Player.SkillData.SpecificHintRemainCount);
    }

    /// <summary>
    /// Quits once while the introduction is open and once during the tutorial. The first must bring
    /// the introduction back; the second must neither show it again nor give more hints.
    /// </summary>
    [Fact]
    public void MultiHintsAreGivenOnceEvenIfTheGameIsClosed()
    {
        StartAtLevel(50);
        Assert.True(Dialogs.IsDialogShowing(DialogType.MultiHintGuideDialog));
        Restart();
        StartAtLevel(50);
        Dialogs.CloseCurrentDialog();
        Assert.Equal(GuideType.MultiHint, Guide.GuideTypeStatus);
        Assert.Equal(3, Player.SkillData.MultiHintRemainCount);

        // The hints were already given when the dialog closed, so the count must stay 3 instead of
        // growing to 6.
        Restart();
        StartAtLevel(50);
        AssertNoTutorial();
        Assert.Equal(3, Player.SkillData.MultiHintRemainCount);

        // Starts the tutorial by hand although it counts as shown. The count goes from 3 to 5,
        // which fits three more hints given and one spent by the button.
        Guide.InitUserGuide(GuideType.MultiHint);
        var hidden = Board.GetUnShowedCells().Count;
        Tap(Guide.Node.FindDeep("GotIt")!);
        Assert.Equal(5, Player.SkillData.MultiHintRemainCount);
        // How many cells a multi hint opens isn't fixed here, only that it opens at least one.
        Assert.InRange(Board.GetUnShowedCells().Count, 0, hidden - 1);
        AssertNoTutorial();
    }

    [Fact]
    public void MultiHintTutorialIsPostponedAfterAnotherDialog()
    {
        // OpenLevel can't be used, as its long wait would pass the moment at which the other
        // dialog has to open. The coin jar is therefore silenced here as well.
        StartGame();
        Player.PiggyBankData.IsActive = true;
        // Remembered because the old level also has words; without the comparison the wait below
        // could end at once.
        var before = LevelMaster.Instance;
        TestLevel.Open("50");
        // Opens another dialog while the letters of the level appear.
        PlayUntil(() => LevelMaster.Instance is { gamePtr.wordList.Count: > 0 } current && current != before);
        Dialogs.ShowDialog(DialogType.AnswerDialog);
        PlayFor(3);
        Dialogs.CloseCurrentDialog();
        PlayFor(3);
        Assert.Null(Dialogs.Current);
        // The flag must stay unset, or the player would never get the introduction and its hints.
        Assert.False(Player.GuideData.MultiHint.Value);

        // Using the button later makes up for it: the dialog opens, and closing it starts the
        // tutorial and gives the three hints.
        Tap(Hints.multiHint.hintButton);
        PlayFor(1);
        Dialogs.CloseCurrentDialog();
        Assert.Equal(GuideType.MultiHint, Guide.GuideTypeStatus);
        Assert.Equal(3, Player.SkillData.MultiHintRemainCount);
    }

    /// <param name="completesStep">Whether the player completes the first step of the tutorial, and quits during the next.</param>
    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(3, false)]
    [InlineData(4, false)]
    [InlineData(4, true)]
    [InlineData(18, false)]
    [InlineData(50, false)]
    [InlineData(50, true)]
    public void LevelCanBeFinishedAfterQuittingDuringATutorial(int level, bool completesStep)
    {
        StartAtLevel(level);
        // At level 50 the introduction is a dialog, so the guide's status is still None at this
        // point.
        Assert.True(Guide.GuideTypeStatus != GuideType.None || CurrentDialog is not null);
        // The first step differs: a word at level 1, the choice of a letter at level 4, and
        // closing the introduction at level 50.
        if (completesStep && level == 1) Swipe(Board.wordList[0].Answer);
        else if (completesStep && level == 4) Tap(Guide.Node.FindDeep("GuideButton")!);
        else if (completesStep) Dialogs.CloseCurrentDialog();

        Restart();
        StartGame();
        PlayFor(6);
        // Quitting must neither lose nor skip the level; StartGame continues with the same one.
        Assert.Equal(level, Player.LevelData.CurrentAbsLevel);

        // An introduction that shows again after the restart leads to its tutorial, which has to
        // be ended before words can be swiped.
        if (CurrentDialog is { } introduction)
        {
            introduction.CloseButton();
            PlayFor(1);
            Tap(Guide.Node.FindDeep("GotIt")!);
            PlayFor(1);
        }
        // Level 1 is left out because its tutorial ends by swiping words, which the loop below
        // does.
        if (level != 1) AssertNoTutorial();
        // The limit keeps a board that ignores swipes from looping forever; the last assertion
        // fails instead.
        for (var i = 0; i < 20 && !Board.IsGameFinish(); i++)
        {
            Swipe(Board.FindAnUnSolvedAnswer());
            PlayFor(0.5f);
        }
        Assert.True(Board.IsGameFinish());
    }

    /// <summary>
    /// The half price is added before level 18 is opened, yet only ChallengeWord may show there,
    /// and HalfHint has to wait for level 19.
    /// </summary>
    [Fact]
    public void LevelStartsWithOneTutorialAtMost()
    {
        StartGame();
        Player.SkillData.AddHintHalfTime(1, 0);
        Player.BeeData.Config!.BeforeGame_RV_Rate = 100;
        // The win of this level must not delay the tutorials of the next ones.
        Board.GameComplete();
        foreach (var (level, tutorial) in new[] { (18, GuideType.ChallengeWord), (19, GuideType.HalfHint), (50, GuideType.None) })
        {
            OpenLevel(level);
            Assert.Equal(tutorial, Guide.GuideTypeStatus);
            if (tutorial != GuideType.None) Tap(Guide.Node.FindDeep("GotIt")!);
            else
            {
                // Here a dialog opens first, and its tutorial follows.
                Dialogs.CloseCurrentDialog();
                PlayFor(1);
                Tap(Guide.Node.FindDeep("GotIt")!);
            }
            // Gives a second tutorial or dialog time to appear, so that its absence means
            // something.
            PlayFor(4);
            AssertNoTutorial();
            Assert.False(Dialogs.IsDialogShowing());
        }
    }

    /// <summary>
    /// A word is answered while the level is still opening. The tutorial must then stay away and
    /// remain unseen, so that a later level can show it.
    /// </summary>
    [Fact]
    public void TutorialThatComesTooLateIsPostponed()
    {
        StartGame();
        TestLevel.Open("18");
        PlayFor(1);
        // Hands the answer straight to the board, without a swipe.
        Board.AnswerCheckQueue(Board.wordList[^1].Answer);
        PlayFor(5);
        AssertNoTutorial();
        Assert.False(Player.GuideData.ChallengeWord.Value);
    }

    /// <summary>
    /// StaticUI outlives the level, so its flag has to be reset when the level is destroyed during
    /// a tutorial. Otherwise the next level would start blocked.
    /// </summary>
    [Fact]
    public void LeavingDuringATutorialBlocksNothing()
    {
        StartAtLevel(3);
        Assert.True(StaticUI.Instance.isUserGuideShowing);
        // This happens when another scene is loaded.
        LevelMaster.Instance.Node.DestroyNow();
        Assert.False(StaticUI.Instance.isUserGuideShowing);
        OpenLevel(5);
        AssertNoTutorial();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void SwipesStayBlockedWhileButterfliesAreCaughtAfterATutorial(bool isCatching)
    {
        StartAtLevel(5);
        // Kept because Board and LevelMaster.Instance refer to other objects once the new
        // LevelMaster is added.
        var board = Board;
        var master = LevelMaster.Instance;
        var scene = master.Node;
        // Takes over the parts of the real board, so the wheel that is checked below belongs to
        // both games.
        var garden = new ButterFlyGame { Parts = board.Parts, Counter = new(), FailCover = new() };
        master.DestroyNow();
        scene.AddComponent(new LevelMaster
        {
            BaseUIGroup = master.BaseUIGroup, PriorUIGroup = master.PriorUIGroup, HighestUIGroup = master.HighestUIGroup,
            gamePtr = garden, userGuide = master.userGuide,
        });
        scene.Add(new Node("MovesWithCollect") { Size = (100, 100) });

        Guide.InitUserGuide(GuideType.ReduceMoves);
        Assert.True(Guide.needForbiddenDrawline() && !board.Wheel.lineDrawer.canControl);
        // A caught butterfly in the list means that catching is still going on, so ending the
        // tutorial must not give the wheel back.
        if (isCatching) garden.butterflyCatchedList.Add(new ButterFly());
        Tap(Guide.Node.FindDeep("GotIt")!);
        Assert.Equal(GuideType.None, Guide.GuideTypeStatus);
        Assert.Equal(!isCatching, board.Wheel.lineDrawer.canControl);
    }

    /// <summary>
    /// InitUserGuide has to refuse these types by itself, even when the caller skips
    /// CanInitUserGuide, and must leave the running tutorial of level 3 untouched.
    /// </summary>
    [Fact]
    public void UnsuitableTutorialDoesNotStart()
    {
        StartAtLevel(3);
        foreach (var tutorial in new[] { GuideType.CatchButterfly2, GuideType.GPCollectPig, GuideType.DailyMore, GuideType.FirstWord, GuideType.SecondWord })
        {
            Assert.False(Guide.CanInitUserGuide(tutorial));
            Guide.InitUserGuide(tutorial);
            Assert.Equal(GuideType.ShuffleAndHint, Guide.GuideTypeStatus);
        }
    }

    /// <summary>The tutorial about removing ads is shown only to players who have seen an ad and haven't removed them.</summary>
    [Theory]
    [InlineData(false, false, GuideType.None)]
    [InlineData(true, false, GuideType.RemoveAds)]
    [InlineData(true, true, GuideType.None)]
    public void PlayersWithAdsLearnHowToRemoveThem(bool hasSeenAds, bool hasRemovedAds, GuideType tutorial)
    {
        // Both values are set before the level opens, because the tutorial is chosen during the
        // opening.
        StartGame();
        Player.AdData.HasSeenInterstitial = hasSeenAds;
        Player.PlayerData.IsRemoveAd = hasRemovedAds;
        OpenLevel(12);
        Assert.Equal(tutorial, Guide.GuideTypeStatus);
    }

    /// <param name="level">Level that the player has reached on another computer.</param>
    /// <param name="completed">Tutorials that count as completed then.</param>
    [Theory]
    [InlineData(3, "")]
    [InlineData(4, "hint")]
    [InlineData(13, "hint specific ads subworld")]
    [InlineData(60, "hint specific ads subworld coins")]
    [InlineData(61, "hint specific ads subworld coins half bonus")]
    public void TutorialsOfPassedLevelsCountAsCompleted(int level, string completed)
    {
        StartGame();
        // A tutorial counts as completed only when its level has been passed: at level 3 "hint" is
        // still due, and at level 4 it is done.
        SetNewestLevel(level);
        var guides = Player.GuideData;
        guides.CheckToClose();
        // The order here fixes the order of the names in the expected text. The last three names
        // occur in no expected text, so those flags must stay unset even at level 61.
        var all = new (string Name, PrefData<bool> Flag)[]
        {
            ("hint", guides.ShuffleAndHint), ("specific", guides.SpecificHint), ("ads", guides.RemoveAds),
            ("subworld", guides.NewSubWorld), ("coins", guides.ChallengeWord),
            ("half", guides.HalfHint), ("bonus", guides.Bonus), ("multi", guides.MultiHint), ("daily", guides.DailyWord), ("bee", guides.Bee),
        };
        Assert.Equal(completed, string.Join(' ', all.Where(static tutorial => tutorial.Flag.Value).Select(static tutorial => tutorial.Name)));
        // Completing the bonus tutorial this way must also unlock the extra words, which here
        // happens only at level 61.
        Assert.Equal(guides.Bonus.Value, Player.PlayerData.Unlocked_ExtraWord);
    }

    /// <param name="progress">Saved progress of the newest level.</param>
    /// <param name="word">Index of the word that a reminder promises; -1 for none.</param>
    [Theory]
    [InlineData("", 0)]
    [InlineData("111", 0)]
    [InlineData("111 101 000", 1)]
    [InlineData("111 111 222", -1)]
    public void PromisedWordIsTheFirstThatIsNotFound(string progress, int word)
    {
        // In "111 101 000" the second word has a 0 and is the first that isn't found, so index 1
        // is expected. A lone "111" doesn't cover the words of the level and gives index 0, while
        // "222" counts as found.
        StartGame();
        // The newest level isn't in the sub-world that is loaded.
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = (0, 0, 1);
        Player.LoadLevel(0, 2);
        // Removing empty entries turns "" into an empty array instead of an array with one empty
        // text.
        Player.LevelData.LevelProgress = progress.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var answers = LevelAssetLoadUtils.GetLevel(0, 0, 1)!.Answers;
        Assert.Equal(word < 0 ? "" : answers[word], AnswerDialog.CalculateAnAnswer());
    }

    [Fact]
    public void BoughtHalfPricesStartWhenTheirDialogCloses()
    {
        StartGame();
        // One half hour and two full hours add up to 0.5 + 2 = 2.5 hours, which start only when
        // the dialog closes. The comparison allows 0.01 hours, as the clock may move on.
        Player.ShopData.PurchaseHalfHourTimes = 1;
        Player.ShopData.PurchaseOneHourTimes = 2;
        var dialog = new HalfHintDialog();
        Dialogs.Node.Add(new Node { Anchor = Anchor.Fill, Components = [dialog] });
        Dialogs.ShowDialog(dialog, DialogShow.STACK);
        PlayFor(1);
        dialog.Close();
        Assert.Equal(25, Player.SkillData.NormalHintCost);
        Assert.Equal(2.5, (Player.SkillData[PropType.normalHint].SaleEnd - Stage.Clock.Now).TotalHours, 0.01);
    }

    [Fact]
    public void HelpPagesStopAtTheFirstAndTheLast()
    {
        StartGame();
        // Three nodes make three pages, with indexes 0 to 2.
        var help = new HowToPlayNavigation(new Node(), new Node(), new Node());
        Dialogs.Node.Add(help);
        var previousButton = help.FindDeep("Previous")!;
        var nextButton = help.FindDeep("Next")!;
        var states = new List<(int, bool, bool)>();
        // Turning back from page 0 and forward from page 2 must change nothing. The button that
        // leads nowhere is disabled at each end.
        foreach (var turnPage in new Action[] { help.PreviousPage, help.NextPage, help.NextPage, help.NextPage })
        {
            turnPage();
            PlayFor(0.5f);
            states.Add((help.PageIndex, previousButton.Interactable, nextButton.Interactable));
        }
        Assert.Equal([(0, false, true), (1, true, true), (2, true, false), (2, true, false)], states);
    }
}
