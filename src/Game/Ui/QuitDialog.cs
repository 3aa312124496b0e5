/*
 * Builds a card whose Quit button calls Stage.Quit directly, without closing the dialog first,
 * while Stay and the card's Close action share the inherited ClickClose.
 */
namespace Quillet.Game;

/// <summary>Asks the player to confirm that the game should end.</summary>
public sealed class QuitDialog : Dialog
{
    protected override Node CreateView() => new Card("Leaving?", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-wave", Size = (150, 150) },
            new Paragraph("Your words will wait for you."),
            new ButtonRow(new Button(Theme.Blue, "Quit") { Click = Stage.Quit }, new Button(Theme.Green, "Stay") { Click = ClickClose }),
        ],
    };
}
