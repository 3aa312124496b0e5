namespace Quillet.Game;

/// <summary>Explains the stars to the player in the first tournament level.</summary>
public sealed class WeekRankGetStarGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(((WeekRankGame)Game).starComp.Node, "The tournament is on! Each word you find here brings a star.", below: true);
}
