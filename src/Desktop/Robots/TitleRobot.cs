namespace Quillet.Desktop.Robots;

/// <summary>Somebody who comes back: over the title to the map and into the newest level, with pictures of the way.</summary>
internal sealed class TitleRobot : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.Seconds(0.3f);
        yield return Wait.For(Shoot("loading"));
        yield return Wait.For(Expect("the privacy page or the title", static () => Privacy() is not null || Stage.Scenes.Active == SceneNames.Login));
        if (Privacy() is { } privacy)
        {
            yield return Wait.Seconds(0.8f);
            yield return Wait.For(Shoot("privacy"));
            yield return Wait.For(Press(Key.Escape));
            if (privacy != Privacy()) Fail("the privacy page was left without an answer");
            yield return Wait.For(GoIn());
            Say("in the first level");
            // Who has won it sees the title from now on.
            TestLevel.Open("2");
            yield return Wait.Seconds(1);
            AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Login);
            yield return Wait.For(Expect("the title", static () => Stage.Scenes.Active == SceneNames.Login && !StaticUI.Instance.halloweenMapLoading.Inloading));
            yield return Wait.Seconds(1);
        }
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Shoot("title"));
        yield return Wait.For(Tap(Stage.World.FindDeep("Play")!));
        for (var moment = 0; moment < 8; moment++)
        {
            yield return Wait.Seconds(0.2f);
            yield return Wait.For(Shoot("curtain"));
        }
        yield return Wait.For(Expect("the map", static () => Stage.Scenes.Active == SceneNames.Map));
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(Shoot("map"));
        yield return Wait.For(GoIn());
        yield return Wait.For(Shoot("level"));
    }
}
