namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays the Halloween nights. It enters them from the map through their introduction or their button, and continues on the next day when
/// a night is finished. With 0 levels, it wins four and loses the fifth, wins a box for the second time, and then tries each way to get
/// new lives.
/// </summary>
internal sealed class HalloweenRobot(string levels) : ButterflyRobot(levels)
{
    private const int MaxVisits = 12, Screenshots = 10, FirstNight = 22;

    private bool hasEntered;

    private static LocalHalloweenData Progress => Player.BigActivitysdata.localHalloweenData;

    protected override IEnumerator<Wait> EnterMap()
    {
        var now = Stage.Clock.UtcNow;
        if (hasEntered) Stage.Clock.SetNow(new DateTimeOffset(now.Date, TimeSpan.Zero).AddHours(36));
        // Skips to the next Halloween if the nights aren't open now.
        else if (now is not ({ Month: 10, Day: >= FirstNight } or { Month: 11, Day: 1 }))
            Stage.Clock.SetNow(new DateTimeOffset(now.Year + (now.Month > 10 ? 1 : 0), 10, FirstNight, 12, 0, 0, TimeSpan.Zero));
        // Reloads the night's state, as the game does after a long pause. The long timeout is for the service, which doesn't speed up.
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(Expect("the night", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date, 1000));
        // Only one dialog opens on an arrival, so others can delay the introduction.
        HalloweenDesDialog? introduction = null;
        for (var visit = 0; visit < MaxVisits && introduction is null && (visit == 0 || !hasEntered); visit++)
        {
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && MapWorld.Main?.currentLevel is not null));
            yield return Wait.Seconds(5);
            yield return Wait.For(TakeScreenshot("home"));
            introduction = ShownDialog as HalloweenDesDialog;
            if (introduction is null) yield return Wait.For(ClosePopups());
        }
        if (!hasEntered && introduction is null) Fail("the nights didn't introduce themselves");
        hasEntered = true;
        // After a win, the game may already have opened the map of the nights.
        if (Stage.Scenes.Active == SceneNames.Map) yield return Wait.For(Tap(introduction?.Node.FindDeep("Go") ?? Stage.World.FindDeep("Halloween")!));
        yield return Wait.For(Expect("the way there", static () => Stage.Scenes.Active == SceneNames.HolidayMap));
        Print($"{Stage.Clock.UtcNow:yyyy-MM-dd}: {Player.BigActivitysdata.SecondsLeft} seconds left");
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
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.HolidayMap));
        yield return Wait.Seconds(1);
        for (var moment = 0; moment < Screenshots; moment++)
        {
            yield return Wait.For(TakeScreenshot("dark"));
            yield return Wait.Seconds(0.4f);
        }
        PrintProgress("a loss");
        yield return Wait.For(WinLevels(LocalHalloweenData.BoxLevels[0]));
        yield return Wait.For(TapDialogButton("Close"));
        PrintProgress("the box again");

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

        // Leaves the map of the nights once its dialogs are closed.
        yield return Wait.Seconds(2);
        yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
        yield return Wait.For(Expect("the road", static () => Stage.Scenes.Active == SceneNames.Map));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("rows"));
    }

    /// <summary>Tries to play without lives, which opens the offer to buy one.</summary>
    private IEnumerator<Wait> UseUpLives()
    {
        yield return Wait.For(Expect("the map", static () => IsMapFree));
        Lives.Current.Count = 0;
        yield return Wait.For(ChooseLevel());
        yield return Wait.For(Expect("the offer of lives", static () => ShownDialog is BuyLifeDialog));
    }

    /// <summary>Prints the progress of the nights, and that of the gardens, which must not change.</summary>
    private static void PrintProgress(string when)
    {
        var player = Player.PlayerData;
        var gardens = Player.LevelData;
        var garden = gardens.ButterflyCurrentNeedPlaySubworld;
        Print($"{when,-20}{Progress.playedLevel} levels, box {Progress.rewardBoxIndex}, "
            + $"{player.HalloweenLifeCount} lives, {Player.CurrencyData.CurrentBalance:N0} coins; "
            + $"gardens: level {garden + 1}-{gardens.GetButterflyUnlockLevel(garden) + 1}, "
            + $"{player.LifeCount} lives, {player.ButterflyVideoShowTimes} videos");
    }
}
