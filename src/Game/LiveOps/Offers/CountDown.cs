namespace Quillet.Game;

/// <summary>
/// Counts down the time of an offer or an event. <paramref name="onChanged"/> is called every second with the seconds left. While more than a day is left,
/// it is only called once an hour.
/// </summary>
public sealed class CountDown(Func<int> getSecondsLeft, Action<int> onChanged) : Component
{
    /// <summary>How many seconds were left when <c>onChanged</c> was last called. Times of more than a day are rounded down to full hours.</summary>
    private int lastRoundedTime = -1;

    protected override void OnCreate() => Update();
    protected override void OnStart() => TimersManager.SetLoopableTimer(this, 1, Update);

    private void Update()
    {
        var secondsLeft = getSecondsLeft();
        var roundedTime = secondsLeft;
        if (secondsLeft >= CountDownTime.DaySeconds) roundedTime -= secondsLeft % CountDownTime.HourSeconds;
        if (roundedTime == lastRoundedTime) return;
        lastRoundedTime = roundedTime;
        onChanged(secondsLeft);
    }
}

/// <summary>Shows how much time is left until an offer or an event ends.</summary>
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
