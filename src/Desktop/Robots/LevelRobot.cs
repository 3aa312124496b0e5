namespace Quillet.Desktop.Robots;

/// <summary>A robot that plays levels of the word game.</summary>
internal abstract class LevelRobot : Robot
{
    /// <summary>In real seconds.</summary>
    private const float MaxEnterDuration = 60;

    protected static LevelMaster? Master => LevelMaster.Instance;
    protected static DataManager Player => AppFacade.Instance.GetDataManager;
    protected static UserGuid Guide => Master!.userGuide!;
    protected static Button? NextButton => Stage.World.FindDeep<NewWinDialog>()?.NextButton;

    protected static bool CanTapNext => NextButton is { ActiveInHierarchy: true, Interactable: true, RealAlpha: > 0.9f };

    /// <summary>Whether the level and its letter wheel are fully visible.</summary>
    protected static bool HasLevelAppeared() =>
        Master?.gamePtr is { wordList.Count: > 0, forbidenCtrlCover.Active: false } game && !game.IsGameFinish()
        && game.Wheel is { IsShuffling: false, lineDrawer.Node.ActiveInHierarchy: true, Node.RealAlpha: > 0.95f } pan
        && pan.panLettersList.TrueForAll(static letter => letter.Node.Scale.X > 0.8f);

    protected static bool CanSwipe() =>
        HasLevelAppeared() && Master!.gamePtr.Wheel.lineDrawer.canControl && !TestAdLibrary.IsShowing;

    /// <summary>Whether the curtain of a scene change is closed. Must not be called before the game has created it.</summary>
    private static bool IsCurtainClosed => StaticUI.Instance.halloweenMapLoading.Inloading;

