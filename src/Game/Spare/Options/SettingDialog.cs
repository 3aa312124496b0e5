/*
 * Shows a card of four buttons that act as soon as they are clicked. Only the ad button changes
 * the dialog itself, by filling a label that is hidden until then.
 */
namespace Quillet.Game;

/// <summary>A dialog with a few settings: <c>DialogController.instance.Open(new SettingDialog())</c></summary>
public sealed class SettingDialog : Dialog
{
    private readonly Label groupLabel = new() { TextSize = Theme.Body, Color = Theme.SoftInk, Active = false };

    protected override Node CreateView() => new Card("Settings", Theme.Coral)
    {
        Close = ClickClose,
        Children = [
            new Button(Theme.Blue, "Write to us") { Click = XUtils.SendEmail },
            new Button(Theme.Green, "Sign in") { Click = static () => DialogController.Instance?.ShowDialog(DialogType.FBSignIn) },
            new Button(Theme.Gold, "Rate the game") { Click = OnClickRate },
            new Button(Theme.Purple, "Other ads") { Click = ChangeAdGroup },
            groupLabel,
        ],
    };

    /// <summary>
    /// RateGame records the click, not a rating: it is set even if StorePage is null or empty and
    /// nothing opens.
    /// </summary>
    private static void OnClickRate()
    {
        if (Settings.StorePage is { Length: > 0 } page) AddressDialog.OpenExternally(page);
        Data.PlayerData.RateGame = true;
    }

    /// <summary>Assigns the player to a random group for ads.</summary>
    private void ChangeAdGroup()
    {
        // Stored first, because the label below shows the group that CUtils returns, not the drawn
        // number itself.
        CPlayerPrefs.SetInt("PlayerADGroup", Stage.Random.Between(1, 4));
        groupLabel.Text = $"Group{CUtils.GetPlayerADGroup()}";
        groupLabel.Active = true;
    }
}
