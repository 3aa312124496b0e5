namespace Quillet.Game;

/// <summary>Explains which data the game stores and sends. The first time, the player can only close this dialog by accepting.</summary>
public sealed class PrivacyPolicyDialog : Dialog
{
    private static bool IsAccepted
    {
        get => UPlayerPrefs.GetBool(PrefKeys.PrivacyPolicyShown, false);
        set => UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, value);
    }

    /// <summary>The address of the publisher's privacy policy. If it is empty, the link leads to a page inside the game.</summary>
    private static string LinkUrl => Const.PrivacyPolicyUrl;

    protected override Node CreateView() => new Card(IsAccepted ? "Privacy" : "Welcome!", Theme.Green)
    {
        Close = IsAccepted ? ClickClose : null,
        Children = [
            new Panel { Picture = "ui/icon-shield", Size = (130, 130) },
            new Paragraph("Your game is kept on this computer. If you play on someone's server, it goes there too, "
                + "with the name, the picture and the e-mail address that you choose to enter."),
            new Button
            {
                Name = "Link", Size = (Card.InnerWidth, 56), Click = OnClickLink,
                Children = [new Label { Text = "Read the privacy policy", TextSize = Theme.Body, Color = Theme.Blue.Dark }],
            },
            new Button(Theme.Green, IsAccepted ? "Got it" : "Continue") { Name = "Continue", Click = OnClickContinue },
        ],
    };

    public override void Show()
    {
        canClose = IsAccepted;
        base.Show();
    }

    private static void OnClickLink()
    {
        if (LinkUrl != "") AddressDialog.OpenExternally(LinkUrl);
        else DialogController.Instance?.ShowDialog(DialogType.WebDialog, DialogShow.STACK, new DialogData(HelpPages.Privacy));
    }

    public void OnClickContinue()
    {
        IsAccepted = true;
        Close();
    }
}
