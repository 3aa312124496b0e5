namespace Quillet.Game;

/// <summary>Lets a tester play the daily puzzle of another day.</summary>
public static class TestDaily
{
    private static readonly PerStage<int> TestedDay = new();

    /// <summary>The day of the year whose puzzle the tester plays; 0 for today's puzzle.</summary>
    public static int DailyLevelIndex { get => TestedDay.Value; set => TestedDay.Value = value; }
}
