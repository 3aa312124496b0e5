namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays through the nights of Halloween: from the home screen by introduction and door, turn by turn, and on the next evening
/// again. With 0 it wins four levels and loses the fifth, wins a box for the second time, and then tries all that helps who has
/// no lives left.
/// </summary>
internal sealed class HalloweenRobot(string levels) : ButterflyRobot(levels)
{
    private const int MostVisits = 12, Moments = 10, FirstNight = 22;

    private bool entered;

    private static LocalHalloweenData Progress => Player.BigActivitysdata.localHalloweenData;

    protected override IEnumerator<Wait> EnterMap()
    {
        var now = Stage.Clock.UtcNow;
        if (entered) Stage.Clock.SetNow(new DateTimeOffset(now.Date, TimeSpan.Zero).AddHours(36));
        // The next ones, whenever it is started.
        else if (now is not ({ Month: 10, Day: >= FirstNight } or { Month: 11, Day: 1 }))
            Stage.Clock.SetNow(new DateTimeOffset(now.Year + (now.Month > 10 ? 1 : 0), 10, FirstNight, 12, 0, 0, TimeSpan.Zero));
        // As after a long pause. However fast the game runs, the service takes its own time.
        Player.BigActivitysdata.RefreshStates();
        yield return Wait.For(Expect("the night", static () => Player.BigActivitysdata.Day == Stage.Clock.UtcNow.Date, 1000));
        // Other news may have the first arrivals for themselves.
        HalloweenDesDialog? introduction = null;
        for (var visit = 0; visit < MostVisits && introduction is null && (visit == 0 || !entered); visit++)
        {
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && MapWorld.main?.currentLevel is not null));
            yield return Wait.Seconds(5);
            yield return Wait.For(TakeScreenshot("home"));
            introduction = ShownDialog as HalloweenDesDialog;
            if (introduction is null) yield return Wait.For(ClosePopups());
        }
        if (!entered && introduction is null) Fail("the nights didn't introduce themselves");
        entered = true;
        // After the last win the way may still have led to the map of the nights.
        if (Stage.Scenes.Active == SceneNames.Map) yield return Wait.For(Tap(introduction?.Node.FindDeep("Go") ?? Stage.World.FindDeep("Halloween")!));
        yield return Wait.For(Expect("the way there", static () => Stage.Scenes.Active == SceneNames.HolidayMap));
        Print($"{Stage.Clock.UtcNow:yyyy-MM-dd}: {Player.BigActivitysdata.SecondsLeft} seconds left");
    }

    protected override IEnumerator<Wait> ChooseLevel()
    {
        yield return Wait.Seconds(2);
        if (MapIsFree && Stage.World.FindDeep($"Level {Progress.playedLevel + 1}") is { } level) yield return Wait.For(Tap(level));
        yield return Wait.Seconds(0.5f);
    }

    protected override IEnumerator<Wait> Lose()
    {
        Tell("at first");
        yield return Wait.For(WinLevels(LocalHalloweenData.LevelsPerTurn - 1));
        Tell("four wins");
        yield return Wait.For(TapDialogButton("Play"));
        yield return Wait.For(LoseLevel());
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.HolidayMap));
        yield return Wait.Seconds(1);
        for (var moment = 0; moment < Moments; moment++)
        {
            yield return Wait.For(TakeScreenshot("dark"));
            yield return Wait.Seconds(0.4f);
        }
        Tell("a loss");
        yield return Wait.For(WinLevels(LocalHalloweenData.BoxLevels[0]));
        yield return Wait.For(TapDialogButton("Close"));
        Tell("the box again");

        yield return Wait.For(RunOut());
        Stage.Clock.SetNow(Stage.Clock.UtcNow + Lives.RecoveryDuration);
        yield return Wait.For(Expect("a life", static () => ShownDialog is null && Lives.Current.Count > 0));
        Tell("half an hour later");
        yield return Wait.For(RunOut());
        yield return Wait.For(TapDialogButton("BuyLife"));
        Tell("bought");
        yield return Wait.For(RunOut());
        yield return Wait.For(TapDialogButton("Video"));
        yield return Wait.For(TapDialogButton("Claim"));
        Tell("a video");

        // The offer of lives goes too.
        yield return Wait.Seconds(2);
        yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
        yield return Wait.For(Expect("the road", static () => Stage.Scenes.Active == SceneNames.Map));
        yield return Wait.For(ClosePopups());
        yield return Wait.For(Tap(Stage.World.FindDeep("Events")!));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("rows"));
    }

    /// <summary>Wants to play without a life.</summary>
    private IEnumerator<Wait> RunOut()
    {
        yield return Wait.For(Expect("the map", static () => MapIsFree));
        Lives.Current.Count = 0;
        yield return Wait.For(ChooseLevel());
        yield return Wait.For(Expect("the offer of lives", static () => ShownDialog is BuyLifeDialog));
    }

    /// <summary>What is the player's now, and that the gardens know nothing of it.</summary>
    private static void Tell(string when)
    {
        var (player, gardens) = (Player.PlayerData, Player.LevelData);
        var garden = gardens.ButterflyCurrentNeedPlaySubworld;
        Print($"{when,-20}{Progress.playedLevel} levels, box {Progress.rewardBoxIndex}, "
            + $"{player.HalloweenLifeCount} lives, {Player.CurrencyData.CurrentBalance:N0} coins; "
            + $"gardens: level {garden + 1}-{gardens.GetButterflyUnlockLevel(garden) + 1}, "
            + $"{player.LifeCount} lives, {player.ButterflyVideoShowTimes} videos");
    }
}
