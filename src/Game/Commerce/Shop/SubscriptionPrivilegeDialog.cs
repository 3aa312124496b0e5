namespace Quillet.Game;

/// <summary>Contains links to the privacy policy and the terms.</summary>
public sealed class SubscriptionPrivilegeDialog : Dialog
{
    protected override Node CreateView() => new Card("Good to know", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Button(Theme.Blue, "Privacy") { Name = "Privacy", Click = static () => Open(Const.PrivacyPolicyUrl, HelpPages.Privacy) },
            new Button(Theme.Blue, "Terms") { Name = "Terms", Click = static () => Open(Const.TermsOfServiceUrl, HelpPages.Terms) },
        ],
    };

    /// <summary>Opens an address in the browser. If the address is empty, opens one of the game's own help pages instead.</summary>
    public static void Open(string address, string page)
    {
        if (address != "") AddressDialog.OpenExternally(address);
        else DialogController.Instance?.ShowDialog(DialogType.WebDialog, DialogShow.STACK, new DialogData(page));
    }
}
