namespace Quillet.Game;

/// <summary>Shows an address that can't be opened on this computer, so that the player can copy it.</summary>
public sealed class AddressDialog : Dialog
{
    private readonly Label address = new()
    {
        TextSize = Theme.Body, Color = Theme.Blue.Dark, Wrap = true, Size = (Card.InnerWidth - 40, 100), MinTextSize = 16,
    };

    /// <summary>Opens a web page or an e-mail in the default program. If that fails, shows the address in this dialog.</summary>
    public static void OpenExternally(string address) => ExternalPrograms.Open(address, () =>
        DialogController.Instance?.ShowDialog(DialogType.AddressDialog, DialogShow.STACK, new DialogData(address)));

    protected override Node CreateView() => new Card("Here it is", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Paragraph("This computer can't open the address. You can copy it:"),
            new Panel { Picture = "ui/panel-blue", Size = (Card.InnerWidth, 130), Children = [address] },
            new Button(Theme.Green, "Copy") { Click = Copy },
        ],
    };

    /// <summary>Shows the address. A link for an e-mail can contain a prepared text, which is left out.</summary>
    public override void RefreshData()
    {
        const string MailPrefix = "mailto:";
        var link = dialogData.Text ?? "";
        address.Text = link.StartsWith(MailPrefix, StringComparison.Ordinal) ? link[MailPrefix.Length..].Split('?')[0] : link;
    }

    private void Copy()
    {
        Stage.Input.Clipboard.Text = address.Text;
        Toast.Instance?.ShowMessage("Copied");
        Close();
    }
}
