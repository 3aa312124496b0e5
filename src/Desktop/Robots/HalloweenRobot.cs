namespace Quillet.Desktop.Robots;

/// <summary>Plays through the nights of Halloween: from the home screen by introduction and door, turn by turn, and on the next evening again.</summary>
internal sealed class HalloweenRobot(string levels) : ButterflyRobot(levels)
{
    private const int MostVisits = 5;

    private bool entered;

    protected override IEnumerator<Wait> Enter()
    {
        if (entered) Stage.Clock.SetNow(Stage.Clock.UtcNow.Date.AddDays(1).AddHours(12));
        // Other news may have the first arrivals for themselves.
        HalloweenDesDialog? introduction = null;
        for (var visit = 0; visit < MostVisits && introduction is null && (visit == 0 || !entered); visit++)
        {
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && MapWorld.main?.currentLevel is not null));
            yield return Wait.Seconds(5);
            yield return Wait.For(Shoot("home"));
            introduction = Shown as HalloweenDesDialog;
            if (introduction is null) yield return Wait.For(Greet());
        }
        if (!entered && introduction is null) Fail("the nights didn't introduce themselves");
        entered = true;
        // After the last win the way may still have led to the map of the nights.
        if (Stage.Scenes.Active == SceneNames.Map) yield return Wait.For(Tap(introduction?.Node.FindDeep("Go") ?? Stage.World.FindDeep("Halloween")!));
        Say($"{Stage.Clock.UtcNow:yyyy-MM-dd}: {Player.BigActivitysdata.Left} seconds left");
    }

    protected override string Again => "Close";
    protected override void ChooseHardLevel() => HolidayMode.Choose();

    protected override IEnumerator<Wait> ChooseLevel()
    {
        yield return Wait.Seconds(2);
        if (Shown is null && Stage.World.FindDeep("Mask") is null && Stage.World.FindDeep($"Level {Player.BigActivitysdata.localHalloweenData.playedLevel + 1}") is { } level) yield return Wait.For(Tap(level));
        yield return Wait.Seconds(0.5f);
    }
}
