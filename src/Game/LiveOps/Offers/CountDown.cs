namespace Quillet.Game;

/// <summary>
/// Calls <paramref name="onChanged"/> with the seconds that are left, at once and then every second. While more than a day is left, calls it only once
/// an hour.
/// </summary>
public sealed class CountDown(Func<int> getSecondsLeft, Action<int> onChanged) : Component
{
    /// <summary>The time left at the last call in seconds, rounded down to full hours while it was more than a day.</summary>
    private int reportedTime = -1;

    protected override void OnCreate() => Update();
    protected override void OnStart() => TimersManager.SetLoopableTimer(this, 1, Update);

    private void Update()
    {
        var secondsLeft = getSecondsLeft();
        var time = secondsLeft;
        if (secondsLeft >= CountDownTime.DaySeconds) time -= secondsLeft % CountDownTime.HourSeconds;
        if (time == reportedTime) return;
        reportedTime = time;
        onChanged(secondsLeft);
    }
}

/// <summary>Shows the time until an offer or an activity ends.</summary>
public sealed class CountdownDisplay : Row
{
    public CountdownDisplay(Func<int> getSecondsLeft)
    {
        Name = "Clock";
        Picture = "ui/pill";
        Color = "#e3eef5";
        Size = (222, 48);
        Spacing = 8;
        Add(new Panel { Picture = "ui/icon-clock", Size = (34, 34) });
        var text = Add(new Label { TextSize = Theme.Body, Color = Theme.Ink });
        AddComponent(new CountDown(getSecondsLeft, seconds => text.Text = seconds > 0 ? $"{new CountDownTime(seconds)}" : "Finished"));
    }
}
