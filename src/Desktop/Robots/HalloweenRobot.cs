namespace Quillet.Desktop.Robots;

/// <summary>Plays through the nights of Halloween: from the home screen by introduction and door, turn by turn, and on the next evening again.</summary>
internal sealed class HalloweenRobot(string levels) : ButterflyRobot(levels)
{
    private bool entered;

    protected override IEnumerator<Wait> Enter()
    {
        KnowTheMap();
        if (entered) Stage.Clock.SetNow(Stage.Clock.UtcNow.Date.AddDays(1).AddHours(12));
        if (Stage.Scenes.Active != SceneNames.Map || entered) AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map && MapWorld.main?.currentLevel is not null));
        yield return Wait.Seconds(5);
        yield return Wait.For(Shoot("home"));
        var introduction = Shown as HalloweenDesDialog;
        if (!entered && introduction is null) Fail("the nights didn't introduce themselves");
        entered = true;
        if (introduction is null) yield return Wait.For(Greet());
        yield return Wait.For(Tap(introduction?.Node.FindDeep("Go") ?? Stage.World.FindDeep("Halloween")!));
        Say($"{Stage.Clock.UtcNow:yyyy-MM-dd}: {Player.BigActivitysdata.Left} seconds left");
    }

    protected override IEnumerator<Wait> ChooseLevel()
    {
        yield return Wait.Seconds(2);
        if (Shown is null && Stage.World.FindDeep("Mask") is null && Stage.World.FindDeep($"Level {Player.BigActivitysdata.localHalloweenData.playedLevel + 1}") is { } level) yield return Wait.For(Tap(level));
        yield return Wait.Seconds(0.5f);
    }
}
