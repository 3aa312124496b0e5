/*
 * Builds a card whose message depends on ServiceConnection.IsLocal: a local connection adds that
 * the word was noted on this computer, while closing and continuing run separate handlers.
 */
namespace Quillet.Game;

/// <summary>Thanks the player for suggesting a word.</summary>
public sealed class BonusWordMissingResultDialog : OkDialog
{
    protected override Node CreateView() => new Card("Thank you!", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-thumbs-up", Size = (150, 150) },
            new Paragraph(ServiceConnection.IsLocal ? "Your word has been noted on this computer." : "Your word has been noted."),
            new Button(Theme.Green, "Continue") { Click = OnOkClick },
        ],
    };
}
