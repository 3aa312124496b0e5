namespace Quillet.Game;

/// <summary>Invites to the game's page, where players meet and can win something. Without a page there is nothing to show.</summary>
public sealed class WinParentVhildSuitDialog(string page) : Dialog
{
    protected override Node? CreateView() => page == "" ? null : new Card("Join in!", Theme.Coral)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-gift", Size = (150, 150) },
            new Paragraph("On our page there is something to win for you and your family. Have a look!"),
            new Button(Theme.Green, "Our page") { Name = "Page", Click = Once(BtnClick) },
        ],
    };

    public void BtnClick()
    {
        AddressDialog.OpenExternally(page);
        Close();
    }
}
