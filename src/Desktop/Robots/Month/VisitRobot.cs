namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays one day like <see cref="MonthRobot"/>, but as slowly as a person. It takes a screenshot every few seconds. It also prints each dialog, and
/// whether the dialog has opened by itself.
/// </summary>
internal sealed class VisitRobot(int levelCount) : MonthRobot("1")
{
    /// <summary>The time between two screenshots, in seconds.</summary>
    private const float ScreenshotInterval = 4;

    /// <summary>If a dialog opens more than this many seconds after the last input, it counts as opened by the game, not by the player.</summary>
    private const float MaxInputDelay = 1.5f;

    protected override float MoveDelay => 1.2f;
    protected override int LevelsPerDay => levelCount;

    protected override IEnumerator<Wait> Play()
    {
        Stage.Persistent.StartCoroutine(FilmAtIntervals(ScreenshotInterval));
        Stage.Persistent.StartCoroutine(WatchScenes());
        Stage.Persistent.StartCoroutine(new DialogWatcher(static () => Stage.Clock.Time, MaxInputDelay, OnDialogOpened).Watch());
        yield return Wait.For(base.Play());
        foreach (var tab in MapTab.All)
        {
            if (Stage.World.FindDeep(tab.Name) is not { ActiveInHierarchy: true } tabButton) continue;
            yield return Wait.For(Tap(tabButton));
            yield return Wait.For(TakeScreenshot(tab.Name, delay: 2));
            yield return Wait.For(Press(Key.Escape, pause: 1.5f));
        }
    }

    /// <summary>Waits for dialogs that open by themselves whenever another scene is loaded.</summary>
    private IEnumerator<Wait> WatchScenes()
    {
        var lastScene = "";
        while (true)
        {
            yield return Wait.Frame;
            if (lastScene != Stage.Scenes.Active) ExpectPopupsAgain();
            lastScene = Stage.Scenes.Active;
        }
    }

    private void OnDialogOpened(Dialog dialog, bool opensByItself)
    {
        var name = dialog.GetType().Name;
        Print($"{FormatTime(Stage.Clock.Time)} {Stage.Scenes.Active} {name}{(opensByItself ? " by itself" : "")}");
        Stage.Persistent.StartCoroutine(TakeScreenshot(name, delay: 1.2f));
    }
}
