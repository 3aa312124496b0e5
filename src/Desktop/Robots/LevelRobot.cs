namespace Quillet.Desktop.Robots;

/// <summary>A robot that plays levels of the word game.</summary>
internal abstract class LevelRobot : Robot
{
    private const float LongestWay = 60;

    protected static LevelMaster? Master => LevelMaster.instance;
    protected static DataManager Player => AppFacade.Instance.GetDataManager;
    protected static UserGuid Guide => Master!.userGuide!;
    protected static Button? NextButton => Stage.World.FindDeep<NewWinDialog>()?.NextButton;

    protected static bool CanTapNext => NextButton is { ActiveInHierarchy: true, Interactable: true, RealAlpha: > 0.9f };

    /// <summary>A player waits too until the wheel is there to see.</summary>
    protected static bool HasLevelAppeared() =>
        Master?.gamePtr is { wordList.Count: > 0, forbidenCtrlCover.Active: false } game && !game.IsGameFinish()
        && game._pan is { IsShuffling: false, lineDrawer.Node.ActiveInHierarchy: true, Node.RealAlpha: > 0.95f } pan
        && pan.panLettersList.TrueForAll(static letter => letter.Node.Scale.X > 0.8f);

    protected static bool CanSwipe() =>
        HasLevelAppeared() && Master!.gamePtr._pan.lineDrawer.canControl && !TestAdLibrary.IsShowing;

    /// <summary>Whether the curtain is closed. Not to be asked before the game has made it.</summary>
    private static bool Changing => StaticUI.Instance.halloweenMapLoading.Inloading;

    protected static Node? FindPrivacyButton() =>
        DialogController.instance?.current is PrivacyPolicyDialog { isAnimPlaying: false } page ? page.Node.FindDeep("Continue") : null;

    /// <summary>From wherever the way leads over now into the newest level, or to its win if it was left complete.</summary>
    protected IEnumerator<Wait> EnterLevel()
    {
        var until = TimeoutClock + LongestWay;
        while (!HasLevelAppeared() && !CanTapNext)
        {
            if (TimeoutClock > until)
            {
                yield return Wait.For(TakeScreenshot("stuck"));
                Fail($"no way led into a level from {Stage.Scenes.Active}, "
                    + $"past {DialogController.instance?.current?.Node.Path ?? string.Join(", ", Stage.Input.LockReasons)}");
            }
            var door = FindPrivacyButton() ?? Stage.Scenes.Active switch
            {
                SceneNames.Login when !Changing => WayOut() ?? Stage.World.FindDeep("Play"),
                SceneNames.Map when !Changing => OnMap(),
                _ => null,
            };
            if (door is not null) yield return Wait.For(Tap(door));
            yield return Wait.Seconds(0.1f);
        }
    }

    /// <summary>As somebody who has come so far.</summary>
    protected IEnumerator<Wait> EnterLevel(int level)
    {
        yield return Wait.For(EnterLevel());
        TestLevel.Open($"{level}");
        yield return Wait.Seconds(1);
    }

    /// <summary>Somebody whom the map has nothing more to tell, whatever day it is.</summary>
    protected static void SkipMapGuides()
    {
        var lessons = Player.GuideData;
        lessons.ButterflyEnterBtnClicked.Value = lessons.Quests.Value = lessons.Events.Value = Player.PlayerData.MapDailyGuidIsShowed = true;
        Player.PlayerData.LastDailySignClaimDate = new(2100, 1, 1);
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
    }

