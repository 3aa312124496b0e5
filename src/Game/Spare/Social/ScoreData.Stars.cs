/*
 * Adds to PlayerScore, either the caller's amount, which lowers it if negative, or a fixed 3
 * points.
 */
namespace Quillet.Game;

// Points for stars and other extras.
public sealed partial class ScoreData
{
    private const int PointsPerStar = 3;

    public void AddPoints(int score) => PlayerScore += score;
    public void DailyGetAStar() => PlayerScore += PointsPerStar;
    public void DailyAddStarScore() => PlayerScore += PointsPerStar;
}