    protected static Node? FindPrivacyButton() =>
        DialogController.Instance?.Current is PrivacyPolicyDialog { isAnimPlaying: false } page ? page.Node.FindDeep("Continue") : null;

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
                    + $"past {DialogController.Instance?.Current?.Node.Path ?? string.Join(", ", Stage.Input.LockReasons)}");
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
        var before = Master;
        TestLevel.Open($"{level}");
        yield return Wait.For(Expect($"level {level}", () => Master != before && HasLevelAppeared()));
        yield return Wait.Seconds(1.5f);
        while (FindNodeToTap() is { } guidedNode)
        {
            if (DialogController.Instance?.Current is { } dialog) dialog.Close();
            else yield return Wait.For(Tap(guidedNode));
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Returns the button that closes the current dialog, such as an offer, or null.</summary>
    private static Node? FindDialogButton() => DialogController.Instance?.Current is { } dialog
        ? dialog.Node.FindDeep("Close") ?? dialog.Node.FindDeep("Continue") ?? dialog.Node.FindDeep("Collect")
        : null;

    /// <summary>Returns the newest level on the map, or what covers it and has to be tapped first, or null while neither can be tapped.</summary>
    private static Node? FindNodeOnMap()
    {
        if (Stage.World.FindDeep("SubGuide") is { } guide) return guide;
        if (FindDialogButton() is { } button) return button;
        // A tap anywhere closes this guide.
        if (Stage.World.FindDeep(nameof(HalloweenGuid)) is { } pointing) return pointing;
        if (Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } bar && bar.Node.FindDeep("Close") is { } close) return close;
        return MapWorld.Main?.currentLevel?.Node is { } level && Picking.FindFrontMost(GetScreenPosition(level)) == level ? level : null;
    }

    /// <summary>Whether a dialog, a side panel or a guide covers the map.</summary>
    protected static bool HasPopup => DialogController.Instance?.Current is not null
        || Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 }
        || Stage.World.FindDeep(nameof(HalloweenGuid)) is not null;

    /// <summary>Closes what opens by itself, until nothing more has opened for some seconds or the condition is met.</summary>
    protected IEnumerator<Wait> ClosePopups(Func<bool>? awaited = null)
    {
        for (var quietSeconds = 0; quietSeconds < 4; quietSeconds++)
        {
            yield return Wait.Seconds(1);
            if (awaited?.Invoke() == true) yield break;
            if (!HasPopup) continue;
            quietSeconds = -1;
            // Dialogs without a button to close them, such as the wheel, have another one to tap.
            if (DialogController.Instance?.Current is { isAnimPlaying: false } dialog
                && GetActiveNodes<Button>(dialog.Node).Where(static button => button is { ActiveInHierarchy: true, Interactable: true })
                    .MaxBy(static button => button.Name is "Close" or "Continue") is { } button)
            {
                yield return Wait.For(Tap(button));
            }
            else if (Stage.World.FindDeep(nameof(HalloweenGuid)) is { } guide) yield return Wait.For(Tap(guide));
            else if (Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } bar && bar.Node.FindDeep("Close") is { } close) yield return Wait.For(Tap(close));
        }
    }

    /// <summary>Returns the node that the current dialog or lesson asks the player to tap, or null.</summary>
    protected static Node? FindNodeToTap()
    {
        if (DialogController.Instance?.Current is { } dialog)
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
            yield return Wait.For(Expect("a free wheel", static () => CanSwipe() || FindNodeToTap() is not null || CanTapNext));
            if (FindNodeToTap() is not { } guidedNode) continue;
            yield return Wait.For(Tap(guidedNode));
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Swipes a word until it is found, or returns if a lesson asks for another word.</summary>
    protected IEnumerator<Wait> SwipeWord(Word word)
    {
        for (var failures = 0; !word.hasFind;)
        {
            yield return Wait.For(PrepareToSwipe());
            if (word.hasFind) break;
            var game = Master!.gamePtr;
            yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
            // A dialog or a lesson may have interrupted the swipe.
            if (word.hasFind || !CanSwipe() || FindNodeToTap() is not null) continue;
            // The wheel only accepts the word of a lesson.
            if (game.Wheel.GetFixedAnswer() is not "" and var guidedWord && guidedWord != word.Answer) yield break;
            // At high speed a dialog can open and close during a swipe, so try again.
            failures++;
            if (failures < 3) continue;
            Fail($"'{word.Answer}' was swiped on {game.gameLevelData.Letters}, but not found");
            yield break;
        }
    }

    /// <summary>Returns the positions of the word's letters on the wheel. Each letter of the wheel is used once.</summary>
    protected static List<Vec2> GetSwipePath(Pan pan, string word)
    {
        var free = pan.panLettersList.ToList();
        var path = new List<Vec2>();
        foreach (var character in word)
        {
            var letter = free.First(letter => letter.Letter[0] == character);
            free.Remove(letter);
            path.Add(GetScreenPosition(letter.Node));
        }
        return path;
    }

    /// <summary>Buys a product directly, without opening the shop.</summary>
    protected IEnumerator<Wait> Buy(string product)
    {
        PurchaserManager.Buy(Player.BusinessData.ConfigData.IapStore!.GetIapItemById(product)!);
        var buy = Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!;
        while (PurchaserManager.IsBuying) yield return Wait.For(Tap(buy));
    }

    /// <summary>Wins the level by submitting all words directly, without swipes.</summary>
    protected IEnumerator<Wait> Win()
    {
        var game = Master!.gamePtr;
        while (game.FindAnUnSolvedAnswer() is not "" and var word && !game.IsGameFinish())
        {
            game.AnswerCheckQueue(word);
            yield return Wait.Seconds(0.2f);
        }
        yield return Wait.For(WaitForWin());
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
            yield return Wait.For(Expect(what, () => condition() || DialogController.Instance?.Current is { isAnimPlaying: false }));
            if (DialogController.Instance?.Current is not null && FindNodeToTap() is { } nextNode) yield return Wait.For(Tap(nextNode));
        }
    }

    /// <summary>Waits for the win dialog, and continues with the next level unless this was the last one to play.</summary>
    protected IEnumerator<Wait> FinishLevel(bool last)
    {
        yield return Wait.For(WaitForWin());
        yield return Wait.For(TakeScreenshot("won"));
        if (last) yield break;
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the next level", static () => !CanTapNext));
    }

    /// <summary>During a holiday, films the notice about its tasks on the win dialog.</summary>
    protected IEnumerator<Wait> FilmHolidayNotice()
    {
        for (var moment = 0; moment < 6 && AppFacade.Instance.GetEventQuestManager.HolidayQuestController is { SecondsLeft: > 0 }; moment++)
        {
            yield return Wait.Seconds(0.7f);
            yield return Wait.For(TakeScreenshot("notice"));
        }
    }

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
        var letters = Master!.gamePtr.gameLevelData.Letters;
        var answers = Master.gamePtr.wordList.Select(static word => word.Answer).ToHashSet();
        return GetArrangements("", letters, length).Distinct().Where(word => !answers.Contains(word) && Player.BonusData.IsExitInBonusWords(word));
    }

    /// <summary>Returns all strings of this length that begin with <paramref name="start"/> and continue with the remaining letters.</summary>
    private static IEnumerable<string> GetArrangements(string start, string remaining, int length)
    {
        if (start.Length == length) return [start];
        return Enumerable.Range(0, remaining.Length).SelectMany(i => GetArrangements(start + remaining[i], remaining.Remove(i, 1), length));
    }
}
