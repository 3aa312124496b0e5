using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Takes screenshots of the map around the player's newest level, or around the given level: it scrolls ahead and back, and opens each
/// panel at the side.
/// </summary>
internal sealed class MapRobot(string level) : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        var player = Player.LevelData;
        if (int.TryParse(level, CultureInfo.InvariantCulture, out var number))
        {
            (player.UnlockedWorld, player.UnlockedSubWorld, player.UnlockedLevel) = LevelData.FromAbsoluteLevel(number);
            player.UnlockedMapLevel = Math.Max(number - 3, 0);
        }
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(TakeScreenshot("arrival"));
        yield return Wait.Seconds(4);
        yield return Wait.For(TakeScreenshot("here"));
        yield return Wait.For(Flick(up: true));
        yield return Wait.For(TakeScreenshot("ahead"));
        for (var i = 0; i < 4; i++) yield return Wait.For(Flick(up: false));
        yield return Wait.For(TakeScreenshot("behind"));
        yield return Wait.For(Tap(Stage.World.FindDeep("BackToLevel")!));
        yield return Wait.Seconds(2);
        yield return Wait.For(TakeScreenshot("back"));
        foreach (var tab in MapTab.All)
        {
            SceneComponents.Find<MapSidebar>()!.ClickButton(tab.Number);
            yield return Wait.Seconds(2.2f);
            yield return Wait.For(TakeScreenshot(tab.Name));
            yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(1);
        }
        yield return Wait.For(TakeScreenshot("after"));
    }

    private IEnumerator<Wait> Flick(bool up)
    {
        var size = Stage.Screen.Size;
        var from = new Vec2(size.X / 2, size.Y * (up ? 0.7f : 0.3f));
        var to = new Vec2(size.X / 2, size.Y * (up ? 0.25f : 0.75f));
        yield return Wait.For(Swipe([from, to], 6));
        yield return Wait.Seconds(2.5f);
    }
}
