using System.Globalization;
using Quillet.Service;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Several of them play for the ranking of one service: each wins some levels, waits for the others, and tells what it gained and in
/// which order all players stand. The service may fail meanwhile.
/// </summary>
internal sealed class RivalRobot(string levels) : SocialRobot
{
    private const int Level = 72;
    private const float Others = 90;

    private readonly int count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 5;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(GoIn());
        TestLevel.Open($"{Level}");
        yield return Wait.Seconds(1);
        KnowTheMap();
        var before = Player.ScoreData.All_PlayerScore;
        for (var i = 0; i < count; i++)
        {
            yield return Wait.For(Open(Level + i));
            yield return Wait.For(Win());
        }
        yield return Wait.For(ToMap());
        yield return Wait.Seconds(Others);
        yield return Wait.For(Open("Ranking", "world"));
        ScoreRankDataList? list = null;
        Player.RankData.GetList(answer => list = answer);
        yield return Wait.For(Expect("the list", () => list is not null));
        Say($"{Player.RankData.TempName} gained {Player.ScoreData.All_PlayerScore - before}");
        Say($"  {string.Join(", ", list!.gloInfoList!.Where(static row => !row!.isComputer).Select(static row => $"{row!.Name} {row.score}"))}");
    }
}
