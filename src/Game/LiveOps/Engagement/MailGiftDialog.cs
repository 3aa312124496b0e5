using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>Asks for an e-mail address, twice, and says what becomes of it.</summary>
public sealed partial class MailGiftDialog : Dialog
{
    private const int LongestAddress = 254;

    private readonly TextField Email1Editor = Field("Your e-mail address"), Email2Editor = Field("Your e-mail address again");

    private static EmailGatherManager Manager => AppFacade.Instance.GetEmailGatherManager;
    private static bool IsPaid => CPlayerPrefs.GetBool(PrefKeys.EmailPaid, false);

    public static bool CheckEMailValidly(string? text) => text is not null && Address().IsMatch(text);

    protected override Node CreateView()
    {
        (Email1Editor.Submitted, Email2Editor.Submitted) = (_ => Email2Editor.Focus(), _ => OnConfirm());
        var about = ServiceConnection.IsLocal
            ? "It stays on this computer."
            : $"With it the service gets an id of this computer and what you have paid so far (${Data.BusinessData.PlayerCostMoney:0.00}), "
                + "now and at each start. You can remove it at any time.";
        var confirm = new Button(Theme.Green, "Confirm") { Name = "Confirm", Click = OnConfirm };
        if (!IsPaid) confirm.Add(new Badge($"+{Manager.GetRewardCoins()}"));
        return new Card("Bonus codes", Theme.Blue)
        {
            Close = ClickClose, Spacing = 24,
            Children = [
                new Panel { Picture = "ui/icon-envelope", Size = (100, 100) },
                new Paragraph("We send you codes that bring coins."),
                Email1Editor, Email2Editor,
                new Paragraph(about) { TextSize = Theme.Small, Color = Theme.SoftInk },
                confirm,
            ],
        };
    }

    private static TextField Field(string hint) => new() { Size = (Card.InnerWidth, 76), Placeholder = hint, MaxLength = LongestAddress };

    private void OnConfirm()
    {
        if (!isShowing) return;
        var (address, again) = (Email1Editor.Text.Trim(), Email2Editor.Text.Trim());
        if (!CheckEMailValidly(address) || !CheckEMailValidly(again)) Toast.instance?.ShowMessage("Please enter your e-mail address in both fields.");
        else if (address != again) Toast.instance?.ShowMessage("The two addresses differ. Please check them.");
        else Confirm(address);
    }

    private void Confirm(string address)
    {
        PlayButton();
        Manager.SetUserEmail(address);
        if (IsPaid)
        {
            Close();
            return;
        }
        CPlayerPrefs.SetBool(PrefKeys.EmailPaid, true);
        var coins = Manager.GetRewardCoins();
        Prize.Give(PropStatisticsData.RewardLocation.input_email, new Prize(PrizeKind.Coins, coins));
        DialogController.instance?.ShowDialog(DialogType.Gift, DialogShow.REPLACE_CURRENT, new DialogData(coins, null));
    }

    [GeneratedRegex(@"^[\w.-]+@(\[\d{1,3}\.\d{1,3}\.\d{1,3}\.|([\w-]+\.)+)([A-Za-z]{2,24}|\d{1,3})\]?$")]
    private static partial Regex Address();
}
