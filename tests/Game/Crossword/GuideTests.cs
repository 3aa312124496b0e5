/*
 * Plays the game's lessons in a running level and checks that they appear at the right time, hold
 * back other input and leave nothing locked behind. Enter starts the game and opens a level by its
 * number; the tests then swipe, tap or quit like a player and read Guide.GuideTypeStatus.
 * AssertFree is the common check that a lesson has let go of the board, the hints and the screen.
 * Which lessons have been given is kept in the player's GuideData, which outlives Restart, so
 * several tests enter the same level more than once.
 */
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Tests;

/// <summary>Lessons, given to somebody who does what they ask and to somebody who doesn't.</summary>
public sealed class GuideTests : GameTest
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;
    /// <summary>
    /// Looked up at each use, because opening a level brings a new LevelMaster. A reference kept
    /// from before would belong to the level that was left.
    /// </summary>
    private static BaseGame Board => LevelMaster.instance.gamePtr;
    private static UserGuid Guide => LevelMaster.instance.userGuide!;
    private static SkillManager Hints => Board._skillManager;

    /// <summary>
    /// A new player starts in level 1, so it needs no opening, just time for its first lesson to
    /// appear. Other levels go through Open, which also clears away what could come before the
    /// lesson.
    /// </summary>
    private static void Enter(int level)
    {
        StartGame();
        if (level == 1) PlayFor(4);
        else Open(level);
    }

    private static void Open(int level)
    {
        // The jar came earlier.
        Player.PiggyBankData.IsActive = true;
        // The wait covers the entrance of the letters and the start of a lesson or dialog. Tests
        // that must act earlier call TestLevel.Open themselves.
        TestLevel.Open($"{level}");
        PlayFor(6);
        // Bees are offered by chance.
        if (DialogController.instance?.current is not BeeRewardVideoDialog offer) return;
        // Declined here, so that callers find the same state whether or not the offer came.
        offer.CloseButton();
        PlayFor(1);
    }

    /// <summary>Whether the player can go on as if there had been no lesson.</summary>
    private static void AssertFree()
    {
        Assert.Equal(GuideType.None, Guide.GuideTypeStatus);
        Assert.False(Guide.maskImage.IsOn);
        Assert.False(StaticUI.Instance.HasSomethingShow());
        // The flags above can be clear while swiping is still blocked, so the control of the line
        // is checked by itself.
        Assert.True(Board._pan.lineDrawer.canControl);
        Assert.True(Hints.BackSkill.Active);
        // Picking a cell for a hint moves the board to another parent. Both the parent and the
        // place among its siblings must be restored, or the board would be drawn in the wrong
        // order.
        Assert.Same(LevelMaster.instance.BaseUIGroup, Board.Node.Parent);
        Assert.Equal(0, Board.Node.Index);
    }

    [Fact]
    public void TheFirstLevelLeadsFromWordToWord()
    {
        Enter(1);
        Assert.Equal(GuideType.FirstWord, Guide.GuideTypeStatus);
        // The lesson teaches the first two words of the list in this order, and the level has no
        // others, so the second one finishes it.
        var (first, second) = (Board.wordList[0].answer, Board.wordList[1].answer);

        // Only the taught word can be linked, so a stroke over the other one fails, and the hand comes again.
        Swipe(second);
        Assert.Equal(0, Board.FoundWordsCount());
        PlayFor(1);
        // After the failed stroke the same lesson is on again, and the wheel still accepts the
        // first word alone.
        Assert.Equal((GuideType.FirstWord, first), (Guide.GuideTypeStatus, Board._pan.GetFixedAnswer()));

        // Pressed without letting go: the lesson ends at the first touch of the right letter, not
        // when the word is complete. The release that follows links a single letter and finds
        // nothing.
        Press(GetScreenPosition(Board._pan.panLettersList.Find(letter => letter.letter == first[..1])!.Node));
        Assert.Equal(GuideType.None, Guide.GuideTypeStatus);
        Assert.False(Guide.maskImage.IsOn);
        Release();

        Swipe(first);
        // Its letters are seen to land.
        PlayFor(0.5f);
        Assert.False(Guide.maskImage.IsOn);
        // The second lesson must be absent half a second after the word and present a second
        // later.
        PlayFor(1);
        Assert.Equal((GuideType.SecondWord, second), (Guide.GuideTypeStatus, Board._pan.GetFixedAnswer()));
        Swipe(second);
        Assert.True(Board.IsGameFinish());
        // The fixed answer must be empty again, since a leftover one would keep other words from
        // being linked.
        Assert.Equal((GuideType.None, ""), (Guide.GuideTypeStatus, Board._pan.GetFixedAnswer()));
    }

    [Theory]
    [InlineData(3, GuideType.ShuffleAndHint)]
    [InlineData(18, GuideType.ChallengeWord)]
    public void ALessonIsGivenOnceAndEndsWithItsButton(int level, GuideType lesson)
    {
        Enter(level);
        Assert.Equal(lesson, Guide.GuideTypeStatus);
        // Nothing in the dark can be used.
        var shuffled = Board._pan.indexes.ToArray();
        // The order of the letters was copied beforehand. A shuffle that got through the dark
        // cover would change the indexes, and a swipe would raise the number of found words.
        Tap(Board._pan.shuffleButton);
        Swipe(Board.wordList[0].answer);
        Assert.Equal(shuffled, Board._pan.indexes);
        Assert.Equal(0, Board.FoundWordsCount());

        Tap(Guide.Node.FindDeep("GotIt")!);
        AssertFree();
        // Opens the same level again: the lesson is marked as given and must stay away.
        Open(level);
        AssertFree();
    }

    /// <summary>What is said and the hand go along when the window changes its shape.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(18)]
    public void ALessonFitsTheNewWindow(int level)
    {
        Enter(level);
        Stage.Screen.Resize((1280, 800));
        PlayFor(1);
        // These are the places after the change of shape. The lesson is then ended and begun anew
        // in the same window, and both layouts must agree.
        var turned = Places();
        var lesson = Guide.GuideTypeStatus;
        Guide.InitUserGuide(GuideType.None);
        Guide.InitUserGuide(lesson);
        PlayFor(1);
        Assert.Equal(Places(), turned);

        // A lesson without a hand gives null for the second place, which compares equal as long as
        // both layouts lack it.
        static Vec2?[] Places() => [Guide.Node.FindDeep("Board")!.WorldPosition, Guide.Node.FindDeep("Hand")?.WorldPosition];
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheHintThatAsksForACellIsTriedForFree(bool picks)
    {
        Enter(4);
        // Taken before the trial, so that the end can show what it cost and how many cells it
        // opened.
        var (coins, hidden) = (Player.CurrencyData.CurrentBalance, Board.GetUnShowedCells().Count);
        Tap(Guide.Node.FindDeep("GuideButton")!);
        PlayFor(0.5f);
        Assert.True(Hints.specificHint.isActive);

        if (picks) Tap(Board.GetUnShowedCells()[1].Node);
        else
        {
            // The key stays down for one frame, so that the game gets to see it before the
            // release.
            Stage.Input.KeyDown(Key.Escape);
            PlayFrame();
            Stage.Input.KeyUp(Key.Escape);
        }
        PlayFor(2);
        AssertFree();
        // The two ways out differ by a single cell. The coins are unchanged and one hint is in
        // stock in both, so neither trying nor cancelling costs the player anything.
        Assert.Equal(hidden - (picks ? 1 : 0), Board.GetUnShowedCells().Count);
        Assert.Equal((coins, 1), (Player.CurrencyData.CurrentBalance, Player.SkillData.SpecificHintRemainCount));
    }

    [Fact]
    public void TheMultiHintIsHandedOutOnceWheneverTheGameEnds()
    {
        Enter(50);
        Assert.True(DialogController.instance!.IsDialogShowing(DialogType.MultiHintGuideDialog));
        // Quits while the dialog is still open. It must come again at the next start, and the gift
        // must not add up to 6.
        Restart();
        Enter(50);
        DialogController.instance!.CloseCurrentDialog();
        Assert.Equal((GuideType.MultiHint, 3), (Guide.GuideTypeStatus, Player.SkillData.MultiHintRemainCount));
        // Quits during the lesson itself. By now the hints have been handed out and the lesson
        // counts as given, so the third visit is free of both.
        Restart();
        Enter(50);
        AssertFree();
        Assert.Equal(3, Player.SkillData.MultiHintRemainCount);

        // Started by hand, the lesson leaves 5 hints where there were 3, although its button has
        // also used the hint on the board. How many cells that opens isn't fixed here, just that
        // it is at least one.
        Guide.InitUserGuide(GuideType.MultiHint);
        var hidden = Board.GetUnShowedCells().Count;
        Tap(Guide.Node.FindDeep("GotIt")!);
        Assert.Equal(5, Player.SkillData.MultiHintRemainCount);
        Assert.InRange(Board.GetUnShowedCells().Count, 0, hidden - 1);
        AssertFree();
    }

    [Fact]
    public void TheMultiHintWaitsWhereSomethingElseHasSpokenAndComesByItsLock()
    {
        StartGame();
        Player.PiggyBankData.IsActive = true;
        // Kept to recognise the new level: for a while after the opening, LevelMaster.instance can
        // still be the old one.
        var before = LevelMaster.instance;
        TestLevel.Open("50");
        // While the letters come
        PlayUntil(() => LevelMaster.instance is { gamePtr.wordList.Count: > 0 } now && now != before);
        DialogController.instance!.ShowDialog(DialogType.AnswerDialog);
        // Keeps the other dialog open past the moment at which the hint would have been presented.
        PlayFor(3);
        DialogController.instance.CloseCurrentDialog();
        PlayFor(3);
        Assert.Null(DialogController.instance.current);
        // The flag is still unset, so the lesson remains due and can be brought up through the
        // locked button.
        Assert.False(Player.GuideData.MultiHint.Value);

        Tap(Hints.multiHint.hintButton);
        PlayFor(1);
        DialogController.instance.CloseCurrentDialog();
        Assert.Equal((GuideType.MultiHint, 3), (Guide.GuideTypeStatus, Player.SkillData.MultiHintRemainCount));
    }

    /// <param name="goesOn">Whether the player does what the lesson asks first, and quits in its next step.</param>
    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(3, false)]
    [InlineData(4, false)]
    [InlineData(4, true)]
    [InlineData(18, false)]
    [InlineData(50, false)]
    [InlineData(50, true)]
    public void WhoQuitsInTheMiddleOfALessonCanPlayTheLevelToItsEnd(int level, bool goesOn)
    {
        Enter(level);
        // Level 50 begins with a dialog and no lesson, so either of them counts as being in the
        // middle.
        Assert.True(Guide.GuideTypeStatus != GuideType.None || DialogController.instance!.current is not null);
        // One step further depends on the level: level 1 moves on to its second word, level 4 to
        // the choice of a cell, and level 50 from the dialog to the lesson behind it.
        if (goesOn && level == 1) Swipe(Board.wordList[0].answer);
        else if (goesOn && level == 4) Tap(Guide.Node.FindDeep("GuideButton")!);
        else if (goesOn) DialogController.instance!.CloseCurrentDialog();

        Restart();
        StartGame();
        PlayFor(6);
        Assert.Equal(level, Player.LevelData.CurrentAbsLevel);
        // Present if the player quit before closing it. Closing it leads to its lesson, which has
        // to be ended too before the board is free.
        if (DialogController.instance!.current is { } presents)
        {
            presents.CloseButton();
            PlayFor(1);
            Tap(Guide.Node.FindDeep("GotIt")!);
            PlayFor(1);
        }
        // Level 1 is left out, because its lessons go on from word to word until the level is
        // finished.
        if (level != 1) AssertFree();
        // The limit of 20 strokes turns a board that accepts nothing into a failed assertion
        // instead of an endless loop.
        for (var i = 0; i < 20 && !Board.IsGameFinish(); i++)
        {
            Swipe(Board.FindAnUnSolvedAnswer());
            PlayFor(0.5f);
        }
        Assert.True(Board.IsGameFinish());
    }

    [Fact]
    public void ALevelOpensWithOneLessonAtMost()
    {
        StartGame();
        Player.SkillData.AddHintHalfTime(1, 0);
        // At 100 percent the bees come up wherever they are allowed. Open declines them, and the
        // lesson must still follow.
        Player.BeeData.Config!.BeforeGame_RV_Rate = 100;
        // The win that is left here must not count as something to wait for.
        Board.GameComplete();
        foreach (var (level, lesson) in new[] { (18, GuideType.ChallengeWord), (19, GuideType.HalfHint), (50, GuideType.None) })
        {
            Open(level);
            Assert.Equal(lesson, Guide.GuideTypeStatus);
            if (lesson != GuideType.None) Tap(Guide.Node.FindDeep("GotIt")!);
            else
            {
                // Its lesson belongs to it.
                DialogController.instance!.CloseCurrentDialog();
                PlayFor(1);
                Tap(Guide.Node.FindDeep("GotIt")!);
            }
            // Leaves time for a second lesson or dialog, which must not come.
            PlayFor(4);
            AssertFree();
            Assert.False(DialogController.instance!.IsDialogShowing());
        }
    }

    [Fact]
    public void ALessonThatComesTooLateIsGivenAnotherTime()
    {
        StartGame();
        // Open would wait until the lesson is there. This test has to find the word first, one
        // second into the level.
        TestLevel.Open("18");
        PlayFor(1);
        Board.AnswerCheckQueue(Board.wordList[^1].answer);
        PlayFor(5);
        AssertFree();
        // A lesson that wasn't shown must not be marked as given, or the player would never see
        // it.
        Assert.False(Player.GuideData.ChallengeWord.Value);
    }

    [Fact]
    public void LeavingInTheMiddleOfALessonLocksNothing()
    {
        Enter(3);
        Assert.True(StaticUI.Instance.isUserGuideShowing);
        // As when another scene comes.
        LevelMaster.instance.Node.DestroyNow();
        // StaticUI outlives the level, so the flag has to be cleared when the level is destroyed;
        // otherwise it would block the next one.
        Assert.False(StaticUI.Instance.isUserGuideShowing);
        Open(5);
        AssertFree();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AfterTheLessonAboutMovesNothingCanBeSwipedWhileButterfliesAreCaught(bool caught)
    {
        Enter(5);
        // Both are kept because the master is replaced below, after which the Board property leads
        // to the garden instead of this board.
        var (board, master) = (Board, LevelMaster.instance);
        var scene = master.Node;
        var garden = new ButterFlyGame { Parts = board.Parts, Counter = new(), FailCover = new() };
        master.DestroyNow();
        scene.AddComponent(new LevelMaster
        {
            BaseUIGroup = master.BaseUIGroup, PriorUIGroup = master.PriorUIGroup, HighestUIGroup = master.HighestUIGroup,
            gamePtr = garden, userGuide = master.userGuide,
        });
        scene.Add(new Node("MovesWithCollect") { Size = (100, 100) });

        Guide.InitUserGuide(GuideType.ReduceMoves);
        Assert.True(Guide.needForbiddenDrawline() && !board._pan.lineDrawer.canControl);
        if (caught) garden.butterflyCatchedList.Add(new ButterFly());
        Tap(Guide.Node.FindDeep("GotIt")!);
        // With a butterfly caught, the end of the lesson leaves swiping blocked; with none, it
        // gives the control back.
        Assert.Equal((GuideType.None, !caught), (Guide.GuideTypeStatus, board._pan.lineDrawer.canControl));
    }

    [Fact]
    public void UnsuitableLessonDoesNotStart()
    {
        Enter(3);
        foreach (var lesson in new[] { GuideType.CatchButterfly2, GuideType.GPCollectPig, GuideType.DailyMore, GuideType.FirstWord, GuideType.SecondWord })
        {
            // The refusal has to hold in both methods: InitUserGuide is called without regard to
            // the answer, and the running lesson must survive it.
            Assert.False(Guide.CanInitUserGuide(lesson));
            Guide.InitUserGuide(lesson);
            Assert.Equal(GuideType.ShuffleAndHint, Guide.GuideTypeStatus);
        }
    }

    /// <summary>There is a way to play without ads. Only who has met one and still has them hears of it.</summary>
    [Theory]
    [InlineData(false, false, GuideType.None)]
    [InlineData(true, false, GuideType.RemoveAds)]
    [InlineData(true, true, GuideType.None)]
    public void PlayersWithAdsLearnHowToRemoveThem(bool hasSeenAny, bool hasBought, GuideType lesson)
    {
        StartGame();
        (Player.AdData.HasSeenInterstitial, Player.PlayerData.IsRemoveAd) = (hasSeenAny, hasBought);
        Open(12);
        Assert.Equal(lesson, Guide.GuideTypeStatus);
    }

    /// <summary>What is closed for a player who came to that level on another computer.</summary>
    [Theory]
    [InlineData(3, "")]
    [InlineData(4, "hint")]
    [InlineData(13, "hint specific ads subworld")]
    [InlineData(60, "hint specific ads subworld coins")]
    [InlineData(61, "hint specific ads subworld coins half bonus")]
    public void NobodyIsTaughtWhatTheyHavePassed(int level, string closed)
    {
        StartGame();
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);
        var seen = Player.GuideData;
        // Marks the lessons the player has gone past as given. Level 3 closes nothing, while level
        // 4 closes the lesson that belongs to level 3.
        seen.CheckToClose();
        // Listed in the order of the expected strings, as the names of the closed ones are joined
        // in this order.
        var all = new (string Name, PrefData<bool> Flag)[]
        {
            ("hint", seen.ShuffleAndHint), ("specific", seen.SpecificHint), ("ads", seen.RemoveAds),
            ("subworld", seen.NewSubWorld), ("coins", seen.ChallengeWord),
            ("half", seen.HalfHint), ("bonus", seen.Bonus), ("multi", seen.MultiHint), ("daily", seen.DailyWord), ("bee", seen.Bee),
        };
        Assert.Equal(closed, string.Join(' ', all.Where(static one => one.Flag.Value).Select(static one => one.Name)));
        Assert.Equal(seen.Bonus.Value, Player.PlayerData.Unlocked_ExtraWord);
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("111", 0)]
    [InlineData("111 101 000", 1)]
    [InlineData("111 111 222", -1)]
    public void ThePromisedWordIsTheFirstThatIsNotFound(string progress, int word)
    {
        StartGame();
        // World 1, sub-world 1, level 2, while an older sub-world is loaded.
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = (0, 0, 1);
        Player.LoadLevel(0, 2);
        // Without the option, an empty string would give one empty group instead of no progress.
        Player.LevelData.LevelProgress = progress.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var answers = LevelAssetLoadUtils.GetLevel(0, 0, 1)!.Answers;
        // Progress with fewer groups than the level has words is disregarded, so 111 alone leads
        // to the first word. With 111 101 000 the second word is the first with a 0. A group of 2s
        // isn't offered, so the last case gives an empty string.
        Assert.Equal(word < 0 ? "" : answers[word], AnswerDialog.CalculateAnAnswer());
    }

    [Fact]
    public void BoughtHoursStartWhenTheirDialogCloses()
    {
        StartGame();
        (Player.ShopData.PurchaseHalfHourTimes, Player.ShopData.PurchaseOneHourTimes) = (1, 2);
        var dialog = new HalfHintDialog();
        DialogController.instance!.Node.Add(new Node { Anchor = Anchor.Fill, Components = [dialog] });
        DialogController.instance.ShowDialog(dialog, DialogShow.STACK);
        PlayFor(1);
        dialog.Close();
        Assert.Equal(25, Player.SkillData.NormalHintCost);
        // One half hour and two full hours make 2.5. The tolerance of 0.01 hours is 36 seconds,
        // enough for the time that passes in the test.
        Assert.Equal(2.5, (Player.SkillData.GetNormalHintSaleEndTime() - Stage.Clock.Now).TotalHours, 0.01);
    }

    [Fact]
    public void HelpTurnsPageByPageAndStopsAtItsEnds()
    {
        StartGame();
        var help = new HowToPlayNavigation(new Node(), new Node(), new Node());
        DialogController.instance!.Node.Add(help);
        var (back, on) = (help.FindDeep("Previous")!, help.FindDeep("Next")!);
        var seen = new List<(int, bool, bool)>();
        // Three pages, and so the indexes 0 to 2: the step back from the first and the third step
        // forward must change nothing.
        foreach (var turn in new Action[] { help.PreviousPage, help.NextPage, help.NextPage, help.NextPage })
        {
            turn();
            PlayFor(0.5f);
            seen.Add((help.index, back.Interactable, on.Interactable));
        }
        Assert.Equal([(0, false, true), (1, true, true), (2, true, false), (2, true, false)], seen);
    }
}
