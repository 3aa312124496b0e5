using System.Globalization;
using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Several of them play for the ranking of one service, which may fail meanwhile. Each wins so many levels, opens the list, and tells
/// its own points and in which order the players stand.
/// </summary>
internal sealed class RivalRobot(string levels) : SocialRobot
{
    private const int Level = 72;

    private readonly int count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 5;

    protected override bool SkipsDrawing => true;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        for (var i = 0; i < count; i++)
        {
            yield return Wait.For(OpenLevel(Level + i));
            yield return Wait.For(Win());
        }
        SkipMapGuides();
        yield return Wait.For(ToMap());
        yield return Wait.For(OpenTab("Ranking", "world"));
        ScoreRankDataList? list = null;
        Player.RankData.RequestRanking(answer => list = answer);
        yield return Wait.For(Expect("the list", () => list is not null));
        Print($"{Player.RankData.TempName} has {Player.ScoreData.All_PlayerScore} points: "
            + string.Join(", ", list!.gloInfoList!.Where(static row => !row!.isComputer).Select(static row => $"{row!.Name} {row.score}")));
    }
}
