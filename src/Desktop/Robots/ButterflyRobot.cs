using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays a number of levels in the gardens, through their map and dialogs. It prefers words with butterflies, and buys more moves when
/// they run out. With 0 levels, it loses one and shows what follows.
/// </summary>
internal class ButterflyRobot(string levels) : LevelRobot
{
    /// <summary>The level of the word game at which all gardens are open.</summary>
    private const int NewestLevel = 700;

    /// <summary>With more levels, only screenshots are drawn.</summary>
    private const int MaxDrawnLevels = 10;

    private readonly int count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 3;
    private string lastDialogName = "";

    private static ButterFlyGame? Game => Master?.gamePtr as ButterFlyGame;

    /// <summary>The node that a lesson asks the player to tap.</summary>
    private static Node? GuidedNode => DialogController.Instance?.Current is null && Game is not null ? FindNodeToTap() : null;

    protected static bool IsMapFree =>
        Stage.Scenes.Active == ButterflyMode.CurrentOrDefault.Map && DialogController.Instance?.Current is null && Stage.World.FindDeep("Mask") is null;
    protected static Dialog? ShownDialog => DialogController.Instance?.Current is { isAnimPlaying: false } dialog ? dialog : null;

    protected override bool SkipsDrawing => count > MaxDrawnLevels;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapGuides();
        var level = Player.LevelData;
        if (level.CurrentAbsUnlockLevel < NewestLevel)
            (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = LevelData.FromAbsoluteLevel(NewestLevel);
        Player.ButterflyData.CheckToUnlockSubworld();
        Player.CurrencyData.CreditBalance(10_000 + 1000 * count);
        yield return Wait.For(EnterMap());
        yield return Wait.For(WatchMap());
        yield return Wait.For(count == 0 ? TestLoss() : WinLevels(count));
    }

    /// <summary>Wins a number of levels. It can start in any dialog or scene that leads there.</summary>
    protected IEnumerator<Wait> WinLevels(int count)
    {
        var won = 0;
        while (won < count)
        {
            yield return Wait.For(Expect("a level or a dialog",
                static () => ShownDialog is not null || IsMapFree || IsOnWordMap || (Game is not null && (CanSwipe() || GuidedNode is not null))));
            if (IsOnWordMap) yield return Wait.For(EnterMap());
            else if (ShownDialog is { } dialog)
            {
                yield return Wait.Seconds(0.3f);
                if (ShownDialog != dialog) continue;
                var name = dialog.GetType().Name;
                if (name != lastDialogName) yield return Wait.For(TakeScreenshot(name));
                lastDialogName = name;
                if (dialog is ButterFlyWinDialog)
                {
                    yield return Wait.Seconds(1.2f);
                    yield return Wait.For(TakeScreenshot("won"));
                    yield return Wait.For(FilmHolidayNotice());
                    Print($"{dialog.Node.FindDeep<Paragraph>()!.Text.Split('\n')[0]} {Player.ScoreData.All_PlayerScore} points, {Lives.Current.Count} lives");
                    won++;
                }
                var answer = dialog.Node.FindDeep("GoOn") ?? dialog.Node.FindDeep<Card>()!.Children.OfType<Button>().Last(static button => button.Active);
                yield return Wait.For(Tap(answer));
                if (dialog is ButterFlyWinDialog && won < count && !IsOnWordMap) yield return Wait.For(WatchMap());
                else yield return Wait.Seconds(0.5f);
            }
            else if (IsMapFree) yield return Wait.For(ChooseLevel());
            else if (GuidedNode is { } guidedNode)
            {
                yield return Wait.For(TakeScreenshot($"lesson-{Guide.GuideTypeStatus}"));
                yield return Wait.For(Tap(guidedNode));
                yield return Wait.Seconds(1);
            }
            else yield return Wait.For(FindWord(Game!));
        }
    }

    /// <summary>Whether the player is back on the map of the word game.</summary>
    private static bool IsOnWordMap => Stage.Scenes.Active == SceneNames.Map;

    /// <summary>Goes from the map of the word game to the map of the gardens.</summary>
    protected virtual IEnumerator<Wait> EnterMap()
    {
        ButterflyMapNewController.EnterMap();
        yield return Wait.For(Expect("the gardens", static () => Stage.Scenes.Active == SceneNames.ButterflyMap));
    }

