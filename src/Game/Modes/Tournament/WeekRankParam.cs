namespace Quillet.Game;

/// <summary>
/// Durations in seconds and relative sizes of flying stars. "Add" stands for stars that fly from the board to the level's counter, "Get" for stars that fly to
/// the player's total after a win.
/// </summary>
public static class WeekRankParam
{
    public const float AddStarFlyTime = 0.5f, AddStarFlyInterBaseTime = 0.06f, AddStarStartScale = 0.6f, AddStarEndScale = 0.4f;
    public const float GetStarFlyTime = 0.5f, GetStarFlyInterBaseTime = 0.1f, GetStarStartScale = 0.4f, GetStarEndScale = 0.6f;

    /// <summary>The duration of the whole star animation after a win, in seconds.</summary>
    public const float GetStarTotalTime = 3.4f;
}
