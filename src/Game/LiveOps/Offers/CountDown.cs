namespace Quillet.Game;

/// <summary>
/// Counts down the time of an offer or an activity. <paramref name="onChanged"/> is called with the seconds left: at once, and then every second. While
/// more than a day is left, it is only called once an hour.
/// </summary>
public sealed class CountDown(Func<int> getSecondsLeft, Action<int> onChanged) : Component
{
    /// <summary>The seconds left at the last call of <c>onChanged</c>. Rounded down to full hours if that was more than a day.</summary>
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
