namespace Quillet.Game;

// The points for a star of the daily puzzle.
public sealed partial class AddScoreSprite
{
    private const int PointsPerDailyStar = 3;

    /// <summary>Shows the points for a star of the daily puzzle after a short delay. The progress bar adds the points itself.</summary>
    public void FlyToDailyProgress(DailyProgressBar progressBar) => After(0.2f, () =>
    {
        var animation = Rise(PointsPerDailyStar, start: (-312, 0), firstRise: 64, swellRise: 12.8f, finalRise: 51.2f);
        AppendFlight(animation, progressBar.scoreFlowerTrans.WorldPosition, FlightDuration, () =>
        {
            progressBar.scorePack.PackScale();
            After(DestroyDelay, Node.Destroy);
        });
    });
}
