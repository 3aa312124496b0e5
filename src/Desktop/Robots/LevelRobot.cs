namespace Quillet.Desktop.Robots;

/// <summary>Base class of the robots that play levels of the word games.</summary>
internal abstract partial class LevelRobot : Robot
{
    /// <summary>How long it may take to get into a level, in seconds of real time.</summary>
    private const float MaxEnterDuration = 60;

    protected static LevelMaster? Master => LevelMaster.Instance;
    protected static DataManager Player => AppFacade.Instance.GetDataManager;
    protected static UserGuid Guide => Master!.userGuide!;
    protected static SceneLoadManager SceneLoader => AppFacade.Instance.GetSceneLoadManager;

    /// <summary>The open dialog, even while it is still appearing or already disappearing. Null if there is none.</summary>
    protected static Dialog? CurrentDialog => DialogController.Instance?.Current;

    /// <summary>The open dialog. Null if there is none, or while it is still appearing or already disappearing.</summary>
    protected static Dialog? ShownDialog => CurrentDialog is { isAnimPlaying: false } dialog ? dialog : null;

    /// <summary>The word game in the current scene, or null if the scene has none.</summary>
    protected static BaseGame? CurrentGame => Master?.gamePtr;

    protected static int CoinBalance => Player.CurrencyData.CurrentBalance;

    /// <summary>The tutorial that points to something on the map, or null. A tap anywhere closes it.</summary>
    protected static Node? MapGuide => Stage.World.FindDeep(nameof(HalloweenGuid));

    /// <summary>
    /// Whether the curtain that covers a change of the scene is closed. Must not be called before the game has created the curtain.
    /// </summary>
    protected static bool IsCurtainClosed => StaticUI.Instance.halloweenMapLoading.Inloading;

    /// <summary>The button in the win dialog that opens the next level. Null before the first win.</summary>
    protected static Button? NextButton => Stage.World.FindDeep<NewWinDialog>()?.NextButton;

    /// <summary>Whether the win dialog has fully appeared, so that its button "Next" can be tapped.</summary>
    protected static bool CanTapNext => NextButton is { ActiveInHierarchy: true, Interactable: true, RealAlpha: > 0.9f };

    /// <summary>Whether the level has fully appeared, so that words can be swiped.</summary>
    protected static bool HasLevelAppeared() =>
        CurrentGame is { wordList.Count: > 0, forbidenCtrlCover.Active: false } game && !game.IsGameFinish()
        && game.Wheel is { Circle.IsShuffling: false, lineDrawer.Node.ActiveInHierarchy: true, Node.RealAlpha: > 0.95f } pan
        && pan.panLettersList.TrueForAll(static letter => letter.Node.Scale.X > 0.8f);

    protected static bool CanSwipe() =>
        HasLevelAppeared() && CurrentGame!.Wheel.lineDrawer.canControl && !TestAdLibrary.IsShowing;

    /// <summary>Opens the player's newest level from any scene. If its words are all found, opens its win dialog instead.</summary>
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

    /// <summary>Loads the map at once, without the curtain that usually covers a change of the scene.</summary>
    protected IEnumerator<Wait> LoadMap()
    {
        SceneLoader.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null));
    }

    /// <summary>Sets the clock to noon (UTC) of a later day.</summary>
    protected static void SkipToNoon(int daysAhead) =>
        Stage.Clock.SetNow(new DateTimeOffset(Stage.Clock.UtcNow.Date, TimeSpan.Zero).AddDays(daysAhead).AddHours(12));

    /// <summary>Sets the newest level that the player has reached, but doesn't open that level.</summary>
    protected static void SetNewestLevel(int level)
    {
        var levels = Player.LevelData;
        (levels.UnlockedWorld, levels.UnlockedSubWorld, levels.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);
    }

    /// <summary>Marks all tutorials of the map as seen and the daily gifts as collected, so that they don't open.</summary>
    protected static void SkipMapGuides()
    {
        var guides = Player.GuideData;
        guides.Events.Value = true;
        guides.Quests.Value = true;
        guides.ButterflyEnterBtnClicked.Value = true;
        Player.PlayerData.MapDailyGuidIsShowed = true;
        Player.PlayerData.LastDailySignClaimDate = new(2100, 1, 1);
        AppFacade.Instance.AdditionalGameManager.CanGuideClickEntrance = false;
    }

    /// <summary>Opens a level, and closes the dialogs and tutorials that open with it.</summary>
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

    /// <summary>
    /// Returns the next node to tap on the map: a dialog or tutorial that covers the map, otherwise the newest level. Null if there is nothing to tap
    /// yet.
    /// </summary>
    private static Node? FindNodeOnMap()
    {
        var cover = Stage.World.FindDeep("SubGuide") ?? FindDialogButton() ?? MapGuide ?? OpenSidebar?.Node.FindDeep("Close");
        if (cover is not null) return cover;
        if (MapWorld.Main?.currentLevel?.Node is not { } level) return null;
        var isCovered = Picking.FindFrontMost(GetScreenPosition(level)) != level;
        return isCovered ? null : level;
    }

    /// <summary>Wins the level by submitting all words directly, without swipes.</summary>
    protected IEnumerator<Wait> Win()
    {
        yield return Wait.For(SubmitAllWords());
        yield return Wait.For(WaitForWin());
    }

    private IEnumerator<Wait> WaitForWin()
    {
        yield return Wait.For(ExpectAfterDialogs("the win", static () => CanTapNext && NextButton!.Scale.X > 0.9f));
        yield return Wait.Seconds(0.6f);
    }

    /// <summary>Waits for the win dialog, and taps "Next" unless this was the last level to play.</summary>
    protected IEnumerator<Wait> FinishLevel(bool isLast)
    {
        yield return Wait.For(WaitForWin());
        yield return Wait.For(TakeScreenshot("won"));
        if (isLast) yield break;
        yield return Wait.For(Tap(NextButton!));
        yield return Wait.For(Expect("the next level", static () => !CanTapNext));
    }

    /// <summary>During a holiday event, takes screenshots of the message about its tasks, which appears in the win dialog.</summary>
    protected IEnumerator<Wait> FilmHolidayNotice()
    {
        if (AppFacade.Instance.GetEventQuestManager.HolidayQuestController is { SecondsLeft: > 0 })
            yield return Wait.For(Film("notice", frames: 6, pause: 0.7f));
    }
}
