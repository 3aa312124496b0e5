/*
 * Builds a card with a cloud icon, a request to try again later and one OK button, whose click
 * goes to the inherited handler.
 */
namespace Quillet.Game;

/// <summary>Tells the player that signing in has failed.</summary>
public sealed class FBLoginFailDialog : OkDialog
{
    protected override Node CreateView() => new Card("No answer", Theme.Blue)
    {
        Children = [
            new Panel { Picture = "ui/icon-cloud", Size = (120, 120) },
            new Paragraph("The service doesn't answer. Nothing has changed; please try again later."),
            new Button(Theme.Green, "OK") { Click = OnOkClick },
        ],
    };
}
