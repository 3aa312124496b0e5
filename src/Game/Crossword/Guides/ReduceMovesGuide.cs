namespace Quillet.Game;

/// <summary>Explains the number of moves in a garden level.</summary>
public sealed class ReduceMovesGuide : NoviceGuide
{
    /// <summary>The panel with the remaining moves and butterflies; null if the scene doesn't have one.</summary>
    public static Node? MovesWithCollect => Stage.World.FindDeep("MovesWithCollect");

    public override void StartGuid()
    {
        Explain(MovesWithCollect!, "Every word costs a move. Catch the butterflies before you run out of moves!");
        UPlayerPrefs.SetBool(PrefKeys.NoviceGuidance_ReduceMoves, true);
    }

    public override void CloseBaseBoard()
    {
        ReportDataManager.ButterflyGuideEvent("FinishReduceMovesGuide");
        base.CloseBaseBoard();
    }
}
