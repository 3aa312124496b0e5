using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Base class of the robots that play levels of the word games.</summary>
internal abstract partial class LevelRobot : Robot
{
    /// <summary>How long it may take to get into a level, in seconds of real time.</summary>
    private const float MaxEnterDuration = 60;

    protected static LevelMaster? Master => LevelMaster.Instance;
    protected static DataManager Player => AppFacade.Instance.GetDataManager;
    protected static SceneLoadManager SceneLoader => AppFacade.Instance.GetSceneLoadManager;
    protected static AdditionalGameManager PuzzleGames => AppFacade.Instance.AdditionalGameManager;

    /// <summary>The word game in the current scene, or null if the scene has none.</summary>
    protected static BaseGame? CurrentGame => Master?.gamePtr;

    /// <summary>Shows the tutorials of the current level.</summary>
    protected static UserGuid Tutorial => Master!.userGuide!;

    protected static int CoinBalance => Player.CurrencyData.CurrentBalance;

    /// <summary>
    /// Whether the curtain that covers a change of the scene is closed. Must not be called before the game has created the curtain.
    /// </summary>
    protected static bool IsCurtainClosed => StaticUI.Instance.halloweenMapLoading.Inloading;

    /// <summary>The button in the win dialog that opens the next level. Null before the first win.</summary>
    protected static Button? NextButton => Stage.World.FindDeep<NewWinDialog>()?.NextButton;

    /// <summary>Whether the win dialog has fully appeared, so that its button "Next" can be tapped.</summary>
    protected static bool CanTapNext => NextButton is { ActiveInHierarchy: true, Interactable: true, RealAlpha: > 0.9f };

    /// <summary>Whether the level has fully appeared, so that words can be swiped.</summary>
    protected static bool HasLevelAppeared()
    {
        if (CurrentGame is not { wordList.Count: > 0, forbidenCtrlCover.Active: false } game || game.IsGameFinish()) return false;
        return game.Wheel is { Circle.IsShuffling: false, Node.RealAlpha: > 0.95f, lineDrawer.Node.ActiveInHierarchy: true } wheel
            && wheel.panLettersList.TrueForAll(static letter => letter.Node.Scale.X > 0.8f);
    }

    protected static bool CanSwipe() => HasLevelAppeared() && CurrentGame!.Wheel.lineDrawer.canControl && !TestAdLibrary.IsShowing;

    protected IEnumerator<Wait> ExpectScene(string scene) => Expect(scene, () => Stage.Scenes.Active == scene);

    /// <summary>Waits until a scene is loaded and the curtain has opened.</summary>
    protected IEnumerator<Wait> ExpectVisibleScene(string scene) => Expect(scene, () => Stage.Scenes.Active == scene && !IsCurtainClosed);

    /// <summary>Waits until a scene is loaded and the level in it has fully appeared.</summary>
    protected IEnumerator<Wait> ExpectLevelIn(string scene) =>
        Expect($"a level in {scene}", () => Stage.Scenes.Active == scene && HasLevelAppeared());

    /// <summary>Opens the player's newest level from any scene. If its words are all found, opens its win dialog instead.</summary>
    protected IEnumerator<Wait> EnterNewestLevel()
    {
        var deadline = TimeoutClock + MaxEnterDuration;
        while (!HasLevelAppeared() && !CanTapNext)
        {
            if (TimeoutClock > deadline)
            {
                yield return Wait.For(TakeScreenshot("stuck"));
                var obstacle = CurrentDialog?.Node.Path ?? string.Join(", ", Stage.Input.LockReasons);
                Fail($"no way led into a level from {Stage.Scenes.Active}, past {obstacle}");
            }
            if (FindWayToLevel() is { } nextNode) yield return Wait.For(Tap(nextNode));
            yield return Wait.Seconds(0.1f);
        }
    }

    /// <summary>Returns the next node to tap on the way into the newest level. Null if there is nothing to tap yet.</summary>
    private static Node? FindWayToLevel()
    {
        if (FindPrivacyButton() is { } privacyButton) return privacyButton;
        return Stage.Scenes.Active switch
        {
            SceneNames.Login when !IsCurtainClosed => FindCloseButton() ?? Stage.World.FindDeep("Play"),
            SceneNames.Map when !IsCurtainClosed => FindNodeOnMap(),
            _ => null,
        };
    }

    /// <summary>Opens a level as if the player had won all levels before it.</summary>
    protected IEnumerator<Wait> StartAtLevel(int level)
    {
        yield return Wait.For(EnterNewestLevel());
        TestLevel.Open($"{level}");
        yield return Wait.Seconds(1);
    }

    /// <summary>Opens a level, and closes the dialogs and tutorials that open with it.</summary>
    protected IEnumerator<Wait> OpenLevelAndClosePopups(int level)
    {
        yield return Wait.For(LoadLevel(level));
        yield return Wait.Seconds(1.5f);
        while (FindNodeToTap() is { } node)
        {
            if (CurrentDialog is { } dialog) dialog.Close();
            else yield return Wait.For(Tap(node));
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Opens a level and waits until it has fully appeared.</summary>
    protected IEnumerator<Wait> LoadLevel(int level)
    {
        var previousMaster = Master;
        TestLevel.Open($"{level}");
        yield return Wait.For(Expect($"level {level}", () => Master != previousMaster && HasLevelAppeared()));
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
