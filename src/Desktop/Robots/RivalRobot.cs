using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// One of several players who compete in the ranking of one service. The robot wins some levels, and prints its points and the order of the players.
/// The test may stop the service in the meantime.
/// </summary>
internal sealed class RivalRobot(int levelCount) : SocialRobot
{
    private const int FirstLevel = 72;

    protected override bool SkipsDrawing => true;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        for (var i = 0; i < levelCount; i++)
        {
            yield return Wait.For(OpenLevelAndClosePopups(FirstLevel + i));
            yield return Wait.For(Win());
        }
        SkipMapTutorials();
        yield return Wait.For(GoToMap());
        yield return Wait.For(OpenTab("Ranking", "world"));
        ScoreRankDataList? ranking = null;
        Player.RankData.RequestRanking(answer => ranking = answer);
        yield return Wait.For(Expect("the ranking", () => ranking is not null));
        Print($"{Player.RankData.TempName} has {Player.ScoreData.All_PlayerScore} points: "
            + string.Join(", ", ranking!.gloInfoList!.Where(static row => !row!.isComputer).Select(static row => $"{row!.Name} {row.score}")));
    }
}
