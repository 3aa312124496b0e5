namespace Quillet.Desktop.Robots;

/// <summary>Tests the daily puzzle and its calendar. It leaves the puzzle halfway, returns to it and wins.</summary>
internal sealed class DailyRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(StartAtLevel(DailyPuzzle.UnlockLevel));
        SkipMapTutorials();
        FillCalendar();
        yield return Wait.For(GoToMap());
        yield return Wait.For(TakeScreenshot("map"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Daily")!));
        yield return Wait.For(ExpectLevelIn(SceneNames.Daily));
        yield return Wait.For(PrepareToSwipe());
        yield return Wait.For(TakeScreenshot("puzzle"));
        yield return Wait.For(FindWords(CurrentGame!.wordList.Count / 2));
        yield return Wait.For(LeaveAndReturn());
        yield return Wait.For(FindWords(int.MaxValue));
        yield return Wait.For(ReturnToCalendar());
        yield return Wait.For(OpenStone());
        Print($"{DailyPuzzle.CaughtFlowers} flowers, {CUtils.DailyChallengeStarts} stars");
    }

    /// <summary>Leaves the daily puzzle, opens it again from the calendar, and checks that the found words are still there.</summary>
    private IEnumerator<Wait> LeaveAndReturn()
    {
        var flowers = DailyPuzzle.CaughtFlowers;
        var foundWords = CurrentGame!.FoundWordsCount();
        yield return Wait.For(Press(Key.Escape, pause: 0.7f));
        yield return Wait.For(Tap(StaticUI.Instance.settingPanel.Node.FindDeep("BottomButton")!));
        yield return Wait.For(Expect("the calendar", static () => DailySelectController.Instance is { ActiveInHierarchy: true }));
        yield return Wait.For(TakeScreenshot("calendar", delay: 2.5f));
        yield return Wait.For(Tap(Stage.World.FindDeep("Today")!));
        yield return Wait.For(ExpectLevelIn(SceneNames.Daily));
        var isUnchanged = DailyPuzzle.CaughtFlowers == flowers && CurrentGame.FoundWordsCount() == foundWords;
        if (!isUnchanged) Fail("the puzzle has lost the player's progress");
    }

    /// <summary>Returns from the win dialog to the calendar, where the new stars fly to today's date.</summary>
    private IEnumerator<Wait> ReturnToCalendar()
    {
        yield return Wait.For(Expect("the win", static () => Stage.World.FindDeep<NewDailyWinDialog>() is not null));
        yield return Wait.For(TakeScreenshot("won", delay: 2.2f));
        yield return Wait.For(FilmHolidayNotice());
        yield return Wait.For(Tap(Stage.World.FindDeep<NewDailyWinDialog>()!.Node.FindDeep("Next")!));
        yield return Wait.For(Expect("the calendar", static () => DailySelectController.Instance is { ActiveInHierarchy: true }));
        yield return Wait.For(TakeScreenshot("stars-fly", delay: 2.1f));
        yield return Wait.For(TakeScreenshot("calendar-won", delay: 2.5f));
    }

    /// <summary>Opens the list of the calendar's stones, and the first stone in it.</summary>
    private IEnumerator<Wait> OpenStone()
    {
        // The new stars may have unlocked a stone of the calendar, which opens a dialog.
        DialogController.Instance!.CloseCurrentDialog();
        yield return Wait.Seconds(0.6f);
        yield return Wait.For(Tap(Stage.World.FindDeep("NextStone")!));
        yield return Wait.For(TakeScreenshot("stones", delay: 0.6f));
        yield return Wait.For(Tap(Stage.World.FindDeep(Stone.All[0].Name)!));
        yield return Wait.For(TakeScreenshot("stone", delay: 0.8f));
    }

    private IEnumerator<Wait> GoToMap()
    {
        SceneLoader.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(ExpectVisibleScene(SceneNames.Map));
        yield return Wait.For(TakeScreenshot("guide", delay: 3));
        DialogController.Instance?.CloseCurrentDialog();
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Swipes the given number of missing words, or all of them if there are fewer.</summary>
    private IEnumerator<Wait> FindWords(int count)
    {
        var game = CurrentGame!;
        foreach (var word in game.wordList.ToArray())
        {
            if (word.hasFind) continue;
            if (count == 0) break;
            count--;
            yield return Wait.For(SwipeWord(word));
            yield return Wait.Seconds(0.9f);
            if (game.FoundWordsCount() is 2 or 3) yield return Wait.For(TakeScreenshot("flower-flies"));
        }
        yield return Wait.Seconds(1);
    }
}
