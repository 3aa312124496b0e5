using Quillet.Game.Postcards;

namespace Quillet.Desktop.Robots;

// How the robot chooses its next move from what the screen shows.
internal partial class MonthRobot
{
    private static bool HasQuestReward => Quests.HasDailyFinished() || Quests.HasQuestFinished() || Quests.HolidayQuestController?.HasTaskItemWaitClaim > 0;

    private static bool HasEventReward => EventPanel.VisibleQuests.Any(static quest => quest.EventQuestItemFinished());

    /// <summary>Makes one move, which depends on what is shown: an ad, a dialog, a guide or a scene.</summary>
    protected IEnumerator<Wait> MakeMove()
    {
        if (IsCurtainClosed) yield break;
        if (TestAdLibrary.IsShowing && Stage.Persistent.FindDeep("Close") is { } ad) yield return Wait.For(Tap(ad));
        else if (StaticUI.Instance.IsSettingShowing())
        {
            // The settings open by mistake when Escape was meant for a dialog that has just closed by itself.
            if (!StaticUI.Instance.IsSettingAnimPlaying()) yield return Wait.For(Press(Key.Escape));
        }
        else if (CurrentDialog is { } dialog)
        {
            if (!dialog.isAnimPlaying && dialog.IsShowing()) yield return Wait.For(AnswerDialog(dialog));
        }
        else if ((Stage.World.FindDeep("SubGuide") ?? MapGuide) is { } guide) yield return Wait.For(Tap(guide));
        else if (Stage.Scenes.Active == SceneNames.Login) yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        else if (Stage.Scenes.Active == SceneNames.Map) yield return Wait.For(MoveOnMap());
        else if (Stage.Scenes.Active is SceneNames.ButterflyMap or SceneNames.HolidayMap) yield return Wait.For(MoveOnButterflyMap());
        else if (Stage.Scenes.Active == SceneNames.Tile) yield return Wait.For(MoveInPuzzleGame());
        else if (Stage.Scenes.Active == SceneNames.GoldPigMap) yield return Wait.For(MoveOnPostcardMap());
        else if (Master is not null) yield return Wait.For(MoveInLevel());
    }

