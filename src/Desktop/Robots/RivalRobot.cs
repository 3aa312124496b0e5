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

    protected override bool Hurries => true;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(GoIn());
        for (var i = 0; i < count; i++)
        {
            yield return Wait.For(Open(Level + i));
            yield return Wait.For(Win());
        }
        KnowTheMap();
        yield return Wait.For(ToMap());
        yield return Wait.For(Open("Ranking", "world"));
        ScoreRankDataList? list = null;
        Player.RankData.RequestRanking(answer => list = answer);
        yield return Wait.For(Expect("the list", () => list is not null));
        Say($"{Player.RankData.TempName} has {Player.ScoreData.All_PlayerScore} points: "
            + string.Join(", ", list!.gloInfoList!.Where(static row => !row!.isComputer).Select(static row => $"{row!.Name} {row.score}")));
    }
}
