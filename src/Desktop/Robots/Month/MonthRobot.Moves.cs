using Quillet.Game.Postcards;

namespace Quillet.Desktop.Robots;

// Decides what the robot does next, depending on what is on the screen.
internal partial class MonthRobot
{
    /// <summary>On average, one swipe in 12 is a bonus word, and one in 7 is a wrong word.</summary>
    private const int BonusWordRate = 12, WrongWordRate = 7;

    /// <summary>Whether the robot has already waited for dialogs that open by themselves on the map.</summary>
    private bool hasSeenPopups;

    private static MapSidebar? Sidebar => Stage.World.FindDeep<MapSidebar>();

    /// <summary>The player uses a hint for one in so many long words: one in ten, and in every second month one in five.</summary>
    private int LongWordsPerHint
    {
        get
        {
            var month = (day.Number - 1) / 30;
            return month % 2 == 1 ? 5 : 10;
        }
    }

    private static bool HasQuestReward =>
        Quests.HasDailyFinished() || Quests.HasQuestFinished() || Quests.HolidayQuestController?.HasTaskItemWaitClaim > 0;

    private static bool HasEventReward => EventPanel.VisibleQuests.Any(static quest => quest.EventQuestItemFinished());

    /// <summary>Makes the robot wait again for dialogs that open by themselves on the map.</summary>
    protected void ExpectPopupsAgain() => hasSeenPopups = false;

    /// <summary>Does the next thing that a player would do: closes an ad, answers a dialog, follows a tutorial, or plays on.</summary>
    protected IEnumerator<Wait> MakeMove()
    {
        if (IsCurtainClosed) return DoNothing();
        if (TestAdLibrary.IsShowing && Stage.Persistent.FindDeep("Close") is { } closeAdButton) return Tap(closeAdButton);
        // The settings can open by mistake if a dialog closes just before the robot presses Escape.
        if (StaticUI.Instance.IsSettingShowing()) return StaticUI.Instance.IsSettingAnimPlaying() ? DoNothing() : Press(Key.Escape);
        if (CurrentDialog is { } dialog) return !dialog.isAnimPlaying && dialog.IsShowing() ? AnswerDialog(dialog) : DoNothing();
        if ((Stage.World.FindDeep("SubGuide") ?? MapTutorial) is { } tutorial) return Tap(tutorial);
        return Stage.Scenes.Active switch
        {
            SceneNames.Login => Tap(Stage.World.FindDeep("Play")!),
            SceneNames.Map => MoveOnMap(),
            SceneNames.ButterflyMap or SceneNames.HolidayMap => MoveOnButterflyMap(),
            SceneNames.Tile => MoveInPuzzleGame(),
            SceneNames.GoldPigMap => MoveOnPostcardMap(),
            _ => Master is null ? DoNothing() : MoveInLevel(),
        };
    }

