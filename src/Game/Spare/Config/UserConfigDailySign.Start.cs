namespace Quillet.Game;

// The time of day at which a new daily gift becomes available.
public sealed partial class UserConfigDailySign
{
    public TimeSpan GetStartTimeSpan() => new(DailyStartHour, DailyStartMinutes, 0);
}
