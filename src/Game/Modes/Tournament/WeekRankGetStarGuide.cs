namespace Quillet.Game;

/// <summary>In the first level of a tournament: what stars are for.</summary>
public sealed class WeekRankGetStarGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(((WeekRankGame)Game).starComp.Node, "The tournament is on! Each word you find here brings a star.", below: true);
}
