namespace Quillet.Game;

/// <summary>The two ways on for whoever is stuck: shuffling the letters, and the hint.</summary>
public sealed class ShuffleHintButton : NoviceGuide
{
    public override void StartGuid()
    {
        // The hints were hidden as long as there was enough to learn.
        ShowHintBar(true);
        var (shuffle, hint) = (Game._pan.shuffleButton, Game._skillManager.normalHint.hintButton);
        maskImage.Show(new Hole(shuffle, "ui/letter-back", 2));
        Node.Add(HighlightCopy.Create(hint));
        Board = new GuideBoard("Stuck?", rows: [
            Line(Theme.Blue, "ui/shuffle", 54, "Mix the letters: new words often catch the eye."),
            Line(Theme.Gold, "ui/icon-hint", 66, $"Or take a hint: one letter for {Data.SkillData.NormalHintCost} coins."),
        ]);
        Board.PointAt(Game._pan.deskImage);
    }

    public override void CloseBaseBoard()
    {
        ReportDataManager.Hint1_teach();
        base.CloseBaseBoard();
    }

    private static Row Line(Tone tone, Picture sign, float size, string text) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 16,
        Children = [
            new Panel { Picture = tone.Round, Size = (100, 100), Children = [new Panel { Picture = sign, Size = (size, size) }] },
            new Paragraph(text) { Width = 400, Align = Align.Left },
        ],
    };
}
