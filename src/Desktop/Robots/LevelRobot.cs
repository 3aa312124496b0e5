namespace Quillet.Desktop.Robots;

/// <summary>A robot that plays levels of the word game.</summary>
internal abstract class LevelRobot : Robot
{
    /// <summary>In real seconds.</summary>
    private const float MaxEnterDuration = 60;

    protected static LevelMaster? Master => LevelMaster.instance;
    protected static DataManager Player => AppFacade.Instance.GetDataManager;
    protected static UserGuid Guide => Master!.userGuide!;
    protected static SceneLoadManager SceneLoader => AppFacade.Instance.GetSceneLoadManager;
    protected static Dialog? CurrentDialog => DialogController.instance?.current;
    /// <summary>The guide that points to something on the map, or null. A tap anywhere closes it.</summary>
    protected static Node? MapGuide => Stage.World.FindDeep(nameof(HalloweenGuid));
    /// <summary>Whether the curtain of a scene change is closed. Must not be called before the game has created it.</summary>
    protected static bool IsCurtainClosed => StaticUI.Instance.halloweenMapLoading.Inloading;
    /// <summary>The button of the win dialog that leads to the next level. Null until the first win.</summary>
    protected static Button? NextButton => Stage.World.FindDeep<NewWinDialog>()?.NextButton;
    /// <summary>Whether the level is won, and the win dialog has fully appeared.</summary>
    protected static bool CanTapNext => NextButton is { ActiveInHierarchy: true, Interactable: true, RealAlpha: > 0.9f };

    /// <summary>Whether the level and its letter wheel are fully visible.</summary>
    protected static bool HasLevelAppeared() =>
        Master?.gamePtr is { wordList.Count: > 0, forbidenCtrlCover.Active: false } game && !game.IsGameFinish()
        && game._pan is { IsShuffling: false, lineDrawer.Node.ActiveInHierarchy: true, Node.RealAlpha: > 0.95f } pan
        && pan.panLettersList.TrueForAll(static letter => letter.Node.Scale.X > 0.8f);

    protected static bool CanSwipe() =>
        HasLevelAppeared() && Master!.gamePtr._pan.lineDrawer.canControl && !TestAdLibrary.IsShowing;

    protected static Node? FindPrivacyButton() =>
        CurrentDialog is PrivacyPolicyDialog { isAnimPlaying: false } page ? page.Node.FindDeep("Continue") : null;

    /// <summary>Goes from any scene into the newest level, or to its win dialog if the level was left after its last word.</summary>
    protected IEnumerator<Wait> EnterNewestLevel()
    {
        var deadline = TimeoutClock + MaxEnterDuration;
        while (!HasLevelAppeared() && !CanTapNext)
        {
            if (TimeoutClock > deadline)
            {
                yield return Wait.For(TakeScreenshot("stuck"));
                Fail($"no way led into a level from {Stage.Scenes.Active}, "
                    + $"past {CurrentDialog?.Node.Path ?? string.Join(", ", Stage.Input.LockReasons)}");
            }
            var nextNode = FindPrivacyButton() ?? Stage.Scenes.Active switch
            {
                SceneNames.Login when !IsCurtainClosed => FindDialogButton() ?? Stage.World.FindDeep("Play"),
                SceneNames.Map when !IsCurtainClosed => FindNodeOnMap(),
                _ => null,
            };
            if (nextNode is not null) yield return Wait.For(Tap(nextNode));
            yield return Wait.Seconds(0.1f);
        }
    }

    /// <summary>Opens a level as if the player had won all levels before it.</summary>
    protected IEnumerator<Wait> JumpToLevel(int level)
    {
        yield return Wait.For(EnterNewestLevel());
        TestLevel.Open($"{level}");
        yield return Wait.Seconds(1);
    }

