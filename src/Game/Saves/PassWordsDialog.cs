/*
 * Shows the words stored on this computer and has the service replace them. OnStart shows what is
 * stored, or calls Draw at once if there is nothing. The renew button reaches the same Draw
 * through NewWordsDialog, which receives it as a callback and runs it only on confirmation. Draw's
 * answer goes into the stored preference first, and the label is then filled from there.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The player's five words, with which other computers come in.</summary>
public sealed class PassWordsDialog : Dialog
{
    private const string Missing = "...";

    private readonly Label words = new("Words")
    {
        Text = Missing, TextSize = Theme.Heading - 6, Color = Theme.Ink, Wrap = true, BalanceLines = true, Width = Card.InnerWidth - 50,
    };
    private readonly Button renew = new(Theme.Coral, "New words") { Name = "Renew" };

    /// <summary>
    /// Contains the server's address, so words kept for one server aren't shown for another.
    /// </summary>
    internal static string Key => PrefKeys.Passphrase + ServiceConnection.Address;

    /// <summary>Those of who is signed in, as far as this computer knows them.</summary>
    public static string StoredPassphrase { get => UPlayerPrefs.GetString(Key); set => UPlayerPrefs.SetString(Key, value); }

    protected override Node CreateView()
    {
        renew.Click = () => DialogController.instance?.Open(new NewWordsDialog(Draw));
        return new Card("Your computers", Theme.Purple)
        {
            Close = ClickClose, Spacing = 26,
            Children = [
                new Paragraph("Sign in with these words on another computer, and continue there. "
                    + "Anyone who knows them can play as you, so keep them to yourself.") { TextSize = Theme.Small + 2 },
                new Panel { Picture = "ui/panel-cream", Size = (Card.InnerWidth, 170), Children = [words] },
                renew,
            ],
        };
    }

    protected override void OnStart()
    {
        // With nothing stored, merely opening the dialog requests new words, without the question
        // that NewWordsDialog asks.
        if (StoredPassphrase == "") Draw();
        else words.Text = StoredPassphrase;
    }

    /// <summary>The old ones are forgotten first: whatever becomes of the answer, they may be worthless.</summary>
    private void Draw()
    {
        // The disabled button also marks a request under way, so a second call sends nothing until
        // the first is answered.
        if (!renew.Interactable) return;
        StoredPassphrase = "";
        (words.Text, renew.Interactable) = (Missing, false);
        ServiceClient.Send<Passphrase>(ComputerPaths.NewPassphrase, new { }, answer =>
        {
            // Comes before the check for a closed dialog, so that words arriving late are still
            // kept. A null answer or empty text leaves nothing stored, and the next opening asks
            // again.
            if (answer?.Text is { Length: > 0 } drawn) StoredPassphrase = drawn;
            if (!this.Exists()) return;
            renew.Interactable = true;
            words.Text = StoredPassphrase != "" ? StoredPassphrase : "No answer. Try again later.";
        });
    }
}

/// <summary>Asks before the old words become worthless.</summary>
public sealed class NewWordsDialog(Action draw) : Dialog
{
    protected override Node CreateView() => new Card("New words?", Theme.Coral)
    {
        Children = [
            new Paragraph("The old words will stop working, and your other computers are signed out until you enter the new ones there."),
            new ButtonRow(
                new Button(Theme.Blue, "New words") { Name = "Draw", Click = Once(Draw) },
                new Button(Theme.Green, "Keep these") { Click = ClickClose }),
        ],
    };

    private void Draw()
    {
        PlayButton();
        Close();
        draw();
    }
}
