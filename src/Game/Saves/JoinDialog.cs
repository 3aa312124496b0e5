using Quillet.Service;

namespace Quillet.Game;

/// <summary>Lets a player who already plays on another computer sign in here. They enter the five words that the other computer shows.</summary>
/// <param name="wasSignedOut">Whether this computer was signed out: another one has requested a new passphrase, or there were too many computers.</param>
public sealed class JoinDialog(bool wasSignedOut = false) : Dialog
{
    private const int MaxPassphraseLength = 60;

    private readonly TextField input = new()
    {
        Size = (Card.InnerWidth, 80), MaxLength = MaxPassphraseLength, Placeholder = "Your five words",
        Accepts = static letter => char.IsAsciiLetter(letter) || letter is ' ' or ',' or '-',
    };
    private readonly Button joinButton = new(Theme.Green, "Sign in") { Name = "Join" };

    /// <summary>Informs the player that this computer was signed out. The message is only shown once.</summary>
    public static void ShowSignedOut()
    {
        UPlayerPrefs.DeleteKey(PrefKeys.WasSignedOut);
        DialogController.Instance?.Open(new JoinDialog(wasSignedOut: true));
    }

    protected override Node CreateView()
    {
        if (ServiceConnection.IsLocal) return CreateOfflineCard();
        input.Submitted = _ => OnJoinClick();
        input.Label.TextSize = Theme.Small;
        joinButton.Click = OnJoinClick;
        var instructions = wasSignedOut
            ? "Another computer has signed this one out. To sign in again, enter your five words. "
                + "You'll find them there, in the settings under \"Your computers\"."
            : "On the computer where you are signed in, the settings show five words under \"Your computers\". Enter them here.";
        return new Card(wasSignedOut ? "Signed out" : "Another computer", Theme.Blue)
        {
            Close = ClickClose, Spacing = 26,
            Children = [new Paragraph(instructions) { TextSize = Theme.Small + 2 }, input, joinButton],
        };
    }

    /// <summary>Creates the message that is shown if the game isn't connected to a server. Signing in isn't possible then.</summary>
    private Card CreateOfflineCard() => new("Another computer", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-house", Size = (120, 120) },
            new Paragraph("This game keeps everything on this computer, so there's no other one to continue from."),
        ],
    };

    /// <summary>Signs in with the entered words. If the game on this computer may belong to somebody else, asks whose it is first.</summary>
    private void OnJoinClick()
    {
        var passphrase = new Passphrase(input.Text).Normalized;
        if (passphrase == "" || !joinButton.Interactable) return;
        PlayButton();
        var isOwnGame = DataSyncManager.HasNoProgress || passphrase == PassphraseDialog.StoredPassphrase;
        if (isOwnGame) SignIn(passphrase, isGuest: false);
        else DialogController.Instance?.Open(new WhoseGameDialog(isMine => SignIn(passphrase, isGuest: !isMine)));
    }

    private void SignIn(string passphrase, bool isGuest)
    {
        joinButton.Interactable = false;
        if (isGuest) GuestSignIn.SignIn(passphrase, OnCompleted);
        else AppFacade.Instance.GetFaceBookManager.LogInWithPassphrase(passphrase, OnCompleted);
    }

    /// <param name="isCorrect">Whether the passphrase is correct; null if the service didn't respond.</param>
    private void OnCompleted(bool? isCorrect)
    {
        if (isCorrect is null) Toast.Instance?.ShowMessage("No answer. Try again later.", 3);
        else if (isCorrect == false) Toast.Instance?.ShowMessage("No player has these words.", 3);
        if (!this.Exists()) return;
        joinButton.Interactable = true;
        if (isCorrect == true) Close();
    }
}
