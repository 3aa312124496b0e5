namespace Quillet.Game;

/// <summary>Tells how many seconds are left of something, at once and then each second; while there are days, each hour.</summary>
public sealed class CountDown(Func<int> left, Action<int> tell) : Component
{
    private int told = -1;

    protected override void OnCreate() => Update();
    protected override void OnStart() => TimersManager.SetLoopableTimer(this, 1, Update);

    private void Update()
    {
        var seconds = left();
        var shown = seconds >= CountDownTime.DaySeconds ? seconds / CountDownTime.HourSeconds * CountDownTime.HourSeconds : seconds;
        if (shown == told) return;
        told = shown;
        tell(seconds);
    }
}

/// <summary>How long an offer lasts, on a light plate.</summary>
public sealed class CountdownDisplay : Row
{
    public CountdownDisplay(Func<int> left)
    {
        (Name, Picture, Color, Size, Spacing) = ("Clock", "ui/pill", "#e3eef5", (222, 48), 8);
        Add(new Panel { Picture = "ui/icon-clock", Size = (34, 34) });
        var text = Add(new Label { TextSize = Theme.Body, Color = Theme.Ink });
        AddComponent(new CountDown(left, seconds => text.Text = seconds > 0 ? $"{new CountDownTime(seconds)}" : "Finished"));
    }
}
