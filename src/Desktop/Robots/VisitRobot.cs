using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays one day like <see cref="MonthRobot"/>, but as slowly as a person. It takes a screenshot every few seconds. It also prints each dialog, and
/// whether the dialog has opened by itself.
/// </summary>
internal sealed class VisitRobot(string levels) : MonthRobot("1")
{
    /// <summary>The time between two screenshots, in seconds.</summary>
    private const float ScreenshotInterval = 4;

    /// <summary>If a dialog opens more than this many seconds after the last input, it counts as opened by the game, not by the player.</summary>
    private const float MaxInputDelay = 1.5f;

    private double lastInputTime;

    protected override float MoveDelay => 1.2f;
    protected override int LevelsPerDay { get; } = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 8;

    protected override IEnumerator<Wait> Play()
    {
        Stage.Persistent.StartCoroutine(Film());
        Stage.Persistent.StartCoroutine(WatchDialogs());
        yield return Wait.For(base.Play());
        foreach (var tab in MapTab.All)
        {
            if (Stage.World.FindDeep(tab.Name) is not { ActiveInHierarchy: true } tabButton) continue;
            yield return Wait.For(Tap(tabButton));
            yield return Wait.For(TakeScreenshot(tab.Name, delay: 2));
            yield return Wait.For(Press(Key.Escape, pause: 1.5f));
        }
    }

    private IEnumerator<Wait> Film()
    {
        for (var time = ScreenshotInterval; ; time += ScreenshotInterval)
        {
            yield return Wait.Until(() => Stage.Clock.Time >= time);
            yield return Wait.For(TakeScreenshot($"{(int)time / 60}m{(int)time % 60:00}"));
        }
    }

    private IEnumerator<Wait> WatchDialogs()
    {
        Dialog? lastDialog = null;
        var scene = "";
        while (true)
        {
            yield return Wait.Frame;
            if (Stage.Input.WasAnythingPressed) lastInputTime = Stage.Clock.Time;
            if (scene != Stage.Scenes.Active) ExpectPopupsAgain();
            scene = Stage.Scenes.Active;
            if (CurrentDialog == lastDialog) continue;
            lastDialog = CurrentDialog;
            if (lastDialog is not null) Stage.Persistent.StartCoroutine(PrintDialog(lastDialog.GetType().Name, Stage.Clock.Time));
        }
    }

    private IEnumerator<Wait> PrintDialog(string dialog, double time)
    {
        var opensByItself = time - lastInputTime > MaxInputDelay;
        Print($"{(int)time / 60}m{(int)time % 60:00} {Stage.Scenes.Active} {dialog}{(opensByItself ? " by itself" : "")}");
        yield return Wait.For(TakeScreenshot(dialog, delay: 1.2f));
    }
}
