namespace Quillet.Desktop.Robots;

/// <summary>A robot that plays levels of the word game.</summary>
internal abstract partial class LevelRobot : Robot
{
    /// <summary>How many real seconds the way into a level may take.</summary>
    private const float MaxEnterDuration = 60;

    protected static LevelMaster? Master => LevelMaster.Instance;
    protected static DataManager Player => AppFacade.Instance.GetDataManager;
    protected static UserGuid Guide => Master!.userGuide!;
    protected static SceneLoadManager SceneLoader => AppFacade.Instance.GetSceneLoadManager;
    protected static Dialog? CurrentDialog => DialogController.Instance?.Current;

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
        && game.Wheel is { IsShuffling: false, lineDrawer.Node.ActiveInHierarchy: true, Node.RealAlpha: > 0.95f } pan
        && pan.panLettersList.TrueForAll(static letter => letter.Node.Scale.X > 0.8f);

    protected static bool CanSwipe() =>
        HasLevelAppeared() && Master!.gamePtr.Wheel.lineDrawer.canControl && !TestAdLibrary.IsShowing;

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
        yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null));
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

    /// <summary>Returns the newest level on the map, or what covers it and has to be tapped first, or null while neither can be tapped.</summary>
    private static Node? FindNodeOnMap()
    {
        var cover = Stage.World.FindDeep("SubGuide") ?? FindDialogButton() ?? MapGuide ?? OpenSidebar?.Node.FindDeep("Close");
        if (cover is not null) return cover;
        return MapWorld.Main?.currentLevel?.Node is { } level && Picking.FindFrontMost(GetScreenPosition(level)) == level ? level : null;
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
}
