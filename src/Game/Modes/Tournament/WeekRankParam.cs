namespace Quillet.Game;

/// <summary>Parameters of the flying stars, on the board (Add…) and after a win (Get…). Times are in seconds, scales relative to the star's size.</summary>
public static class WeekRankParam
{
    public const float AddStarFlyTime = 0.5f, AddStarFlyInterBaseTime = 0.06f, AddStarStartScale = 0.6f, AddStarEndScale = 0.4f;
    public const float GetStarFlyTime = 0.5f, GetStarFlyInterBaseTime = 0.1f, GetStarStartScale = 0.4f, GetStarEndScale = 0.6f;

    /// <summary>The duration of the whole animation after a win.</summary>
    public const float GetStarTotalTime = 3.4f;
}
