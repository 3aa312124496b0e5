namespace Quillet.Game;

/// <summary>How the tournament's stars fly, in seconds and in shares of their size: on the board ("Add") and after a win ("Get").</summary>
public static class WeekRankParam
{
    public const float AddStarFlyTime = 0.5f, AddStarFlyInterBaseTime = 0.06f, AddStarStartScale = 0.6f, AddStarEndScale = 0.4f;
    public const float GetStarFlyTime = 0.5f, GetStarFlyInterBaseTime = 0.1f, GetStarStartScale = 0.4f, GetStarEndScale = 0.6f;

    /// <summary>Until all that a win shows of them is over.</summary>
    public const float GetStarTotalTime = 3.4f;
}
