namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the Halloween event. When the levels of a day are finished, it continues on the next day. If started with 0 levels, it loses a level and
/// then tries each way to get new lives.
/// </summary>
internal sealed class HalloweenRobot(int levelCount) : ButterflyRobot(levelCount)
{
    private const int MaxMapVisits = 12;

    /// <summary>The first day in October on which the Halloween event is open.</summary>
    private const int FirstEventDay = 22;

    private bool hasEntered;

    private static LocalHalloweenData Progress => Player.BigActivitysdata.localHalloweenData;

    /// <summary>The dialog that introduces the event on the main map, or null while it isn't open.</summary>
    private static HalloweenDesDialog? Introduction => ShownDialog as HalloweenDesDialog;

    protected override IEnumerator<Wait> EnterMap()
    {
        SkipToEventDay();
        // Refresh the event's state, as the game does after a long break. Wait for up to 1000 seconds, because the service doesn't
        // speed up with the game.
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(Expect("the events of the day", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date, 1000));
        yield return Wait.For(VisitMainMap());
        if (!hasEntered && Introduction is null) Fail("the introduction of the Halloween event didn't open");
        hasEntered = true;
        // After a win, the game may already have opened the event's own map.
        if (Stage.Scenes.Active == SceneNames.Map)
            yield return Wait.For(Tap(Introduction?.Node.FindDeep("Go") ?? Stage.World.FindDeep("Halloween")!));
        yield return Wait.For(ExpectScene(SceneNames.HolidayMap));
        Print($"{Stage.Clock.UtcNow:yyyy-MM-dd}: {Player.BigActivitysdata.SecondsLeft} seconds left");
    }

    /// <summary>
    /// Loads the main map. The first time, repeats that until the introduction of the event has opened, because the map opens only one dialog per visit.
    /// </summary>
    private IEnumerator<Wait> VisitMainMap()
    {
        var maxVisits = hasEntered ? 1 : MaxMapVisits;
        for (var visit = 0; visit < maxVisits; visit++)
        {
            yield return Wait.For(LoadMap());
            yield return Wait.For(TakeScreenshot("home", delay: 5));
            if (Introduction is not null) yield break;
            yield return Wait.For(ClosePopups());
        }
    }

    /// <summary>Sets the clock to a day on which the Halloween event is open. If the robot has already played, that is the next day.</summary>
    private void SkipToEventDay()
    {
        if (hasEntered)
        {
            SkipToNoon(daysAhead: 1);
            return;
        }
        var now = Stage.Clock.UtcNow;
        if (now is { Month: 10, Day: >= FirstEventDay } or { Month: 11, Day: 1 }) return;
        var year = now.Month > 10 ? now.Year + 1 : now.Year;
        Stage.Clock.SetNow(new DateTimeOffset(year, 10, FirstEventDay, 12, 0, 0, TimeSpan.Zero));
    }

    protected override IEnumerator<Wait> ChooseLevel()
    {
        yield return Wait.Seconds(2);
        if (IsMapFree && Stage.World.FindDeep($"Level {Progress.playedLevel + 1}") is { } level) yield return Wait.For(Tap(level));
        yield return Wait.Seconds(0.5f);
    }

    protected override IEnumerator<Wait> TestLoss()
    {
        PrintProgress("at first");
        yield return Wait.For(WinLevels(LocalHalloweenData.LevelsPerRound - 1));
        PrintProgress("four wins");
        yield return Wait.For(TapDialogButton("Play"));
        yield return Wait.For(LoseLevel());
        yield return Wait.For(ExpectScene(SceneNames.HolidayMap));
        yield return Wait.Seconds(1);
        yield return Wait.For(Film("dark", frames: 10, pause: 0.4f));
        PrintProgress("a loss");
        yield return Wait.For(WinLevels(LocalHalloweenData.BoxLevels[0]));
        yield return Wait.For(TapDialogButton("Close"));
        PrintProgress("the box again");
        yield return Wait.For(TestNewLives());
        yield return Wait.For(ReturnToMainMap());
    }

    /// <summary>Gets new lives in three ways: by waiting, by buying one, and by watching a video.</summary>
    private IEnumerator<Wait> TestNewLives()
    {
        yield return Wait.For(UseUpLives());
        Stage.Clock.SetNow(Stage.Clock.UtcNow + Lives.RecoveryDuration);
        yield return Wait.For(Expect("a life", static () => ShownDialog is null && Lives.Current.Count > 0));
        PrintProgress("half an hour later");
        yield return Wait.For(UseUpLives());
        yield return Wait.For(TapDialogButton("BuyLife"));
        PrintProgress("bought");
        yield return Wait.For(UseUpLives());
        yield return Wait.For(TapDialogButton("Video"));
        yield return Wait.For(TapDialogButton("Claim"));
        PrintProgress("a video");
    }

    /// <summary>Returns from the event's map to the main map, and opens the list of events.</summary>
    private IEnumerator<Wait> ReturnToMainMap()
    {
        yield return Wait.Seconds(2);
        yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
        yield return Wait.For(ExpectScene(SceneNames.Map));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.For(TakeScreenshot("rows", delay: 1));
    }

    /// <summary>Takes all lives from the player and taps a level, which opens the offer to buy a life.</summary>
    private IEnumerator<Wait> UseUpLives()
    {
        yield return Wait.For(Expect("the map", static () => IsMapFree));
        Lives.Current.Count = 0;
        yield return Wait.For(ChooseLevel());
        yield return Wait.For(Expect("the offer of lives", static () => ShownDialog is BuyLifeDialog));
    }

    /// <summary>Prints the player's progress in the Halloween event and in the gardens. The progress in the gardens must not change.</summary>
    private static void PrintProgress(string when)
    {
        var playerData = Player.PlayerData;
        var gardens = Player.LevelData;
        var gardenIndex = gardens.ButterflyCurrentNeedPlaySubworld;
        Print($"{when,-20}{Progress.playedLevel} levels, box {Progress.rewardBoxIndex}, "
            + $"{playerData.HalloweenLifeCount} lives, {CoinBalance:N0} coins; "
            + $"gardens: level {gardenIndex + 1}-{gardens.GetButterflyUnlockLevel(gardenIndex) + 1}, "
            + $"{playerData.LifeCount} lives, {playerData.ButterflyVideoShowTimes} videos");
    }
}
