namespace Quillet.Game;

/// <summary>Shows that a caught butterfly brings letters.</summary>
public sealed class CatchButterflyGuide : NoviceGuide
{
    private static readonly PerStage<Node[]> letters = new(static () => []);

    /// <summary>What it has just brought.</summary>
    public static Node[] Letters { get => letters.Value; set => letters.Value = value; }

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
