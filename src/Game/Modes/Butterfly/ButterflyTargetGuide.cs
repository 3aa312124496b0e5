namespace Quillet.Game;

/// <summary>Points at the counter after the first catch.</summary>
public sealed class ButterflyTargetGuide : NoviceGuide
{
    public override void StartGuid()
    {
        var game = (ButterFlyGame)Game;
        Explain(ReduceMovesGuide.MovesWithCollect!, $"Well caught! Here you see how many are still missing: catch {game.target} to win.");
    }

    public override void CloseBaseBoard()
    {
        ReportDataManager.ButterflyGuideEvent("FinishButterflyTargetGuide");
        base.CloseBaseBoard();
    }
}
