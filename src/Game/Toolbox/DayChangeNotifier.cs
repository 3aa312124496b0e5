namespace Quillet.Game;

/// <summary>Calls when another day has begun, also before the player's eyes.</summary>
/// <param name="today">By the player's clock, or the service's.</param>
public sealed class DayChangeNotifier(Func<DateTime> today, Action begun) : Component
{
    private DateTime known = today();

    protected override void OnUpdate()
    {
        var now = today();
        if (now == known) return;
        known = now;
        begun();
    }
}
