using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// The next day of the same player at a human pace, with a look at every panel of the map in the end: a film of pictures, and a line
/// for everything that came without having been asked for.
/// </summary>
internal sealed class VisitRobot(string levels) : MonthRobot("1")
{
    private const float BetweenPictures = 4, Surprise = 1.5f;

    private double touchedAt;

    protected override float MoveDelay => 1.2f;
    protected override int LevelsADay { get; } = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 8;

    protected override IEnumerator<Wait> Play()
    {
        Stage.Persistent.StartCoroutine(Film());
        Stage.Persistent.StartCoroutine(Watch());
        yield return Wait.For(base.Play());
        foreach (var tab in MapTab.All)
        {
            if (Stage.World.FindDeep(tab.Name) is not { ActiveInHierarchy: true } door) continue;
            yield return Wait.For(Tap(door));
            yield return Wait.Seconds(2);
            yield return Wait.For(TakeScreenshot(tab.Name));
            yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(1.5f);
        }
    }

    private IEnumerator<Wait> Film()
    {
        for (var at = BetweenPictures; ; at += BetweenPictures)
        {
            yield return Wait.Until(() => Stage.Clock.Time >= at);
            yield return Wait.For(TakeScreenshot($"{(int)at / 60}m{(int)at % 60:00}"));
        }
    }

    private IEnumerator<Wait> Watch()
    {
        Dialog? last = null;
        var scene = "";
        while (true)
        {
            yield return Wait.Frame;
            if (Stage.Input.WasAnythingPressed) touchedAt = Stage.Clock.Time;
            if (scene != Stage.Scenes.Active) ExpectPopupsAgain();
            scene = Stage.Scenes.Active;
            if (DialogController.instance?.current is var current && current == last) continue;
            last = current;
            if (current is not null) Stage.Persistent.StartCoroutine(Meet(current.GetType().Name, Stage.Clock.Time));
        }
    }

    private IEnumerator<Wait> Meet(string dialog, double now)
    {
        Print($"{(int)now / 60}m{(int)now % 60:00} {Stage.Scenes.Active} {dialog}{(now - touchedAt > Surprise ? " by itself" : "")}");
        yield return Wait.Seconds(1.2f);
        yield return Wait.For(TakeScreenshot(dialog));
    }
}