    /// <summary>Another level, past what it has to say.</summary>
    protected IEnumerator<Wait> OpenLevel(int level)
    {
        var before = Master;
        TestLevel.Open($"{level}");
        yield return Wait.For(Expect($"level {level}", () => Master != before && HasLevelAppeared()));
        yield return Wait.Seconds(1.5f);
        while (FindNodeToTap() is { } wanted)
        {
            if (DialogController.instance?.current is { } dialog) dialog.Close();
            else yield return Wait.For(Tap(wanted));
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Of what speaks by itself, such as an offer.</summary>
    private static Node? WayOut() => DialogController.instance?.current is { } dialog
        ? dialog.Node.FindDeep("Close") ?? dialog.Node.FindDeep("Continue") ?? dialog.Node.FindDeep("Collect")
        : null;

    /// <summary>The newest level, once it can be touched, or what lies in front of it.</summary>
    private static Node? OnMap()
    {
        if (Stage.World.FindDeep("SubGuide") is { } guide) return guide;
        if (WayOut() is { } button) return button;
        // A touch anywhere ends it.
        if (Stage.World.FindDeep(nameof(HalloweenGuid)) is { } pointing) return pointing;
        if (Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } bar && bar.Node.FindDeep("Close") is { } close) return close;
        return MapWorld.main?.currentLevel?.Node is { } level && Picking.FrontMost(GetScreenPosition(level)) == level ? level : null;
    }

    /// <summary>Whether something that came by itself stands before the map.</summary>
    protected static bool HasPopup => DialogController.instance?.current is not null
        || Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 }
        || Stage.World.FindDeep(nameof(HalloweenGuid)) is not null;

    /// <summary>Until nothing comes by itself any more, or what is awaited.</summary>
    protected IEnumerator<Wait> ClosePopups(Func<bool>? awaited = null)
    {
        for (var quiet = 0; quiet < 4; quiet++)
        {
            yield return Wait.Seconds(1);
            if (awaited?.Invoke() == true) yield break;
            if (!HasPopup) continue;
            quiet = -1;
            // What can't be closed, such as a wheel, wants to be turned.
            if (DialogController.instance?.current is { isAnimPlaying: false } dialog
                && GetActiveNodes<Button>(dialog.Node).Where(static button => button is { ActiveInHierarchy: true, Interactable: true })
                    .MaxBy(static button => button.Name is "Close" or "Continue") is { } way)
            {
                yield return Wait.For(Tap(way));
            }
            else if (Stage.World.FindDeep(nameof(HalloweenGuid)) is { } guide) yield return Wait.For(Tap(guide));
            else if (Stage.World.FindDeep<MapSidebar>() is { OpenTab: >= 0 } bar && bar.Node.FindDeep("Close") is { } close) yield return Wait.For(Tap(close));
        }
    }

    /// <summary>What a lesson or a dialog wants to be tapped now.</summary>
    protected static Node? FindNodeToTap()
    {
        if (DialogController.instance?.current is { } dialog)
        {
            var card = dialog.Node.FindDeep<Card>()!;
            // What sells, or wants to be rated or an address, is left, and what only shows something is tapped away.
            return dialog is ShopBaseDialog or RateDialog or MailGiftDialog
                ? card.Find("Close")
                : card.Children.OfType<Button>().LastOrDefault(static button => button.Active) ?? (Node)card;
        }
        var game = Master!.gamePtr;
        if (game._skillManager.specificHint.isActive) return game.GetUnShowedCells()[0].Node;
        return Guide.Node.FindDeep("GotIt") ?? Guide.Node.FindDeep("GuideButton");
    }

