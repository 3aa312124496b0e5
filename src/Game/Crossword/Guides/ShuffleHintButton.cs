/*
 * Shows both ways out at once, with one card that has a row for each. The shuffle button is seen
 * through a hole in the dark layer, the hint button as a copy above it. The card points at the
 * wheel's desk image and not at either button.
 */
namespace Quillet.Game;

/// <summary>Explains what helps players who are stuck: shuffling the letters, or using a hint.</summary>
public sealed class ShuffleHintButton : NoviceGuide
{
    public override void StartGuid()
    {
        // Earlier tutorials have hidden the hint buttons.
        ShowHintBar(true);
        var shuffle = Game.Parts.Wheel.ShuffleButton;
        var hint = Game.Parts.Hints.normalHint.hintButton;
        // The hole only makes the button visible. It isn't marked as interactable, so the dark
        // layer still blocks taps on it.
        maskImage.Show(new SpotlightHole(shuffle, "ui/letter-back", 2));
        Node.Add(HighlightCopy.Create(hint));
        // The price is read once, when the card is created, and doesn't change while the card is
        // open.
        Board = new GuideBoard("Stuck?", rows: [
            CreateRow(Theme.Blue, "ui/shuffle", 54, "Mix the letters: new words often catch the eye."),
            CreateRow(Theme.Gold, "ui/icon-hint", 66, $"Or take a hint: one letter for {Data.SkillData.NormalHintCost} coins."),
        ]);
        Board.PointAt(Game.Parts.Wheel.deskImage);
    }

    public override void CloseBaseBoard()
    {
        ReportDataManager.Hint1_teach();
        base.CloseBaseBoard();
    }

    private static Row CreateRow(Tone tone, Picture icon, float iconSize, string text) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 16,
        Children = [
            new Panel
            {
                Picture = tone.Round, Size = (100, 100), Children = [new Panel { Picture = icon, Size = (iconSize, iconSize) }],
            },
            new Paragraph(text) { Width = 400, Align = Align.Left },
        ],
    };
}
