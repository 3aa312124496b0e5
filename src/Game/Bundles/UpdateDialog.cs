/*
 * Shows a card with a picture, a text and one button; the button and the card's Close both call
 * ClickClose, so they behave alike.
 */
namespace Quillet.Game;

/// <summary>Informs the player that new worlds were downloaded.</summary>
public sealed class UpdateDialog : Dialog
{
    protected override Node CreateView() => new Card("New worlds", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-gift", Size = (150, 150) },
            new Paragraph("More of the map has arrived."),
            new ButtonRow(new Button(Theme.Green, "Great!") { Click = ClickClose }),
        ],
    };
}
