namespace Quillet.Game;

/// <summary>Invites the player to a competition on the game's web page.</summary>
/// <param name="page">The address of the web page. If it is empty, the dialog isn't shown.</param>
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
