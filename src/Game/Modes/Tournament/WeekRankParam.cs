namespace Quillet.Game;

/// <summary>
/// Durations and sizes of the flying stars: "Add" for stars that fly from the board to the level's counter, "Get" for those that fly to the total after a
/// win. Times are in seconds, scales relative to the star's size.
/// </summary>
public static class WeekRankParam
{
    public const float AddStarFlyTime = 0.5f, AddStarFlyInterBaseTime = 0.06f, AddStarStartScale = 0.6f, AddStarEndScale = 0.4f;
    public const float GetStarFlyTime = 0.5f, GetStarFlyInterBaseTime = 0.1f, GetStarStartScale = 0.4f, GetStarEndScale = 0.6f;

    /// <summary>The duration of the whole animation after a win.</summary>
    public const float GetStarTotalTime = 3.4f;
}
