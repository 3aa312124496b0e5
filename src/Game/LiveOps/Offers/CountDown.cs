namespace Quillet.Game;

/// <summary>
/// Calls <paramref name="onChanged"/> with the seconds that are left: at once and then every second, or every hour while more than a day is left.
/// </summary>
public sealed class CountDown(Func<int> getSecondsLeft, Action<int> onChanged) : Component
{
    /// <summary>The time of the last call, in full hours while more than a day was left.</summary>
    private int reportedTime = -1;

    protected override void OnCreate() => Update();
    protected override void OnStart() => TimersManager.SetLoopableTimer(this, 1, Update);

    private void Update()
    {
        var seconds = getSecondsLeft();
        var time = seconds >= CountDownTime.DaySeconds ? seconds / CountDownTime.HourSeconds * CountDownTime.HourSeconds : seconds;
        if (time == reportedTime) return;
        reportedTime = time;
        onChanged(seconds);
    }
}

/// <summary>Shows the time that is left of an offer or an activity.</summary>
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
