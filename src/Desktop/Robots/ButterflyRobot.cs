namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays the gardens, a word game with butterflies. The robot prefers words with butterflies, and buys more moves when they run out. If the number of levels
/// is 0, it loses one level on purpose, to test what happens after a loss.
/// </summary>
internal class ButterflyRobot(int levelCount) : LevelRobot
{
    /// <summary>A level of the word game that is high enough to unlock all gardens.</summary>
    private const int NewestLevel = 700;

    /// <summary>If the robot plays more levels than this, the game only draws the frames that are needed for screenshots. This saves time.</summary>
    private const int MaxDrawnLevels = 10;

    private string lastDialogName = "";

    private static ButterFlyGame? Game => CurrentGame as ButterFlyGame;

    /// <summary>The node that a tutorial asks the player to tap, or null.</summary>
    private static Node? NodeToTap => CurrentDialog is null && Game is not null ? FindNodeToTap() : null;

    /// <summary>Whether the map accepts taps. This is the map of the gardens or of the Halloween event.</summary>
    protected static bool IsMapFree =>
        Stage.Scenes.Active == ButterflyMode.CurrentOrDefault.Map && CurrentDialog is null && Stage.World.FindDeep("Mask") is null;

    /// <summary>Whether the player is on the map of the word game.</summary>
    private static bool IsOnMainMap => Stage.Scenes.Active == SceneNames.Map;

