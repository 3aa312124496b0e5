using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>The newest level of the road while a tournament runs: it brings stars too.</summary>
public sealed class TournamentMode : ClassicMode
{
    public override string Scene => SceneNames.Tournament;
    public override string? Map => null;
    public override Func<Node>? MapFactory => null;
    public override string ReportName => Data.WeekendRankData.RankType.Value == 1 ? "SuperTournament" : "Tournament";

    public override BaseGame CreateBoard(BoardParts parts) => new WeekRankGame { Parts = parts };

    /// <summary>The stars stand below the level's name; the board makes a little room for them.</summary>
    public override void ExtendScene(Node scene, BaseGame game)
    {
        const float room = 36;
        var stars = ((WeekRankGame)game).starComp.Node;
        stars.Y = -126;
        game.levelName!.Parent!.Add(stars);
        game.Node.Height -= room;
        game.Node.Y -= room / 2;
    }

    public override Node CreateWinDialog() => NewWeekRankWinDialog.Create();

    public override (GuideType Lesson, PrefData<bool> Seen)? OwnLesson =>
        Data.WeekendRankData is { IsDuringRank.Value: true, CollectStarGuideShown: { Value: false } seen } ? (GuideType.WeekRankGetStar, seen) : null;

    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) =>
        lesson == GuideType.WeekRankGetStar || base.CanTeach(lesson, last, game);
}
