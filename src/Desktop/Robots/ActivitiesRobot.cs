namespace Quillet.Desktop.Robots;

/// <summary>Tests the activities, which are temporary events on the map. It skips from week to week until it has seen all four kinds.</summary>
internal sealed class ActivitiesRobot : LevelRobot
{
    private const int Level = 46;
    private const int MaxWeeks = 12;
    private const int ExpectedKinds = 4;
    private const int FrameCount = 10;

    private static readonly ActivityEnum[] Kinds = [ActivityEnum.Level, ActivityEnum.Combo, ActivityEnum.Coin];

    /// <summary>The kinds of activities that the robot has played. The holiday event counts as one of them.</summary>
    private readonly HashSet<string> seenKinds = [];

    private static CurrentActivityData Activities => Player.CurrentActivityData;
    private static HolidayQuestController Holiday => AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapTutorials();
        yield return Wait.For(OpenLevelAndClosePopups(Level));
        for (var week = 0; week < MaxWeeks && seenKinds.Count < ExpectedKinds; week++)
        {
            yield return Wait.For(SkipToSaturday());
            foreach (var kind in Kinds)
            {
                if (!Activities.IsShown(kind) || seenKinds.Contains($"{kind}")) continue;
                seenKinds.Add($"{kind}");
                yield return Wait.For(PlayActivity(kind));
            }
            if (!Holiday.AvailableTasks.Any() || seenKinds.Contains(nameof(Holiday))) continue;
            seenKinds.Add(nameof(Holiday));
            yield return Wait.For(PlayHoliday());
        }
        if (seenKinds.Count < ExpectedKinds) Fail($"only {string.Join(", ", seenKinds)} opened within {MaxWeeks} weeks");
    }

    /// <summary>Sets the clock to noon of the next Saturday, and reloads the map.</summary>
    private IEnumerator<Wait> SkipToSaturday()
    {
        var daysUntilSaturday = DayOfWeek.Saturday - Stage.Clock.UtcNow.DayOfWeek;
        SkipToNoon(daysAhead: daysUntilSaturday == 0 ? 7 : daysUntilSaturday);
        yield return Wait.For(LoadMapWithPopups());
        var shown = Activities.ActivityData.Activities
            .Where(static activity => activity.Value.SelfProgress.showIcon).Select(static activity => activity.Key);
        Print($"{Stage.Clock.UtcNow:yyyy-MM-dd}: {string.Join(", ", shown)} {Holiday.Name} {Holiday.SecondsLeft}");
    }

    /// <summary>
    /// Opens an activity's panel and makes progress in the activity. Takes screenshots while the panel gives the rewards to the player.
    /// </summary>
    private IEnumerator<Wait> PlayActivity(ActivityEnum kind)
    {
        yield return Wait.For(OpenPanel(kind));
        yield return Wait.For(TakeScreenshot($"{kind}-panel", delay: 1.5f));
        yield return Wait.For(Press(Key.Escape, pause: 1));

        CUtils.SelectNewestLevel();
        var coinsBefore = CoinBalance;
        MakeProgress(kind);
        yield return Wait.For(LoadMapWithPopups());
        for (var frame = 0; frame < FrameCount; frame++)
        {
            yield return Wait.For(TakeScreenshot($"{kind}-way-{frame}"));
            yield return Wait.Seconds(0.8f);
        }
        yield return Wait.For(ClosePopups());
        Print($"{kind} brought {CoinBalance - coinsBefore} coins");
        yield return Wait.For(Expect("the panel to close", static () => !Stage.World.FindDeep<MapActivityCanvas>()!.isShowing));
    }

    /// <summary>Opens an activity's panel: through its introduction if there is one, otherwise through the list of events.</summary>
    private IEnumerator<Wait> OpenPanel(ActivityEnum kind)
    {
        // On each visit, the map opens only one dialog by itself. If another dialog was first, open the introduction from here.
        if (kind != ActivityEnum.Coin && CurrentDialog is null)
        {
            yield return Wait.For(ClosePopups());
            var introduction = kind == ActivityEnum.Level ? DialogType.ActivityLevelDesDialog : DialogType.ActivityCombDesDialog;
            DialogController.Instance!.ShowDialog(introduction);
            yield return Wait.Seconds(1);
        }
        if (CurrentDialog is ActivityDialog dialog)
        {
            yield return Wait.For(TakeScreenshot($"{kind}-introduction"));
            yield return Wait.For(Tap(dialog.Node.FindDeep("Go")!));
        }
        else
        {
            yield return Wait.For(ClosePopups());
            yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
            yield return Wait.For(TakeScreenshot($"{kind}-row", delay: 1));
            yield return Wait.For(Tap(Stage.World.FindDeep($"{kind}")!.FindDeep<Button>()!));
        }
    }

    private static void MakeProgress(ActivityEnum kind)
    {
        switch (kind)
        {
            case ActivityEnum.Coin:
                Activities.PlayerIncreaseActivityProgress(kind, 5);
                break;
            case ActivityEnum.Level:
                for (var level = 0; level < 12; level++) Activities.PlayerIncreaseActivityProgress(kind, 1);
                break;
            case ActivityEnum.Combo:
                // Alternate between combos of two and three words, which activities count as the numbers 0 and 1.
                for (var combo = 0; combo < 140; combo++) Activities.PlayerIncreaseActivityProgress(kind, combo % 2);
                break;
        }
    }

    private IEnumerator<Wait> PlayHoliday()
    {
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.For(TakeScreenshot("holiday-row", delay: 1));
        yield return Wait.For(Tap(Stage.World.FindDeep("Holiday")!.FindDeep<Button>()!));
        yield return Wait.For(TakeScreenshot("holiday-tasks", delay: 1));
        yield return Wait.For(Press(Key.Escape, pause: 1));
        for (var level = 0; level < 14; level++) Holiday.PassedLevel();
        CUtils.Go(0);
        yield return Wait.For(Expect("a level", HasLevelAppeared));
        yield return Wait.For(PrepareToSwipe());
        yield return Wait.For(Win());
        for (var frame = 0; frame < 8; frame++)
        {
            yield return Wait.For(TakeScreenshot($"holiday-notice-{frame}"));
            yield return Wait.Seconds(0.7f);
        }
    }
}