    protected override bool SkipsDrawing => levelCount > MaxDrawnLevels;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapTutorials();
        if (Player.LevelData.CurrentAbsUnlockLevel < NewestLevel) SetNewestLevel(NewestLevel);
        Player.ButterflyData.CheckToUnlockSubworld();
        Player.CurrencyData.CreditBalance(10_000 + 1000 * levelCount);
        yield return Wait.For(EnterMap());
        yield return Wait.For(WatchMap());
        yield return Wait.For(levelCount == 0 ? TestLoss() : WinLevels(levelCount));
    }

    /// <summary>Wins a number of levels. Can start from any dialog or scene that leads to a level.</summary>
    protected IEnumerator<Wait> WinLevels(int count)
    {
        var wonLevels = 0;
        while (wonLevels < count)
        {
            yield return Wait.For(Expect("a level or a dialog", static () => IsOnMainMap || ShownDialog is not null || IsMapFree || IsLevelReady()));
            if (IsOnMainMap) yield return Wait.For(EnterMap());
            else if (ShownDialog is { } dialog)
            {
                yield return Wait.Seconds(0.3f);
                if (ShownDialog != dialog) continue;
                yield return Wait.For(AnswerDialog(dialog));
                var isWin = dialog is ButterFlyWinDialog;
                if (isWin) wonLevels++;
                var leadsToNextLevel = isWin && wonLevels < count && !IsOnMainMap;
                yield return leadsToNextLevel ? Wait.For(WatchMap()) : Wait.Seconds(0.5f);
            }
            else if (IsMapFree) yield return Wait.For(ChooseLevel());
            else if (NodeToTap is { } node) yield return Wait.For(FollowTutorial(node));
            else yield return Wait.For(SwipeNextWord(Game!));
        }

        static bool IsLevelReady() => Game is not null && (CanSwipe() || NodeToTap is not null);
    }

    private IEnumerator<Wait> FollowTutorial(Node node)
    {
        yield return Wait.For(TakeScreenshot($"lesson-{Tutorial.GuideTypeStatus}"));
        yield return Wait.For(Tap(node, pause: 1));
    }

    /// <summary>Taps the button that continues from a dialog. If the dialog shows a win, prints the result first.</summary>
    private IEnumerator<Wait> AnswerDialog(Dialog dialog)
    {
        var name = dialog.GetType().Name;
        if (name != lastDialogName) yield return Wait.For(TakeScreenshot(name));
        lastDialogName = name;
        if (dialog is ButterFlyWinDialog)
        {
            yield return Wait.For(TakeScreenshot("won", delay: 1.2f));
            yield return Wait.For(FilmHolidayNotice());
            var title = dialog.Node.FindDeep<Paragraph>()!.Text.Split('\n')[0];
            Print($"{title} {Player.ScoreData.All_PlayerScore} points, {Lives.Current.Count} lives");
        }
        yield return Wait.For(Tap(dialog.Node.FindDeep("GoOn") ?? FindLastButton()));

        Button FindLastButton() => dialog.Node.FindDeep<Card>()!.Children.OfType<Button>().Last(static button => button.Active);
    }

    /// <summary>Goes from the map of the word game to the map of the gardens.</summary>
    protected virtual IEnumerator<Wait> EnterMap()
    {
        ButterflyMapNewController.EnterMap();
        yield return Wait.For(ExpectScene(SceneNames.ButterflyMap));
    }

    /// <summary>Loses a level and gives it up. Then tries to play without any lives left, and buys some.</summary>
    protected virtual IEnumerator<Wait> TestLoss()
    {
        ButterflyMode.TrySelectLevel(1, 4);
        ButterflyMode.CurrentOrDefault.Play();
        yield return Wait.For(LoseLevel());
        yield return Wait.For(TapDialogButton("Retry", beforeTap: static () => Lives.Current.Count = 0));
        yield return Wait.For(ChooseLevel());
        yield return Wait.For(Expect("the offer of lives", static () => ShownDialog is BuyLifeDialog));
        yield return Wait.For(TakeScreenshot("lives"));
        yield return Wait.For(Tap(ShownDialog!.Node.FindDeep("BuyLife")!, pause: 1));
        Player.GuideData.ButterflyEnterBtnClicked.Value = false;
        SceneLoader.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(TakeScreenshot("door", delay: 7));
    }

    /// <summary>Waits until a level has loaded, and loses it.</summary>
    protected IEnumerator<Wait> LoseLevel()
    {
        yield return Wait.For(Expect("the level", static () => Game is not null && CanSwipe()));
        // Use up all moves except for the last one by submitting answers directly. Then swipe a word like a player.
        while (Game!.Moves > 1) Game.OnRightAnswer();
        var wordWithFewestButterflies = Game.GetUnFinishWord().MinBy(CountButterflies)!;
        yield return Wait.For(Swipe(GetSwipePath(Game.Wheel, wordWithFewestButterflies.Answer)));
        yield return Wait.For(TapDialogButton("Close"));
        yield return Wait.For(TapDialogButton("Yes"));
    }

    /// <summary>Waits for a dialog that contains this button, takes a screenshot, and taps the button.</summary>
    protected IEnumerator<Wait> TapDialogButton(string button, Action? beforeTap = null)
    {
        yield return Wait.For(Expect($"a dialog with {button}", () => ShownDialog?.Node.FindDeep(button) is not null));
        yield return Wait.For(TakeScreenshot(ShownDialog!.GetType().Name, delay: 0.5f));
        beforeTap?.Invoke();
        yield return Wait.For(Tap(ShownDialog.Node.FindDeep(button)!));
    }

    /// <summary>Taps the next level on the map, unless an open dialog already leads to it.</summary>
    protected virtual IEnumerator<Wait> ChooseLevel()
    {
        yield return Wait.Seconds(2);
        if (!IsMapFree) yield break;
        var gardenIndex = Player.LevelData.ButterflyCurrentSubworld;
        var garden = Stage.World.FindDeep($"Garden {gardenIndex + 1}")!;
        yield return Wait.For(Tap(garden.FindDeep($"Level {Player.LevelData.GetButterflyUnlockLevel(gardenIndex) + 1}")!, pause: 0.5f));
    }

    /// <summary>Takes screenshots while a butterfly flies to the next level on the map.</summary>
    private IEnumerator<Wait> WatchMap()
    {
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == ButterflyMode.CurrentOrDefault.Map));
        yield return Wait.Seconds(1);
        for (var moment = 0; moment < 5 && ShownDialog is null; moment++) yield return Wait.For(TakeScreenshot("map", delay: 0.8f));
    }

    /// <summary>Swipes the word that a tutorial asks for. Without a tutorial, swipes the word with the most butterflies.</summary>
    private IEnumerator<Wait> SwipeNextWord(ButterFlyGame game)
    {
        var levelIndex = Player.LevelData.ButterFlyLevelIndex;
        if (game.FoundWordsCount() == 0) yield return Wait.For(TakeScreenshot($"level-{levelIndex + 1}"));
        if (ChooseWord(game) is not { } word) yield break;
        yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
        // To save time, only one level in nine gets screenshots of the animation that follows a word.
        var filmsAnimation = levelIndex % 9 == 4;
        if (filmsAnimation)
            for (var moment = 0; moment < 8 && game.IsBusy; moment++) yield return Wait.For(TakeScreenshot("race", delay: 0.35f));
        yield return Wait.For(Expect("the end of the animation", HasAnimationEnded, 40));

        bool HasAnimationEnded() => !game.Exists() || !game.IsBusy || ShownDialog is not null || Game is null || NodeToTap is not null;
    }
}
