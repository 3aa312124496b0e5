namespace Quillet.Game;

/// <summary>Tells a text each second how long the tournament still runs.</summary>
public sealed class TournamentClock(Action<string> show) : Component
{
    private static WeekendRankManager? Tournament => AppFacade.Instance.GetWeekendRankManager;

    /// <summary>A label with that time.</summary>
    public static Label Create(float size, Color color)
    {
        var text = new Label("Clock") { TextSize = size, Color = color };
        text.AddComponent(new TournamentClock(time => text.Text = time));
        return text;
    }

    public void OnClockProgress(int remainSeconds) => show($"{new CountDownTime(remainSeconds)}");

    protected override void OnCreate() => Tournament?.AddClockProgressEvent(OnClockProgress);
    protected override void OnDestroy() => Tournament.OrNull()?.RemoveClockProgressEvent(OnClockProgress);
}
