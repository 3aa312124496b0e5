namespace Quillet.Game;

/// <summary>Lets a tester play the daily puzzle of another day.</summary>
public static class TestDaily
{
    /// <summary>0 for today's.</summary>
    public static int DailyLevelIndex { get; set; }
}