    /// <summary>Loads the map at once, without the curtain of a scene change.</summary>
    protected IEnumerator<Wait> LoadMap()
    {
        SceneLoader.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => MapWorld.main?.currentLevel is not null));
    }

    /// <summary>Changes the player's newest level, without opening it.</summary>
    protected static void SetNewestLevel(int level)
    {
        var levels = Player.LevelData;
        (levels.UnlockedWorld, levels.UnlockedSubWorld, levels.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);
    }

    /// <summary>Marks all guides of the map as seen, and the daily gifts as collected.</summary>
    protected static void SkipMapGuides()
    {
        var guides = Player.GuideData;
        guides.ButterflyEnterBtnClicked.Value = guides.Quests.Value = guides.Events.Value = true;
        Player.PlayerData.MapDailyGuidIsShowed = true;
        Player.PlayerData.LastDailySignClaimDate = new(2100, 1, 1);
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
    }

    /// <summary>Opens another level, and closes its dialogs and lessons.</summary>
    protected IEnumerator<Wait> OpenLevel(int level)
    {
        var previousMaster = Master;
        TestLevel.Open($"{level}");
        yield return Wait.For(Expect($"level {level}", () => Master != previousMaster && HasLevelAppeared()));
        yield return Wait.Seconds(1.5f);
        while (FindNodeToTap() is { } guidedNode)
        {
            if (CurrentDialog is { } dialog) dialog.Close();
            else yield return Wait.For(Tap(guidedNode));
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Returns the button that closes the current dialog, such as an offer, or null.</summary>
    private static Node? FindDialogButton() => CurrentDialog is { } dialog
        ? dialog.Node.FindDeep("Close") ?? dialog.Node.FindDeep("Continue") ?? dialog.Node.FindDeep("Collect")
        : null;

    /// <summary>Returns the newest level on the map, or what covers it and has to be tapped first, or null while neither can be tapped.</summary>
    private static Node? FindNodeOnMap()
    {
        var cover = Stage.World.FindDeep("SubGuide") ?? FindDialogButton() ?? MapGuide ?? OpenSidebar?.Node.FindDeep("Close");
        if (cover is not null) return cover;
        return MapWorld.main?.currentLevel?.Node is { } level && Picking.FindFrontMost(GetScreenPosition(level)) == level ? level : null;
    }

    private static MapSidebar? OpenSidebar => Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } sidebar ? sidebar : null;

    /// <summary>Whether a dialog, a side panel or a guide covers the map.</summary>
    protected static bool HasPopup => CurrentDialog is not null || OpenSidebar is not null || MapGuide is not null;

    /// <summary>Closes what opens by itself, until nothing more has opened for some seconds or the condition is met.</summary>
    protected IEnumerator<Wait> ClosePopups(Func<bool>? isDone = null)
    {
        for (var quietSeconds = 0; quietSeconds < 4; quietSeconds++)
        {
            yield return Wait.Seconds(1);
            if (isDone?.Invoke() == true) yield break;
            if (!HasPopup) continue;
            quietSeconds = -1;
            if ((FindAnyDialogButton() ?? MapGuide ?? OpenSidebar?.Node.FindDeep("Close")) is { } node) yield return Wait.For(Tap(node));
        }

        // Dialogs without a button to close them, such as the wheel, have another one to tap.
        static Node? FindAnyDialogButton() => CurrentDialog is { isAnimPlaying: false } dialog
            ? GetTappableButtons(dialog.Node).MaxBy(static button => button.Name is "Close" or "Continue")
            : null;
    }

    /// <summary>Returns the node that the current dialog or lesson asks the player to tap, or null.</summary>
    protected static Node? FindNodeToTap()
    {
        if (CurrentDialog is { } dialog)
        {
            var card = dialog.Node.FindDeep<Card>()!;
            // Closes dialogs that sell something or ask for a rating or an address. Dialogs without buttons close with a tap on them.
            return dialog is ShopBaseDialog or RateDialog or MailGiftDialog
                ? card.Find("Close")
                : card.Children.OfType<Button>().LastOrDefault(static button => button.Active) ?? (Node)card;
        }
        var game = Master!.gamePtr;
        if (game._skillManager.specificHint.isActive) return game.GetUnShowedCells()[0].Node;
        return Guide.Node.FindDeep("GotIt") ?? Guide.Node.FindDeep("GuideButton");
    }

    /// <summary>
    /// Waits until words can be swiped, and follows dialogs and lessons that come before. It also returns if the level is won already: it may
    /// have been left after its last word, or the hint of a lesson has completed it.
    /// </summary>
    protected IEnumerator<Wait> PrepareToSwipe()
    {
        yield return Wait.For(Expect("a level", static () => HasLevelAppeared() || CanTapNext));
        while (!CanTapNext && (!CanSwipe() || FindNodeToTap() is not null))
        {
            yield return Wait.For(Expect("a free letter wheel", static () => CanSwipe() || FindNodeToTap() is not null || CanTapNext));
            if (FindNodeToTap() is not { } guidedNode) continue;
            yield return Wait.For(Tap(guidedNode, pause: 1));
        }
    }

    /// <summary>Swipes a word until it is found, or returns if a lesson asks for another word.</summary>
    protected IEnumerator<Wait> SwipeWord(Word word)
    {
        var failures = 0;
        while (!word.hasFind)
        {
            yield return Wait.For(PrepareToSwipe());
            if (word.hasFind) break;
            var game = Master!.gamePtr;
            yield return Wait.For(Swipe(GetSwipePath(game._pan, word.answer)));
            // A dialog or a lesson may have interrupted the swipe.
            if (word.hasFind || !CanSwipe() || FindNodeToTap() is not null) continue;
            // The wheel only accepts the word of a lesson.
            if (game._pan.GetFixedAnswer() is not "" and var guidedWord && guidedWord != word.answer) yield break;
            // At high speed a dialog can open and close during a swipe, so try again.
            failures++;
            if (failures < 3) continue;
            Fail($"'{word.answer}' was swiped on {game.gameLevelData.word}, but not found");
            yield break;
        }
    }

    /// <summary>Returns the word that a lesson asks for, or else the missing word with the most butterflies. Null if all words are found.</summary>
    protected static Word? ChooseWord(BaseGame game)
    {
        var guidedWord = game._pan.GetFixedAnswer();
        var missingWords = game.GetUnFinishWord();
        return missingWords.Find(word => word.answer == guidedWord) ?? missingWords.MaxBy(CountButterflies);
    }

    protected static int CountButterflies(Word word) => word.cellList.Count(static cell => cell.butterFly is not null);

    /// <summary>Returns the positions of the word's letters on the wheel. Each letter of the wheel is used once.</summary>
    protected static List<Vec2> GetSwipePath(Pan pan, string word)
    {
        var unusedLetters = pan.panLettersList.ToList();
        var path = new List<Vec2>();
        foreach (var character in word)
        {
            var letter = unusedLetters.First(letter => letter.letter[0] == character);
            unusedLetters.Remove(letter);
            path.Add(GetScreenPosition(letter.Node));
        }
        return path;
    }

    /// <summary>Buys a product directly, without opening the shop.</summary>
    protected IEnumerator<Wait> Buy(string productId)
    {
        PurchaserManager.Buy(Player.BusinessData.ConfigData.IapStore!.GetIapItemById(productId)!);
        var confirmButton = FindConfirmPurchaseButton();
        while (PurchaserManager.IsBuying) yield return Wait.For(Tap(confirmButton));
    }

    protected static Node FindConfirmPurchaseButton() => Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!;

    /// <summary>Wins the level by submitting all words directly, without swipes.</summary>
    protected IEnumerator<Wait> Win()
    {
        yield return Wait.For(SubmitAllWords());
        yield return Wait.For(WaitForWin());
    }

    protected static IEnumerator<Wait> SubmitAllWords()
    {
        var game = Master!.gamePtr;
        while (game.FindAnUnSolvedAnswer() is not "" and var word && !game.IsGameFinish())
        {
            game.AnswerCheckQueue(word);
            yield return Wait.Seconds(0.2f);
        }
    }

    private IEnumerator<Wait> WaitForWin()
    {
        yield return Wait.For(ExpectAfterDialogs("the win", static () => CanTapNext && NextButton!.Scale.X > 0.9f));
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Waits for a condition after the end of a level, and closes dialogs that open before, such as the coin jar.</summary>
    protected IEnumerator<Wait> ExpectAfterDialogs(string what, Func<bool> condition)
    {
        while (!condition())
        {
            yield return Wait.For(Expect(what, () => condition() || CurrentDialog is { isAnimPlaying: false }));
            if (CurrentDialog is not null && FindNodeToTap() is { } nextNode) yield return Wait.For(Tap(nextNode));
        }
    }

    protected IEnumerator<Wait> ExpectDialog(string what, DialogType dialogType) =>
        Expect(what, () => DialogController.instance?.IsDialogShowing(dialogType) == true);

    /// <summary>Waits for the win dialog, and continues with the next level unless this was the last one to play.</summary>
    protected IEnumerator<Wait> FinishLevel(bool isLast)
    {
        yield return Wait.For(WaitForWin());
        yield return Wait.For(TakeScreenshot("won"));
        if (isLast) yield break;
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the next level", static () => !CanTapNext));
    }

    /// <summary>During a holiday, films the notice about its tasks on the win dialog.</summary>
    protected IEnumerator<Wait> FilmHolidayNotice()
    {
        if (AppFacade.Instance.GetEventQuestManager.HolidayQuestController is { SecondsLeft: > 0 })
            yield return Wait.For(Film("notice", frames: 6, pause: 0.7f));
    }

    protected static IEnumerable<Button> GetTappableButtons(Node root) =>
        GetActiveNodes<Button>(root).Where(static button => button is { ActiveInHierarchy: true, Interactable: true });

    protected static IEnumerable<T> GetActiveNodes<T>(Node root) where T : Node
    {
        foreach (var child in root.Children)
        {
            if (!child.Active) continue;
            if (child is T found) yield return found;
            foreach (var deeper in GetActiveNodes<T>(child)) yield return deeper;
        }
    }

    /// <summary>Returns bonus words: words of this length that the level's letters can form, but that aren't answers.</summary>
    protected static IEnumerable<string> GetBonusWords(int length)
    {
        var letters = Master!.gamePtr.gameLevelData.word;
        var answers = Master.gamePtr.wordList.Select(static word => word.answer).ToHashSet();
        return GetPermutations("", letters, length).Distinct().Where(word => !answers.Contains(word) && Player.BonusData.IsExitInBonusWords(word));
    }

    /// <summary>Returns all strings of this length that begin with <paramref name="start"/> and continue with the remaining letters.</summary>
    private static IEnumerable<string> GetPermutations(string start, string remaining, int length)
    {
        if (start.Length == length) return [start];
        return Enumerable.Range(0, remaining.Length).SelectMany(i => GetPermutations(start + remaining[i], remaining.Remove(i, 1), length));
    }
}