    /// <summary>
    /// Waits until words can be swiped, and does what is asked before. Or until the level is won: it was left complete, or a
    /// lesson's hint ends it.
    /// </summary>
    protected IEnumerator<Wait> PrepareToSwipe()
    {
        yield return Wait.For(Expect("a level", static () => HasLevelAppeared() || CanTapNext));
        while (!CanTapNext && (!CanSwipe() || FindNodeToTap() is not null))
        {
            yield return Wait.For(Expect("a free wheel", static () => CanSwipe() || FindNodeToTap() is not null || CanTapNext));
            if (FindNodeToTap() is not { } wanted) continue;
            yield return Wait.For(Tap(wanted));
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Swipes a word until it is found, or another one is asked for.</summary>
    protected IEnumerator<Wait> SwipeWord(Word word)
    {
        for (var missed = 0; !word.hasFind;)
        {
            yield return Wait.For(PrepareToSwipe());
            if (word.hasFind) break;
            var game = Master!.gamePtr;
            yield return Wait.For(Swipe(GetSwipePath(game._pan, word.answer)));
            // A dialog or a lesson may have come between.
            if (word.hasFind || !CanSwipe() || FindNodeToTap() is not null) continue;
            // Or a lesson that asks for another word first.
            if (game._pan.GetFixedAnswer() is not "" and var asked && asked != word.answer) yield break;
            // At high speed a dialog can come and go within a stroke.
            if (++missed < 3) continue;
            Fail($"'{word.answer}' was swiped on {game.gameLevelData.word}, but not found");
            yield break;
        }
    }

    /// <summary>Over one letter of the wheel for each of the word.</summary>
    protected static List<Vec2> GetSwipePath(Pan pan, string word)
    {
        var free = pan.panLettersList.ToList();
        var way = new List<Vec2>();
        foreach (var character in word)
        {
            var letter = free.First(letter => letter.letter[0] == character);
            free.Remove(letter);
            way.Add(GetScreenPosition(letter.Node));
        }
        return way;
    }

    /// <summary>Without a look into the shop.</summary>
    protected IEnumerator<Wait> Buy(string product)
    {
        PurchaserManager.Buy(Player.BusinessData.ConfigData.IapStore!.GetIapItemById(product)!);
        var buy = Stage.Persistent.FindDeep(nameof(TestPurchase))!.FindDeep("Buy")!;
        while (PurchaserManager.IsBuying) yield return Wait.For(Tap(buy));
    }

    /// <summary>Without swiping.</summary>
    protected IEnumerator<Wait> Win()
    {
        var game = Master!.gamePtr;
        while (game.FindAnUnSolvedAnswer() is not "" and var word && !game.IsGameFinish())
        {
            game.AnswerCheckQueue(word);
            yield return Wait.Seconds(0.2f);
        }
        yield return Wait.For(SeeWin());
    }

    private IEnumerator<Wait> SeeWin()
    {
        yield return Wait.For(ExpectAfterDialogs("the win", static () => CanTapNext && NextButton!.Scale.X > 0.9f));
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Waits for what must come after a level. The jar may have its say before.</summary>
    protected IEnumerator<Wait> ExpectAfterDialogs(string what, Func<bool> condition)
    {
        while (!condition())
        {
            yield return Wait.For(Expect(what, () => condition() || DialogController.instance?.current is { isAnimPlaying: false }));
            if (DialogController.instance?.current is not null && FindNodeToTap() is { } door) yield return Wait.For(Tap(door));
        }
    }

    /// <summary>From the win to the next level, unless it was the last one to play.</summary>
    protected IEnumerator<Wait> FinishLevel(bool last)
    {
        yield return Wait.For(SeeWin());
        yield return Wait.For(TakeScreenshot("won"));
        if (last) yield break;
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the next level", static () => !CanTapNext));
    }

    /// <summary>On a win card: what the tasks of a holiday say, while there is one.</summary>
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

    /// <summary>Words that can be formed but are none of the answers.</summary>
    protected static IEnumerable<string> GetBonusWords(int length)
    {
        var (letters, answers) = (Master!.gamePtr.gameLevelData.word, Master.gamePtr.wordList.Select(static word => word.answer).ToHashSet());
        return Rows("", letters, length).Distinct().Where(word => !answers.Contains(word) && Player.BonusData.IsExitInBonusWords(word));
    }

    private static IEnumerable<string> Rows(string begun, string left, int length)
    {
        if (begun.Length == length) return [begun];
        return Enumerable.Range(0, left.Length).SelectMany(i => Rows(begun + left[i], left.Remove(i, 1), length));
    }
}
