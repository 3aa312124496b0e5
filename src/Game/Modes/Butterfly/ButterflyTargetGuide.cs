namespace Quillet.Game;

/// <summary>The tutorial after the first catch. It explains how many butterflies the player has to catch.</summary>
public sealed class ButterflyTargetGuide : NoviceGuide
{
    public override void StartGuid()
    {
        var game = (ButterFlyGame)Game;
        Explain(ReduceMovesGuide.MovesWithCollect!, $"Well caught! It shows you letters in thanks. Catch {game.Target} to win, before the board is full.");
    }

    public override void CloseBaseBoard()
    {
        ReportDataManager.ButterflyGuideEvent("FinishButterflyTargetGuide");
        base.CloseBaseBoard();
    }
}
