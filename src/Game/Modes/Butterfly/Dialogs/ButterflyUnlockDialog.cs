namespace Quillet.Game;

/// <summary>Announces a new garden, which a new sub-world of the main map has unlocked.</summary>
public sealed class ButterflyUnlockDialog : Dialog
{
    protected override Node CreateView() => new Card("A new garden!", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-butterfly", Size = (150, 150) },
            new Paragraph("New butterflies are waiting there to be caught."),
            new ButtonRow(new Button(Theme.Green, "Visit") { Name = "Visit", Click = Once(Visit) }),
        ],
    };

    private void Visit()
    {
        Close();
        ButterflyEnter.Click();
    }
}