    /// <summary>Taps a button of the dialog. Collects gifts, but never buys anything.</summary>
    private IEnumerator<Wait> AnswerDialog(Dialog dialog)
    {
        var buttons = GetTappableButtons(dialog.Node).ToList();
        if (dialog is ButterFlyWinDialog) day.CountOtherLevel();
        var answer = ChooseAnswer(dialog, buttons);
        if (answer is not null) yield return Wait.For(Tap(answer));
        else
        {
            // Some dialogs close by themselves. Wait before pressing Escape, which would open the settings if no dialog is left.
            yield return Wait.Seconds(4);
            if (CurrentDialog == dialog) yield return Wait.For(Press(Key.Escape));
        }
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Returns the dialog's button that the robot should tap, or null if there is none.</summary>
    private Button? ChooseAnswer(Dialog dialog, List<Button> buttons)
    {
        // Leave this game if the robot has already played it enough today.
        if (dialog is ButterFlyGameStartDialog && HasFinishedOtherGame && FindButton("Close") is { } leave) return leave;
        // Give up the lost level, unless the button costs something.
        if (dialog is ButterflyGiveUpDialog && FindButton("Yes") is { } giveUp && giveUp.FindDeep("Price") is null) return giveUp;
        // Give the game five stars.
        if (buttons.Find(static button => button is Toggle { Name: "Star5", IsOn: false }) is { } star) return star;
        // Take the coins from the coin jar if that is free.
        if (FindButton("Open") is { } open) return open;
        // Close dialogs that the robot isn't interested in, such as offers and the help.
        var isDeclined = dialog is TournamentDialog or WeekRankChangeNameDialog or MailGiftDialog or WebDialog
            || buttons.Exists(static button => button is PriceButton or { Name: "Buy" });
        if (isDeclined && FindButton("Close") is { } decline) return decline;
        return buttons.FindLast(ContinuesForFree) ?? FindButton("Close");

        static bool ContinuesForFree(Button button) => button is not PriceButton && button.Name is not ("Video" or "Close" or "Buy");

        Button? FindButton(string name) => buttons.Find(button => button.Name == name);
    }

    private IEnumerator<Wait> MoveOnMap()
    {
        if (Stage.World.FindDeep<MapActivityCanvas>() is { isShowing: true })
        {
            // The panel of an activity closes by itself after it has paid a reward. Only close it if it is still open after two seconds.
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
            // Wait for dialogs that open by themselves when the map has loaded.
            yield return Wait.Seconds(4);
            hasSeenPopups = true;
        }
        else if (FindNextNode() is { } nextNode)
        {
            // `FindNextNode` returns the map itself if the player has won all levels. In that case, play a random old level again.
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

    /// <summary>
    /// Taps today's puzzle, the postcards or a reward in the panel at the side of the map. Closes the panel if it contains none of them.
    /// </summary>
    private IEnumerator<Wait> MoveInSidebar()
    {
        if (FindActiveNode("Today") is { } today && day.OtherGame == DailyGame && !HasFinishedOtherGame)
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
        // Scroll to the button, which may be outside the visible part of the list.
        Sidebar?.Node.FindDeep<Scroller>()?.ScrollTo(button);
        yield return Wait.Frame;
        yield return Wait.For(Tap(button));

        // A green button means that the reward of a quest can be collected.
        static Button? FindRewardButton() =>
            GetActiveNodes<QuestRow>(Stage.World).FirstOrDefault(static row => row.Button.Picture == Theme.Green.Small)?.Button;
    }

    /// <summary>
    /// Returns what to tap next on the map: a reward, another game, or the next level. Returns the map itself if all levels are won. Null if the
    /// robot has played enough today.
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
        var game = CurrentGame!;
        if (CanTapNext) yield return Wait.For(LeaveWinDialog());
        else if (game.IsGameFinish()) yield return Wait.For(TapIfVisible("Next"));
        else if (FindNodeToTap() is { } tutorial) yield return Wait.For(Tap(tutorial));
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
        // Close the win dialog to return to the map of the postcards. The gift boxes that the player has won open there.
        var winDialog = Stage.World.FindDeep<NewWinDialog>()!.Node;
        if (isPostcardLevel && !IsPlayingPostcards) yield return Wait.For(Tap(winDialog.FindDeep("Close")!));
        // The robot has won enough levels today, so return to the map.
        else if (HasWonEnough) SceneLoader.LoadSceneAsync(SceneNames.Map);
        else yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the next scene", static () => !CanTapNext));
    }

    /// <summary>Swipes a missing word, or uses a hint. Sometimes swipes a wrong word or a bonus word instead, like a real player.</summary>
    private IEnumerator<Wait> FindWord(BaseGame game)
    {
        if (ChooseWord(game) is not { } word) yield break;
        var hasTutorial = game.Wheel.GetFixedAnswer() != "";
        var hint = game._skillManager.normalHint;
        if (!hasTutorial && word.Answer.Length > 3 && RollOneIn(LongWordsPerHint) && hint.Node.ActiveInHierarchy)
        {
            yield return Wait.For(UseHint(hint));
            yield break;
        }
        var swipedWord = word.Answer;
        if (!hasTutorial && game is not ButterFlyGame)
        {
            if (RollOneIn(WrongWordRate)) swipedWord = swipedWord[..^1];
            else if (RollOneIn(BonusWordRate))
            {
                var bonusWords = GetBonusWords(length: 4).ToArray();
                if (bonusWords.Length > 0) swipedWord = Stage.Random.Pick(bonusWords);
            }
        }
        yield return Wait.For(Swipe(GetSwipePath(game.Wheel, swipedWord), framesBetween: 7));
        yield return Wait.Seconds(1.5f);
    }

    /// <summary>Uses a hint if the player can pay for it. Otherwise, returns to the map if there are rewards to collect.</summary>
    private IEnumerator<Wait> UseHint(HintBase hint)
    {
        if (hint.Stock.Count > 0 || CoinBalance >= hint.Stock.Price) yield return Wait.For(Tap(hint.hintButton));
        else if (HasQuestReward || HasEventReward)
        {
            // The words that were found so far are still there when the player returns to the level.
            SceneLoader.LoadSceneAsync(SceneNames.Map);
            yield return Wait.For(ExpectScene(SceneNames.Map));
            hasSeenPopups = false;
        }
        else day.CountMissingHint();
        yield return Wait.Seconds(1);
    }

    /// <summary>Returns true with a probability of 1 to <paramref name="count"/>.</summary>
    private static bool RollOneIn(int count) => Stage.Random.Between(0, count) == 0;

    private IEnumerator<Wait> TapIfVisible(string name)
    {
        if (Stage.World.FindDeep(name) is { ActiveInHierarchy: true, RealAlpha: > 0.9f } node) yield return Wait.For(Tap(node));
    }
}