    protected virtual IEnumerator<Wait> TestLoss()
    {
        ButterflyMode.TrySelectLevel(1, 4);
        ButterflyMode.CurrentOrDefault.Play();
        yield return Wait.For(LoseLevel());
        yield return Wait.For(TapDialogButton("Retry", static () => Lives.Current.Count = 0));
        yield return Wait.For(ChooseLevel());
        yield return Wait.For(Expect("the offer of lives", static () => ShownDialog is BuyLifeDialog));
        yield return Wait.For(TakeScreenshot("lives"));
        yield return Wait.For(Tap(ShownDialog!.Node.FindDeep("BuyLife")!));
        yield return Wait.Seconds(1);
        Player.GuideData.ButterflyEnterBtnClicked.Value = false;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.Seconds(7);
        yield return Wait.For(TakeScreenshot("door"));
    }

    /// <summary>Waits for the level that is loading, and loses it.</summary>
    protected IEnumerator<Wait> LoseLevel()
    {
        yield return Wait.For(Expect("the level", static () => Game is not null && CanSwipe()));
        // Each answer costs a move. The last one has to be a real swipe.
        while (Game!.Moves > 1) Game.OnRightAnswer();
        var wordWithFewestButterflies = Game.GetUnFinishWord().MinBy(static word => word.cellList.Count(static cell => cell.butterFly is not null))!;
        yield return Wait.For(Swipe(GetSwipePath(Game.Wheel, wordWithFewestButterflies.Answer)));
        yield return Wait.For(TapDialogButton("Close"));
        yield return Wait.For(TapDialogButton("Yes"));
    }

    /// <summary>Waits for a dialog with this button, takes a screenshot, and taps the button.</summary>
    protected IEnumerator<Wait> TapDialogButton(string button, Action? before = null)
    {
        yield return Wait.For(Expect($"a dialog with {button}", () => ShownDialog?.Node.FindDeep(button) is not null));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(TakeScreenshot(ShownDialog!.GetType().Name));
        before?.Invoke();
        yield return Wait.For(Tap(ShownDialog.Node.FindDeep(button)!));
    }

    /// <summary>Taps the next level on the map, unless a dialog opens that leads to it.</summary>
    protected virtual IEnumerator<Wait> ChooseLevel()
    {
        yield return Wait.Seconds(2);
        if (!IsMapFree) yield break;
        var garden = Player.LevelData.ButterflyCurrentSubworld;
        yield return Wait.For(Tap(Stage.World.FindDeep($"Garden {garden + 1}")!.FindDeep($"Level {Player.LevelData.GetButterflyUnlockLevel(garden) + 1}")!));
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Takes screenshots while the butterfly flies to the next level.</summary>
    private IEnumerator<Wait> WatchMap()
    {
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == ButterflyMode.CurrentOrDefault.Map));
        yield return Wait.Seconds(1);
        for (var moment = 0; moment < 5 && ShownDialog is null; moment++)
        {
            yield return Wait.Seconds(0.8f);
            yield return Wait.For(TakeScreenshot("map"));
        }
    }

    /// <summary>Swipes the word that a lesson asks for, or else the one with the most butterflies.</summary>
    private IEnumerator<Wait> FindWord(ButterFlyGame game)
    {
        if (game.FoundWordsCount() == 0) yield return Wait.For(TakeScreenshot($"level-{Player.LevelData.ButterFlyLevelIndex + 1}"));
        var guidedWord = game.Wheel.GetFixedAnswer();
        var word = game.GetUnFinishWord().MaxBy(word => (word.Answer == guidedWord ? 100 : 0) + word.cellList.Count(static cell => cell.butterFly is not null));
        if (word is null) yield break;
        yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
        for (var moment = 0; moment < 8 && game.IsBusy && Player.LevelData.ButterFlyLevelIndex % 9 == 4; moment++)
        {
            yield return Wait.Seconds(0.35f);
            yield return Wait.For(TakeScreenshot("race"));
        }
        yield return Wait.For(Expect("the end of the race",
            () => !game.Exists() || !game.IsBusy || ShownDialog is not null || Game is null || GuidedNode is not null, 40));
    }
}
