namespace Quillet.Game;

/// <summary>Calls a function every second with the time left in the tournament, as text.</summary>
public sealed class TournamentClock(Action<string> onTick) : Component
{
    private static WeekendRankManager? Tournament => AppFacade.Instance.GetWeekendRankManager;

    /// <summary>Creates a label that shows how much time is left in the tournament.</summary>
    public static Label Create(float size, Color color)
    {
        var label = new Label("Clock") { TextSize = size, Color = color };
        label.AddComponent(new TournamentClock(timeLeft => label.Text = timeLeft));
        return label;
    }

    protected override void OnCreate() => Tournament?.AddClockProgressEvent(OnClockProgress);
    protected override void OnDestroy() => Tournament.OrNull()?.RemoveClockProgressEvent(OnClockProgress);

    private void OnClockProgress(int secondsLeft) => onTick($"{new CountDownTime(secondsLeft)}");
}
