using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The dialog in which the player enters bonus codes. It also shows the e-mail address to which the codes are sent, and a button that removes it.
/// </summary>
public sealed class MailCodeDialog : Dialog
{
    private const int MaxCodeLength = 40;

    private readonly TextField codeField = new()
    {
        Size = (Card.InnerWidth, 84), Placeholder = "Your code", MaxLength = MaxCodeLength,
    };
    private readonly Label addressLabel = new()
    {
        TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
        Anchor = Left, Pivot = (0, 0.5f), X = 24, Size = (370, 40), MinTextSize = 14,
    };

    private static EmailGatherManager Manager => AppFacade.Instance.GetEmailGatherManager;

    protected override Node CreateView()
    {
        codeField.Label.TextSize = Theme.Heading;
        codeField.Submitted = _ => Claim();
        addressLabel.Text = Manager.UserEmail;
        return new Card("Bonus codes", Theme.Blue)
        {
            Close = ClickClose,
            Children = [
                new Panel { Picture = "ui/icon-ticket", Size = (120, 120) },
                codeField,
                new Button(Theme.Green, "Collect") { Name = "Claim", Click = Claim },
                new Panel
                {
                    Picture = "ui/panel-blue", Size = (Card.InnerWidth, 72), Active = Manager.UserEmail != "",
                    Children = [
                        addressLabel,
                        new Button
                        {
                            Name = "Remove", Picture = "ui/trash", Color = Theme.SoftInk, Size = (38, 38), Anchor = Right, X = -38, Click = Remove,
                        },
                    ],
                },
            ],
        };
    }

    public override void RefreshData() => codeField.Text = dialogParams?.getExtraString("code", "") ?? "";

    private void Claim()
    {
        if (!isShowing) return;
        PlayButton();
        // If there are two saved games, the player must first choose which one to keep. Otherwise the coins could go into the other one and be lost with it.
        if (AppFacade.Instance.GetDataSyncManager.PromptForChoice()) return;
        ReportDataManager.MailCodeClaimClick();
        Manager.GetCodeGift(codeField.Text,
            static coins => DialogController.Instance?.ShowDialog(DialogType.Gift, DialogShow.REPLACE_CURRENT, new DialogData(coins, null)),
            static error => Toast.Instance?.ShowMessage(error, 2.5f));
    }

    private void Remove() => Manager.RemoveUserEmail(isRemoved =>
    {
        var message = isRemoved ? "Your address has been removed." : "The service doesn't answer, so your address is still there.";
        Toast.Instance?.ShowMessage(message, 3);
        if (isRemoved && this.Exists()) Close();
    });
}
