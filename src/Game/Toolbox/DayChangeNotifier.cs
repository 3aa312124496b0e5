namespace Quillet.Game;

/// <summary>Calls a method whenever a new day begins.</summary>
/// <param name="getToday">Returns the current date. This can be the date of the player's computer or that of the server.</param>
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
