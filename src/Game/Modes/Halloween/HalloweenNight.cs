namespace Quillet.Game;

/// <summary>The Halloween event has new levels every night. This class tells whether they can be played, and when the next ones open.</summary>
public static class HalloweenNight
{
    /// <summary>Whether the player still has levels to win in the current night.</summary>
    public static bool HasLevels => Activity.localHalloweenData.isCanPlayHalloween();

    /// <summary>Whether the event continues with new levels on the next day.</summary>
    public static bool HasNextNight => Activity.bigActivityOpen && Activity.lastTime > NextStart;

    /// <summary>The message for a player who has won all of the current night's levels, if new ones open in the next night.</summary>
    public static string NextNightMessage => $"The pumpkins will be waiting again {(IsNextToday ? "later today" : "tomorrow")}.";

    /// <summary>
    /// The time until the event ends. If the player has won all of the current night's levels, this text says when new levels open instead.
    /// </summary>
    public static string StatusText
    {
        get
        {
            if (HasLevels) return $"{new CountDownTime(Activity.SecondsLeft)}";
            return IsNextToday ? "Later today" : "Tomorrow";
        }
    }

    private static BigActivitysData Activity => Data.BigActivitysdata;
    private static DateTime NextStart => Activity.Day.AddDays(1);

    /// <summary>Whether the next levels open today in the player's time zone. They open at midnight UTC, which is still evening in America.</summary>
    private static bool IsNextToday => XUtils.ToLocalDateTime(NextStart).Date == XUtils.ToLocalDateTime(Stage.Clock.ServerNow).Date;
}
