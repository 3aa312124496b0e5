namespace Quillet.Game;

/// <summary>Calls back when a new day begins while the node exists.</summary>
/// <param name="getToday">Returns the current day. Features use the player's local date or that of the server.</param>
public sealed class DayChangeNotifier(Func<DateTime> getToday, Action onDayChanged) : Component
{
    private DateTime day = getToday();

    protected override void OnUpdate()
    {
        var today = getToday();
        if (today == day) return;
        day = today;
        onDayChanged();
    }
}
