/*
 * Collects an address through two text fields that must agree, stores it with the manager and pays
 * coins once. CreateView builds the card; the button and a submit in the second field both lead to
 * OnConfirm, which checks the input and passes it on to Confirm. The saved EmailPaid flag links
 * the parts: it decides whether the button shows a coin badge and whether Confirm pays or just
 * closes.
 */
using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>Asks for the player's e-mail address and explains what it is used for. The player has to enter it twice, to avoid typing errors.</summary>
public sealed partial class MailGiftDialog : Dialog
{
    private const int MaxAddressLength = 254;

    private readonly TextField addressField = CreateField("Your e-mail address");
    private readonly TextField confirmationField = CreateField("Your e-mail address again");

    private static EmailGatherManager Manager => AppFacade.Instance.GetEmailGatherManager;

    /// <summary>Whether the player has already received the coins for entering an e-mail address.</summary>
    private static bool IsRewardGiven => CPlayerPrefs.GetBool(PrefKeys.EmailPaid, false);

    public static bool IsValidAddress(string? text) => text is not null && AddressPattern().IsMatch(text);

    protected override Node CreateView()
    {
        addressField.Submitted = _ => confirmationField.Focus();
        confirmationField.Submitted = _ => OnConfirm();
        // Built once with the view, so the amount is the one at that moment.
        var privacyText = ServiceConnection.IsLocal
            ? "It stays on this computer."
            : $"With it the service gets an id of this computer and what you have paid so far (${Data.BusinessData.PlayerCostMoney:0.00}), "
                + "now and at each start. You can remove it at any time.";
        var confirm = new Button(Theme.Green, "Confirm") { Name = "Confirm", Click = OnConfirm };
        if (!IsRewardGiven) confirm.Add(new Badge($"+{Manager.GetRewardCoins()}"));
        return new Card("Bonus codes", Theme.Blue)
        {
            Close = ClickClose, Spacing = 24,
            Children = [
                new Panel { Picture = "ui/icon-envelope", Size = (100, 100) },
                new Paragraph("We send you codes that bring coins."),
                addressField, confirmationField,
                new Paragraph(privacyText) { TextSize = Theme.Small, Color = Theme.SoftInk },
                confirm,
            ],
        };
    }

    private static TextField CreateField(string placeholder) =>
        new() { Size = (Card.InnerWidth, 76), Placeholder = placeholder, MaxLength = MaxAddressLength };

    private void OnConfirm()
    {
        if (!isShowing) return;
        var address = addressField.Text.Trim();
        var repeatedAddress = confirmationField.Text.Trim();
        if (!IsValidAddress(address) || !IsValidAddress(repeatedAddress))
            Toast.Instance?.ShowMessage("Please enter your e-mail address in both fields.");
        else if (address != repeatedAddress) Toast.Instance?.ShowMessage("The two addresses differ. Please check them.");
        else Confirm(address);
    }

    /// <summary>Stores the player's e-mail address. The player gets coins for the first one.</summary>
    private void Confirm(string address)
    {
        PlayButton();
        // Comes before the reward check, so that a later address is stored too, though it earns
        // nothing.
        Manager.SetUserEmail(address);
        if (IsRewardGiven)
        {
            Close();
            return;
        }
        // Set before the coins are given, so that another confirmation can't pay again.
        CPlayerPrefs.SetBool(PrefKeys.EmailPaid, true);
        // Read once, so that the credited amount and the one in the gift dialog agree.
        var coins = Manager.GetRewardCoins();
        Prize.Give(PropStatisticsData.RewardLocation.input_email, new Prize(PrizeKind.Coins, coins));
        DialogController.Instance?.ShowDialog(DialogType.Gift, DialogShow.REPLACE_CURRENT, new DialogData(coins, null));
    }

    // A name, "@", and a domain or an IP address in brackets.
    [GeneratedRegex(@"^[\w.+-]+@(\[\d{1,3}\.\d{1,3}\.\d{1,3}\.|([\w-]+\.)+)([A-Za-z]{2,24}|\d{1,3})\]?$")]
    private static partial Regex AddressPattern();
}
