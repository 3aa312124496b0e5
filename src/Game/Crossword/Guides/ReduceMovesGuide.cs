namespace Quillet.Game;

/// <summary>Points at the moves that are left, in the butterfly mode.</summary>
public sealed class ReduceMovesGuide : NoviceGuide
{
    /// <summary>The scene's panel with the moves and the butterflies; none in other scenes.</summary>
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
