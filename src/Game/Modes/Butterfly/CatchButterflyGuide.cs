namespace Quillet.Game;

/// <summary>The tutorial that explains how a caught butterfly reveals letters.</summary>
public sealed class CatchButterflyGuide : NoviceGuide
{
    private static readonly PerStage<Node[]> RevealedLetters = new(static () => []);

    /// <summary>The letters that the butterfly has just revealed. Set before the tutorial starts.</summary>
    public static Node[] Letters { get => RevealedLetters.Value; set => RevealedLetters.Value = value; }

    public override void StartGuid()
    {
        foreach (var letter in Letters.Skip(1)) Node.Add(HighlightCopy.Create(letter));
        if (Letters is [var first, ..]) Explain(first, "Every butterfly that you catch shows you letters. If another one sits there, it is caught too!");
        else Board = new GuideBoard("Every butterfly that you catch shows you letters.");
    }

    public override void CloseBaseBoard()
    {
        ReportDataManager.ButterflyGuideEvent("FinishButterflyCombo");
        base.CloseBaseBoard();
    }
}
