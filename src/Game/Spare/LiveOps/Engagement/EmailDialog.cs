namespace Quillet.Game;

/// <summary>The dialog from which the player can write an e-mail to the makers of the game.</summary>
public sealed class EmailDialog : Dialog
{
    protected override Node CreateView() => new Card("Write to us", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-envelope", Size = (120, 120) },
            new Paragraph("A question, or an idea? Tell us!"),
            new Button(Theme.Green, "Write") { Click = OnClickEmail },
        ],
    };

    private void OnClickEmail()
    {
        Close();
        XUtils.SendEmail();
    }
}
