namespace Quillet.Desktop.Robots;

/// <summary>
/// Looks in week by week until it has met everything that takes turns: the introductions, the panels with two steps to pay, a holiday's
/// tasks, and the notice after a win.
/// </summary>
internal sealed class ActivitiesRobot : LevelRobot
{
    private const int Level = 46, MostWeeks = 12, Frames = 10;

    private readonly HashSet<string> met = [];

    private static CurrentActivityData Activities => Player.CurrentActivityData;
    private static HolidayQuestController Holiday => AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        SkipMapGuides();
        yield return Wait.For(OpenLevel(Level));
        for (var week = 0; week < MostWeeks && met.Count < 4; week++)
        {
            yield return Wait.For(Wake());
            foreach (var kind in (ActivityEnum[])[ActivityEnum.Level, ActivityEnum.Combo, ActivityEnum.Coin])
                if (Activities.IsShown(kind) && met.Add($"{kind}")) yield return Wait.For(Meet(kind));
            if (Holiday.AvailableTasks.Any() && met.Add(nameof(Holiday))) yield return Wait.For(Celebrate());
        }
        if (met.Count < 4) Fail($"{MostWeeks} weeks brought only {string.Join(", ", met)}");
    }

    /// <summary>Saturday noon of the next week, on the map.</summary>
    private IEnumerator<Wait> Wake()
    {
        var now = Stage.Clock.UtcNow;
        Stage.Clock.SetNow(new DateTimeOffset(now.Date, TimeSpan.Zero).AddDays((6 - (int)now.DayOfWeek + 6) % 7 + 1).AddHours(12));
        yield return Wait.For(Visit());
        var shown = Activities.ActivityData.activitys.Where(static one => one.Value.SelfProgress.showIcon).Select(static one => one.Key);
        Print($"{Stage.Clock.UtcNow:yyyy-MM-dd}: {string.Join(", ", shown)} {Holiday.Name} {Holiday.SecondsLeft}");
    }

    private static IEnumerator<Wait> Visit()
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.Until(static () => MapWorld.main?.currentLevel is not null);
        yield return Wait.Seconds(4);
    }

    private IEnumerator<Wait> Meet(ActivityEnum kind)
    {
        // Other news may have had this arrival for themselves.
        if (kind != ActivityEnum.Coin && DialogController.instance?.current is null)
        {
            yield return Wait.For(ClosePopups());
            DialogController.instance!.ShowDialog(kind == ActivityEnum.Level ? DialogType.ActivityLevelDesDialog : DialogType.ActivityCombDesDialog);
            yield return Wait.Seconds(1);
        }
        if (DialogController.instance?.current is ActivityDialog dialog)
        {
            yield return Wait.For(TakeScreenshot($"{kind}-introduction"));
            yield return Wait.For(Tap(dialog.Node.FindDeep("Go")!));
        }
        else
        {
            yield return Wait.For(ClosePopups());
            yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
            yield return Wait.Seconds(1);
            yield return Wait.For(TakeScreenshot($"{kind}-row"));
            yield return Wait.For(Tap(Stage.World.FindDeep($"{kind}")!.FindDeep<Button>()!));
        }
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(TakeScreenshot($"{kind}-panel"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);

        CUtils.SelectNewestLevel();
        var coins = Player.CurrencyData.CurrentBalance;
        if (kind == ActivityEnum.Coin) Activities.PlayerIncreaseActivityProgress(kind, 5);
        else
            for (var i = 0; i < (kind == ActivityEnum.Level ? 12 : 140); i++)
                Activities.PlayerIncreaseActivityProgress(kind, kind == ActivityEnum.Level ? 1 : i % 2);
        yield return Wait.For(Visit());
        for (var frame = 0; frame < Frames; frame++)
        {
            yield return Wait.For(TakeScreenshot($"{kind}-way-{frame}"));
            yield return Wait.Seconds(0.8f);
        }
        yield return Wait.For(ClosePopups());
        Print($"{kind} brought {Player.CurrencyData.CurrentBalance - coins} coins");
        yield return Wait.For(Expect("the panel to close", static () => !Stage.World.FindDeep<MapActivityCanvas>()!.isShowing));
    }

    private IEnumerator<Wait> Celebrate()
    {
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("holiday-row"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Holiday")!.FindDeep<Button>()!));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("holiday-tasks"));
        yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(1);
        for (var i = 0; i < 14; i++) Holiday.PassedLevel();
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