    /// <summary>Taps a button of the dialog: collects gifts, but buys nothing.</summary>
    private IEnumerator<Wait> AnswerDialog(Dialog dialog)
    {
        var buttons = GetTappableButtons(dialog.Node).ToList();
        if (dialog is ButterFlyWinDialog) day.CountOtherLevel();
        var answer = ChooseAnswer(dialog, buttons);
        if (answer is not null) yield return Wait.For(Tap(answer));
        else
        {
            // Some dialogs close by themselves. Escape would then open the settings, so wait before.
            yield return Wait.Seconds(4);
            if (CurrentDialog == dialog) yield return Wait.For(Press(Key.Escape));
        }
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Returns the button to tap, or null if there is none.</summary>
    private Button? ChooseAnswer(Dialog dialog, List<Button> buttons)
    {
        // The robot has played enough of this game today.
        if (dialog is ButterFlyGameStartDialog && HasFinishedOtherGame && FindButton("Close") is { } leave) return leave;
        // Gives up a lost level, unless the button sells something.
        if (CurrentDialog is ButterflyGiveUpDialog
            && buttons.Find(static button => button.Name is "Yes" && button.FindDeep("Price") is null) is { } giveUp)
        {
            return giveUp;
        }
        // Rates the game with five stars.
        if (buttons.Find(static button => button is Toggle { Name: "Star5", IsOn: false }) is { } star) return star;
        // Opens the coin jar when that is free.
        if (FindButton("Open") is { } open) return open;
        // Closes dialogs that sell something, change the player's name, ask for an address, or show pages of help.
        var isDeclined = dialog is TournamentDialog or WeekRankChangeNameDialog or MailGiftDialog or WebDialog
            || buttons.Exists(static button => button is PriceButton or { Name: "Buy" });
        if (isDeclined && FindButton("Close") is { } decline) return decline;
        return buttons.FindLast(static button => button is not PriceButton && button.Name is not ("Video" or "Close" or "Buy")) ?? FindButton("Close");

        Button? FindButton(string name) => buttons.Find(button => button.Name == name);
    }

    private IEnumerator<Wait> MoveOnMap()
    {
        if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true })
        {
            // The panel closes by itself when it pays a reward.
            yield return Wait.Seconds(2);
            if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true } canvas && canvas.Node.FindDeep("Close") is { } close)
                yield return Wait.For(Tap(close));
        }
        else if (Sidebar is { OpenTab: >= 0 })
        {
            yield return Wait.Seconds(0.8f);
            yield return Wait.For(MoveInSidebar());
            yield return Wait.Seconds(1);
        }
        else if (!hasSeenPopups)
        {
            // Dialogs may open by themselves on arrival.
            yield return Wait.Seconds(4);
            hasSeenPopups = true;
        }
        else if (FindNextNode() is { } nextNode)
        {
            // The map itself means that all levels are won. An old one is then played again.
            var areAllLevelsWon = nextNode.FindDeep<MapWorld>() is not null;
            if (areAllLevelsWon) TestLevel.Open($"{Stage.Random.Between(1, Player.LevelData.ClassicTotalLevelCount)}");
            else yield return Wait.For(Tap(nextNode));
        }
        else if (!hasVisitedInbox)
        {
            hasVisitedInbox = true;
            yield return Wait.For(VisitInbox());
        }
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Taps what the open panel at the side offers: today's puzzle, the postcards or a reward. Closes it if there is nothing.</summary>
    private IEnumerator<Wait> MoveInSidebar()
    {
        if (FindActiveNode("Today") is { } today && day.OtherGame == Puzzle && !HasFinishedOtherGame)
        {
            yield return Wait.For(Tap(today));
            yield break;
        }
        var postcardsButton = IsPlayingPostcards ? Stage.World.FindDeep("PostcardsRow")?.Get<GoldPigEventItem>()?.OpenButton : null;
        if ((postcardsButton ?? FindRewardButton()) is not { } button)
        {
            yield return Wait.For(Press(Key.Escape));
            yield break;
        }
        // The button may be outside the visible part of the list.
        Sidebar?.Node.FindDeep<Scroller>()?.ScrollTo(button);
        yield return Wait.Frame;
        yield return Wait.For(Tap(button));

        // The buttons of finished quests are green.
        static Button? FindRewardButton() =>
            GetActiveNodes<QuestRow>(Stage.World).FirstOrDefault(static row => row.Button.Picture == Theme.Green.Small)?.Button;
    }

    /// <summary>
    /// Returns what to tap next on the map: rewards first, then the other game of the day, then the next level. Returns the map itself if all levels
    /// are won, and null if the robot has played enough today.
    /// </summary>
    private Node? FindNextNode()
    {
        if (HasQuestReward && FindActiveNode("Quests") is { } quests) return quests;
        if (HasEventReward && FindActiveNode("Events") is { } events) return events;
        if (FindOtherGame() is { } otherGame) return otherGame;
        if (HasWonEnough) return null;
        return Player.LevelData.HasPassAllLevel() ? MapWorld.Main?.Node : MapWorld.Main?.currentLevel?.Node;
    }

    private IEnumerator<Wait> MoveInLevel()
    {
        var game = Master!.gamePtr;
        if (CanTapNext) yield return Wait.For(LeaveWinDialog());
        else if (game.IsGameFinish()) yield return Wait.For(TapIfVisible("Next"));
        else if (FindNodeToTap() is { } lesson) yield return Wait.For(Tap(lesson));
        else if (CanSwipe()) yield return Wait.For(FindWord(game));
    }

    private IEnumerator<Wait> LeaveWinDialog()
    {
        yield return Wait.For(Expect("the win", static () => !CanTapNext || NextButton!.Scale.X > 0.9f));
        yield return Wait.Seconds(1);
        if (CurrentDialog is not null || !CanTapNext) yield break;
        var isPostcardLevel = Stage.Scenes.Active == SceneNames.GoldPig;
        if (isPostcardLevel) day.CountOtherLevel();
        else if (!NewWinDialog.isLastLevel) day.CountReplay();
        // The map of the postcards opens the boxes that were won.
        if (isPostcardLevel && !IsPlayingPostcards) yield return Wait.For(Tap(Stage.World.FindDeep<NewWinDialog>()!.Node.FindDeep("Close")!));
        // The day is over, and ends on the map.
        else if (HasWonEnough) SceneLoader.LoadSceneAsync(SceneNames.Map);
        else yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the next scene", static () => !CanTapNext));
    }

    /// <summary>Swipes a word, or uses a hint instead. Now and then, the word is wrong or a bonus word.</summary>
    private IEnumerator<Wait> FindWord(BaseGame game)
    {
        if (ChooseWord(game) is not { } word) yield break;
        var hasLesson = game.Wheel.GetFixedAnswer() != "";
        if (!hasLesson && word.Answer.Length > 3 && RollOneIn(UsesManyHints ? 5 : 10) && game._skillManager.normalHint.Node.ActiveInHierarchy)
        {
            yield return Wait.For(UseHint(game._skillManager.normalHint));
            yield break;
        }
        var swipedWord = word.Answer;
        if (!hasLesson && game is not ButterFlyGame)
        {
            if (RollOneIn(WrongWordRate)) swipedWord = swipedWord[..^1];
            else if (RollOneIn(BonusWordRate) && GetBonusWords(4).ToArray() is { Length: > 0 } bonusWords) swipedWord = Stage.Random.Pick(bonusWords);
        }
        yield return Wait.For(Swipe(GetSwipePath(game.Wheel, swipedWord), framesBetween: 7));
        yield return Wait.Seconds(1.5f);
    }

    /// <summary>Uses a hint if the player can pay for it. Otherwise goes to the map if rewards can be collected there.</summary>
    private IEnumerator<Wait> UseHint(HintBase hint)
    {
        if (hint.Stock.Count > 0 || Player.CurrencyData.CurrentBalance >= hint.Stock.Price) yield return Wait.For(Tap(hint.hintButton));
        else if (HasQuestReward || HasEventReward)
        {
            // The level keeps the words that were found.
            SceneLoader.LoadSceneAsync(SceneNames.Map);
            yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map));
            hasSeenPopups = false;
        }
        else day.CountMissingHint();
        yield return Wait.Seconds(1);
    }

    /// <summary>Returns true with a probability of one in <paramref name="count"/>.</summary>
    private static bool RollOneIn(int count) => Stage.Random.Between(0, count) == 0;

    private IEnumerator<Wait> TapIfVisible(string name)
    {
        if (Stage.World.FindDeep(name) is { ActiveInHierarchy: true, RealAlpha: > 0.9f } node) yield return Wait.For(Tap(node));
    }
}
