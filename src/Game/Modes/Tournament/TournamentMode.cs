using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>The newest level of the road while a tournament runs: it brings stars too.</summary>
public sealed class TournamentMode : ClassicMode
{
    public override string Scene => SceneNames.Tournament;
    public override string? Map => null;
    public override string ReportName => Data.WeekendRankData.RankType.Value == 1 ? "SuperTournament" : "Tournament";

    /// <summary>The stars fly first.</summary>
    public override float PointsStay => (Stage.World.FindIn<WeekRankParam>() ?? new WeekRankParam()).GetStarTotalTime;

    public override (GuideType Lesson, PrefData<bool> Seen)? OwnLesson =>
        Data.WeekendRankData is { IsDuringRank.Value: true, CollectStarGuideShown: { Value: false } seen } ? (GuideType.WeekRankGetStar, seen) : null;

    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) =>
        lesson == GuideType.WeekRankGetStar || base.CanTeach(lesson, last, game);
}
