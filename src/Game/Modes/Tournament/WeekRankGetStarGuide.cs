namespace Quillet.Game;

/// <summary>The lesson in the first tournament level that explains the stars.</summary>
public sealed class WeekRankGetStarGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(((WeekRankGame)Game).starComp.Node, "The tournament is on! Each word you find here brings a star.", below: true);
}
