namespace Quillet.Game;

/// <summary>Invites the player to the game's web page, where there is something to win.</summary>
/// <param name="page">The address. The dialog isn't shown if it is empty.</param>
public sealed class WinParentVhildSuitDialog(string page) : Dialog
{
    protected override Node? CreateView() => page == "" ? null : new Card("Join in!", Theme.Coral)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-gift", Size = (150, 150) },
            new Paragraph("On our page there is something to win for you and your family. Have a look!"),
            new Button(Theme.Green, "Our page") { Name = "Page", Click = Once(OpenPage) },
        ],
    };

    public void OpenPage()
    {
        AddressDialog.OpenExternally(page);
        Close();
    }
}
