namespace Quillet.Game;

/// <summary>Thanks for a word that was sent.</summary>
public sealed class BonusWordMissingResultDialog : OkDialog
{
    protected override Node View() => new Card("Thank you!", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-thumbs-up", Size = (150, 150) },
            new Paragraph("The more words we hear of, the better the list gets."),
            new Button(Theme.Green, "Go on") { Click = OnOkClick },
        ],
    };
}
