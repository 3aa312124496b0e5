using Quillet.Service;

namespace Quillet.Game;

/// <summary>Shows the player's passphrase. The player can enter its five words on another computer to sign in there.</summary>
public sealed class PassphraseDialog : Dialog
{
    private const string Placeholder = "...";

    private readonly Label passphraseLabel = new("Words")
    {
        Text = Placeholder, TextSize = Theme.Heading - 6, Color = Theme.Ink, Wrap = true, BalanceLines = true, Width = Card.InnerWidth - 50,
    };
    private readonly Button renewButton = new(Theme.Coral, "New words") { Name = "Renew" };

    internal static string PrefKey => PrefKeys.Passphrase + ServiceConnection.Address;

    /// <summary>
    /// The player's passphrase, as stored on this computer; empty if it isn't stored here. If it is empty, this dialog requests a new one as soon as it opens,
    /// which signs out the player's other computers.
    /// </summary>
    public static string StoredPassphrase { get => UPlayerPrefs.GetString(PrefKey); set => UPlayerPrefs.SetString(PrefKey, value); }

    protected override Node CreateView()
    {
        renewButton.Click = () => DialogController.Instance?.Open(new NewPassphraseDialog(RequestPassphrase));
        return new Card("Your computers", Theme.Purple)
        {
            Close = ClickClose, Spacing = 26,
            Children = [
                new Paragraph("Sign in with these words on another computer, and continue there. "
                    + "Anyone who knows them can play as you, so keep them to yourself.") { TextSize = Theme.Small + 2 },
                new Panel { Picture = "ui/panel-cream", Size = (Card.InnerWidth, 170), Children = [passphraseLabel] },
                renewButton,
            ],
        };
    }

    protected override void OnStart()
    {
        if (StoredPassphrase == "") RequestPassphrase();
        else passphraseLabel.Text = StoredPassphrase;
    }

    /// <summary>
    /// Requests a new passphrase, which signs out the player's other computers. Deletes the stored one first: even if the response is lost, it may no longer
    /// be valid.
    /// </summary>
    private void RequestPassphrase()
    {
        if (!renewButton.Interactable) return;
        StoredPassphrase = "";
        passphraseLabel.Text = Placeholder;
        renewButton.Interactable = false;
        ServiceClient.Send<Passphrase>(ComputerPaths.NewPassphrase, new { }, response =>
        {
            if (response?.Text is { Length: > 0 } passphrase) StoredPassphrase = passphrase;
            if (!this.Exists()) return;
            renewButton.Interactable = true;
            passphraseLabel.Text = StoredPassphrase != "" ? StoredPassphrase : "No answer. Try again later.";
        });
    }
}

/// <summary>Asks whether to create a new passphrase, because the old one then becomes invalid.</summary>
public sealed class NewPassphraseDialog(Action requestPassphrase) : Dialog
{
    protected override Node CreateView() => new Card("New words?", Theme.Coral)
    {
        Children = [
            new Paragraph("The old words will stop working, and your other computers are signed out until you enter the new ones there."),
            new ButtonRow(
                new Button(Theme.Blue, "New words") { Name = "Draw", Click = Once(Confirm) },
                new Button(Theme.Green, "Keep these") { Click = ClickClose }),
        ],
    };

    private void Confirm()
    {
        PlayButton();
        Close();
        requestPassphrase();
    }
}
