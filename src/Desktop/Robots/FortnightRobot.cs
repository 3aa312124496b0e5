using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Somebody who never closes the game: plays a little in each room from Christmas Eve on, and leaves the computer asleep wherever that
/// ends. What a day owes follows from the service's calendar, and has to come on that day, once.
/// </summary>
internal sealed class FortnightRobot(string days) : MonthRobot("")
{
    private const int Level = 70, Days = 16;
    private const int Morning = 9;

    private readonly int last = int.TryParse(days, CultureInfo.InvariantCulture, out var number) ? number : Days;

    public override bool ComesBack => false;
    protected override int LevelsADay => 4;
    protected override bool PlaysAll => true;

    protected override IEnumerator<Wait> Play()
    {
        Stage.Clock.SetNow(new DateTimeOffset(Stage.Clock.Now.Year, 12, 24, Morning, 0, 0, TimeSpan.Zero));
        yield return Wait.For(base.Play());
    }

    protected override IEnumerator<Wait> Stay()
    {
        var begin = Stage.Clock.Now.Date;
        day = MonthDay.Begin();
        yield return Wait.For(GoIn(Level));
        day.Level = Level;
        while (true)
        {
            yield return Wait.For(PlayDay());
            if ((Stage.Clock.Now.Date - begin).Days >= last - 1) yield break;
            day.End();
            Stage.Clock.Sleep(Stage.Clock.Now.Date.AddDays(1).AddHours(Morning) - Stage.Clock.Now);
            day = MonthDay.Begin();
        }
    }
}
