using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays so many levels of the butterfly mode, through its map and its dialogs, as somebody who looks for words with butterflies.
/// Where those don't suffice, more moves are bought. With 0 it loses a level, and shows what comes of that.
/// </summary>
internal class ButterflyRobot(string levels) : LevelRobot
{
    /// <summary>From here on all gardens are open.</summary>
    private const int NewestLevel = 700;
    /// <summary>Of more levels than that no pictures are taken.</summary>
    private const int Watched = 10;

    private readonly int count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 3;
    private string shot = "";

    private static ButterFlyGame? Game => Master?.gamePtr as ButterFlyGame;
    /// <summary>What a lesson wants to be tapped.</summary>
    private static Node? Lesson => DialogController.instance?.current is null && Game is not null ? FindNodeToTap() : null;
    protected static bool MapIsFree =>
        Stage.Scenes.Active == ButterflyMode.CurrentOrDefault.Map && DialogController.instance?.current is null && Stage.World.FindDeep("Mask") is null;
    protected static Dialog? ShownDialog => DialogController.instance?.current is { isAnimPlaying: false } dialog ? dialog : null;

    protected override bool SkipsDrawing => count > Watched;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        SkipMapGuides();
        var level = Player.LevelData;
        if (level.CurrentAbsUnlockLevel < NewestLevel) (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = LevelData.FromAbsoluteLevel(NewestLevel);
        Player.ButterflyData.CheckToUnlockSubworld();
        Player.CurrencyData.CreditBalance(10_000 + 1000 * count);
        yield return Wait.For(EnterMap());
        yield return Wait.For(WatchMap());
        yield return Wait.For(count == 0 ? Lose() : WinLevels(count));
    }

    /// <summary>So many levels, from wherever the way leads over now.</summary>
    protected IEnumerator<Wait> WinLevels(int count)
    {
        var won = 0;
        while (won < count)
        {
            yield return Wait.For(Expect("a level or a dialog",
                static () => ShownDialog is not null || MapIsFree || IsHome || (Game is not null && (CanSwipe() || Lesson is not null))));
            if (IsHome) yield return Wait.For(EnterMap());
            else if (ShownDialog is { } dialog)
            {
                yield return Wait.Seconds(0.3f);
                if (ShownDialog != dialog) continue;
                var name = dialog.GetType().Name;
                if (name != shot) yield return Wait.For(TakeScreenshot(shot = name));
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
                if (dialog is ButterFlyWinDialog && won < count && !IsHome) yield return Wait.For(WatchMap());
                else yield return Wait.Seconds(0.5f);
            }
            else if (MapIsFree) yield return Wait.For(ChooseLevel());
            else if (Lesson is { } wanted)
            {
                yield return Wait.For(TakeScreenshot($"lesson-{Guide.GuideTypeStatus}"));
                yield return Wait.For(Tap(wanted));
                yield return Wait.Seconds(1);
            }
            else yield return Wait.For(FindWord(Game!));
        }
    }

    /// <summary>Whether the way has led back to the road.</summary>
    private static bool IsHome => Stage.Scenes.Active == SceneNames.Map;

    /// <summary>From the road.</summary>
    protected virtual IEnumerator<Wait> EnterMap()
    {
        ButterflyMapNewController.EnterMap();
        yield return Wait.For(Expect("the gardens", static () => Stage.Scenes.Active == SceneNames.ButterflyMap));
    }

    protected virtual IEnumerator<Wait> Lose()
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

    /// <summary>Loses the level that opens now.</summary>
    protected IEnumerator<Wait> LoseLevel()
    {
        yield return Wait.For(Expect("the level", static () => Game is not null && CanSwipe()));
        // All but the last of them are lost by themselves.
        while (Game!.moves > 1) Game.OnRightAnswer();
        var poorest = Game.GetUnFinishWord().MinBy(static word => word.cellList.Count(static cell => cell.butterFly is not null))!;
        yield return Wait.For(Swipe(GetSwipePath(Game._pan, poorest.answer)));
        yield return Wait.For(TapDialogButton("Close"));
        yield return Wait.For(TapDialogButton("Yes"));
    }

    /// <summary>Waits for the dialog with this button, and taps it.</summary>
    protected IEnumerator<Wait> TapDialogButton(string button, Action? before = null)
    {
        yield return Wait.For(Expect($"a dialog with {button}", () => ShownDialog?.Node.FindDeep(button) is not null));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(TakeScreenshot(ShownDialog!.GetType().Name));
        before?.Invoke();
        yield return Wait.For(Tap(ShownDialog.Node.FindDeep(button)!));
    }

    /// <summary>Where no level offers itself.</summary>
    protected virtual IEnumerator<Wait> ChooseLevel()
    {
        yield return Wait.Seconds(2);
        if (!MapIsFree) yield break;
        var garden = Player.LevelData.ButterflyCurrentSubworld;
        yield return Wait.For(Tap(Stage.World.FindDeep($"Garden {garden + 1}")!.FindDeep($"Level {Player.LevelData.GetButterflyUnlockLevel(garden) + 1}")!));
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>The butterfly's way to what comes next.</summary>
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

    private IEnumerator<Wait> FindWord(ButterFlyGame game)
    {
        if (game.FoundWordsCount() == 0) yield return Wait.For(TakeScreenshot($"level-{Player.LevelData.ButterFlyLevelIndex + 1}"));
        var asked = game._pan.GetFixedAnswer();
        var best = game.GetUnFinishWord().MaxBy(word => (word.answer == asked ? 100 : 0) + word.cellList.Count(static cell => cell.butterFly is not null));
        if (best is null) yield break;
        yield return Wait.For(Swipe(GetSwipePath(game._pan, best.answer)));
        for (var moment = 0; moment < 8 && game.IsBusy && Player.LevelData.ButterFlyLevelIndex % 9 == 4; moment++)
        {
            yield return Wait.Seconds(0.35f);
            yield return Wait.For(TakeScreenshot("race"));
        }
        yield return Wait.For(Expect("the end of the race",
            () => !game.Exists() || !game.IsBusy || ShownDialog is not null || Game is null || Lesson is not null, 40));
    }
}
