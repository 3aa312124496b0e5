namespace Quillet.Desktop.Robots;

// Plays levels of the word games like a real player, with mistakes and hints.
internal partial class MonthRobot
{
    /// <summary>On average, the player swipes a wrong word instead of one word in seven.</summary>
    private const int WrongWordRate = 7;

    /// <summary>On average, the player swipes a bonus word instead of one word in twelve.</summary>
    private const int BonusWordRate = 12;

    /// <summary>The player uses a hint for one in so many long words: one in ten, and in every second month one in five.</summary>
    private int LongWordsPerHint
    {
        get
        {
            var month = (day.Number - 1) / 30;
            return month % 2 == 1 ? 5 : 10;
        }
    }

    private IEnumerator<Wait> MoveInLevel()
    {
        var game = CurrentGame!;
        if (CanTapNext) yield return Wait.For(LeaveWinDialog());
        else if (game.IsGameFinish()) yield return Wait.For(TapIfVisible("Next"));
        else if (FindNodeToTap() is { } tutorial) yield return Wait.For(Tap(tutorial));
        else if (CanSwipe()) yield return Wait.For(PlayNextWord(game));
    }

    private IEnumerator<Wait> LeaveWinDialog()
    {
        yield return Wait.For(Expect("the win", static () => !CanTapNext || NextButton!.Scale.X > 0.9f));
        yield return Wait.Seconds(1);
        if (CurrentDialog is not null || !CanTapNext) yield break;
        var isPostcardLevel = Stage.Scenes.Active == SceneNames.GoldPig;
        if (isPostcardLevel) day.CountOtherLevel();
        else if (!NewWinDialog.isLastLevel) day.CountReplay();
        if (isPostcardLevel && !IsPlayingPostcards)
        {
            // Close the win dialog to return to the map of the postcards. The gift boxes that the player has won open there.
            yield return Wait.For(Tap(Stage.World.FindDeep<NewWinDialog>()!.Node.FindDeep("Close")!));
        }
        else if (HasWonEnough) SceneLoader.LoadSceneAsync(SceneNames.Map);
        else yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the next scene", static () => !CanTapNext));
    }

    /// <summary>Swipes a missing word, or uses a hint. Sometimes swipes a wrong word or a bonus word instead, like a real player.</summary>
    private IEnumerator<Wait> PlayNextWord(BaseGame game)
    {
        if (ChooseWord(game) is not { } word) yield break;
        var hasTutorial = game.Wheel.GetFixedAnswer() != "";
        var hint = game._skillManager.normalHint;
        if (!hasTutorial && word.Answer.Length > 3 && RollOneIn(LongWordsPerHint) && hint.Node.ActiveInHierarchy)
        {
            yield return Wait.For(UseHint(hint));
            yield break;
        }
        var canSwipeOtherWords = !hasTutorial && game is not ButterFlyGame;
        var swipedWord = canSwipeOtherWords ? ReplaceSometimes(word.Answer) : word.Answer;
        yield return Wait.For(Swipe(GetSwipePath(game.Wheel, swipedWord), framesBetween: 7));
        yield return Wait.Seconds(1.5f);
    }

    /// <summary>Usually returns the given word, but sometimes a wrong word or a bonus word instead.</summary>
    private static string ReplaceSometimes(string word)
    {
        if (RollOneIn(WrongWordRate)) return word[..^1];
        if (!RollOneIn(BonusWordRate)) return word;
        var bonusWords = GetBonusWords(length: 4).ToArray();
        return bonusWords.Length > 0 ? Stage.Random.Pick(bonusWords) : word;
    }

    /// <summary>Uses a hint if the player can pay for it. Otherwise, returns to the map if there are rewards to collect.</summary>
    private IEnumerator<Wait> UseHint(HintBase hint)
    {
        if (hint.Stock.Count > 0 || CoinBalance >= hint.Stock.Price) yield return Wait.For(Tap(hint.hintButton));
        else if (HasQuestReward || EventPanel.HasUnclaimedReward)
        {
            // The words that were found so far are still there when the player returns to the level.
            SceneLoader.LoadSceneAsync(SceneNames.Map);
            yield return Wait.For(ExpectScene(SceneNames.Map));
            ExpectPopupsAgain();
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
