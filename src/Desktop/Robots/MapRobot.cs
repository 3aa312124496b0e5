namespace Quillet.Desktop.Robots;

/// <summary>Takes screenshots of the map around a level, and of each panel at the side of the map.</summary>
/// <param name="level">The number of the level. Null for the player's newest level.</param>
internal sealed class MapRobot(int? level) : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        if (level is { } number)
        {
            SetNewestLevel(number);
            // When the map opens, it moves from the level that it showed last to the newest one. Start three levels earlier to see that.
            Player.LevelData.UnlockedMapLevel = Math.Max(number - 3, 0);
        }
        yield return Wait.For(LoadMap());
        yield return Wait.For(TakeScreenshot("arrival", delay: 0.5f));
        // Gifts and tutorials that open by themselves would cover the map.
        yield return Wait.For(ClosePopups());
        yield return Wait.For(TakeScreenshot("here"));
        yield return Wait.For(Flick(isUpwards: true));
        yield return Wait.For(TakeScreenshot("ahead"));
        for (var i = 0; i < 4; i++) yield return Wait.For(Flick(isUpwards: false));
        yield return Wait.For(TakeScreenshot("behind"));
        yield return Wait.For(Tap(Stage.World.FindDeep("BackToLevel")!));
        yield return Wait.For(TakeScreenshot("back", delay: 2));
        foreach (var tab in MapTab.All)
        {
            SceneComponents.Find<MapSidebar>()!.ClickButton(tab.Number);
            yield return Wait.For(TakeScreenshot(tab.Name, delay: 2.2f));
            yield return Wait.For(Press(Key.Escape, pause: 1));
        }
        yield return Wait.For(TakeScreenshot("after"));
    }

    private IEnumerator<Wait> Flick(bool isUpwards)
    {
        var size = Stage.Screen.Size;
        var from = new Vec2(size.X / 2, size.Y * (isUpwards ? 0.7f : 0.3f));
        var to = new Vec2(size.X / 2, size.Y * (isUpwards ? 0.25f : 0.75f));
        yield return Wait.For(Swipe([from, to], 6));
        yield return Wait.Seconds(2.5f);
    }
}
