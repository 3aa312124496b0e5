namespace Quillet.Desktop.Robots;

/// <summary>Plays the daily puzzle, leaves it once in between, and opens the calendar and a stone.</summary>
internal sealed class DailyRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        TestLevel.Open($"{DailyPuzzle.UnlockLevel}");
        yield return Wait.Seconds(1);
        // Fills the calendar as if the player had played for some weeks.
        SkipMapGuides();
        for (var day = 1; day < 40; day++)
        {
            var past = DailyPuzzle.Today.AddDays(-day);
            if (day % 6 != 0 && !DailyPuzzle.IsWon(past)) CUtils.SetDailyStars(past.Year, past.Month, past.Day, 1 + day * 7 % 3);
        }
        yield return Wait.For(ToMap());
        yield return Wait.For(TakeScreenshot("map"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Daily")!));
        yield return Wait.For(Expect("the puzzle", static () => Stage.Scenes.Active == SceneNames.Daily && HasLevelAppeared()));
        yield return Wait.For(PrepareToSwipe());
        yield return Wait.For(TakeScreenshot("puzzle"));
        yield return Wait.For(FindWords(Master!.gamePtr.wordList.Count / 2));

        var flowers = DailyPuzzle.CaughtFlowers;
        var foundWords = Master.gamePtr.FoundWordsCount();
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.7f);
        yield return Wait.For(Tap(StaticUI.Instance.settingPanel.Node.FindDeep("BottomButton")!));
        yield return Wait.For(Expect("the calendar", static () => DailySelectController.Instance is { ActiveInHierarchy: true }));
        yield return Wait.Seconds(2.5f);
        yield return Wait.For(TakeScreenshot("calendar"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Today")!));
        yield return Wait.For(Expect("the puzzle again", static () => Stage.Scenes.Active == SceneNames.Daily && HasLevelAppeared()));
        if (flowers != DailyPuzzle.CaughtFlowers || foundWords != Master.gamePtr.FoundWordsCount()) Fail("the puzzle is not as it was left");
        yield return Wait.For(FindWords(int.MaxValue));

        yield return Wait.For(Expect("the win", static () => Stage.World.FindDeep<NewDailyWinDialog>() is not null));
        yield return Wait.Seconds(2.2f);
        yield return Wait.For(TakeScreenshot("won"));
        yield return Wait.For(FilmHolidayNotice());
        yield return Wait.For(Tap(Stage.World.FindDeep<NewDailyWinDialog>()!.Node.FindDeep("Next")!));
        yield return Wait.For(Expect("the calendar", static () => DailySelectController.Instance is { ActiveInHierarchy: true }));
        yield return Wait.Seconds(2.1f);
        yield return Wait.For(TakeScreenshot("stars-fly"));
        yield return Wait.Seconds(2.5f);
        yield return Wait.For(TakeScreenshot("calendar-won"));
        // The stars may have unlocked a stone, whose dialog is open then.
        DialogController.Instance!.CloseCurrentDialog();
        yield return Wait.Seconds(0.6f);
        yield return Wait.For(Tap(Stage.World.FindDeep("NextStone")!));
        yield return Wait.Seconds(0.6f);
        yield return Wait.For(TakeScreenshot("stones"));
        yield return Wait.For(Tap(Stage.World.FindDeep(Stone.All[0].Name)!));
        yield return Wait.Seconds(0.8f);
        yield return Wait.For(TakeScreenshot("stone"));
        Print($"{DailyPuzzle.CaughtFlowers} flowers, {CUtils.DailyChallengeStarts} stars");
    }

    private IEnumerator<Wait> ToMap()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.Seconds(3);
        yield return Wait.For(TakeScreenshot("guide"));
        DialogController.Instance?.CloseCurrentDialog();
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Finds up to so many more words.</summary>
    private IEnumerator<Wait> FindWords(int count)
    {
        var game = Master!.gamePtr;
        foreach (var word in game.wordList.ToArray())
        {
            if (word.hasFind) continue;
            if (count == 0) break;
            count--;
            while (!word.hasFind)
            {
                yield return Wait.For(PrepareToSwipe());
                if (!word.hasFind) yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
            }
            yield return Wait.Seconds(0.9f);
            if (game.FoundWordsCount() is 2 or 3) yield return Wait.For(TakeScreenshot("flower-flies"));
        }
        yield return Wait.Seconds(1);
    }
}
