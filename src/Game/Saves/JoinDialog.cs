using Quillet.Service;

namespace Quillet.Game;

/// <summary>The second way to sign in: with the five words of who plays on another computer already.</summary>
/// <param name="wasSignedOut">Whether this computer belonged to the player until another one drew new words.</param>
public sealed class JoinDialog(bool wasSignedOut = false) : Dialog
{
    private const int Longest = 60;

    private readonly TextField input = new()
    {
        Size = (Card.InnerWidth, 80), MaxLength = Longest, Placeholder = "Your five words",
        Accepts = static letter => char.IsAsciiLetter(letter) || letter is ' ' or ',' or '-',
    };
    private readonly Button join = new(Theme.Green, "Sign in") { Name = "Join" };

    /// <summary>Tells once that this computer was signed out.</summary>
    public static void ShowSignedOut()
    {
        UPlayerPrefs.DeleteKey(PrefKeys.WasSignedOut);
        DialogController.instance?.Open(new JoinDialog(true));
    }

    protected override Node CreateView()
    {
        (input.Submitted, join.Click, input.Label.TextSize) = (_ => Join(), Join, Theme.Small);
        var question = wasSignedOut
            ? "Another computer has signed this one out. To sign in again, enter the new words. "
                + "You'll find them there, in the settings under \"Your computers\"."
            : "On the computer where you are signed in, the settings show five words under \"Your computers\". Enter them here.";
        return ServiceConnection.IsLocal
            ? new Card("Another computer", Theme.Blue)
            {
                Close = ClickClose,
                Children = [
                    new Panel { Picture = "ui/icon-house", Size = (120, 120) },
                    new Paragraph("This game keeps everything on this computer, so there's no other one to continue from."),
                ],
            }
            : new Card(wasSignedOut ? "Signed out" : "Another computer", Theme.Blue)
            {
                Close = ClickClose, Spacing = 26,
                Children = [
                    new Paragraph(question) { TextSize = Theme.Small + 2 },
                    input, join,
                ],
            };
    }

    /// <summary>Where a game lies already, the first question is whose it is.</summary>
    private void Join()
    {
        var words = new Passphrase(input.Text).Normalized;
        if (words == "" || !join.Interactable) return;
        PlayButton();
        if (DataSyncManager.HasNoProgress || words == PassWordsDialog.StoredPassphrase) Join(words, isGuest: false);
        else DialogController.instance?.Open(new WhoseGameDialog(isMine => Join(words, !isMine)));
    }

    private void Join(string words, bool isGuest)
    {
        join.Interactable = false;
        if (isGuest) PlayerFolder.SignInAsGuest(words, Answered);
        else AppFacade.Instance.GetFaceBookManager.LogInWithPassphrase(words, Answered);
    }

    private void Answered(bool? found)
    {
        if (found != true) Toast.instance?.ShowMessage(found is null ? "No answer. Try again later." : "No player has these words.", 3);
        if (!this.Exists()) return;
        join.Interactable = true;
        if (found == true) Close();
    }
}
