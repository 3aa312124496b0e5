/*
 * Shows the player's own code with a copy button, and sends a friend's code to the service. The
 * constructor builds all the controls but adds them only when a real service is connected; in a
 * local game only the explanation appears. The owner calls ShowCode whenever the code may have
 * arrived. Meet handles both the button and the text field, and uses the button's Interactable
 * flag to mark a request that is still running. A new friendship reloads the friends through
 * FBGraph.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The player's own code, and a field for a friend's.</summary>
public sealed class FriendCodes : Column
{
    private const int Group = 4;

    private readonly TextField input = new()
    {
        Size = (Card.InnerWidth, 80), MaxLength = 16, Placeholder = "A friend's code",
        Accepts = static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or ' ',
    };
    private readonly Button meet = new(Theme.Green, "Meet") { Name = "Meet" };
    /// <summary>Some letters are twice as wide as others.</summary>
    private readonly Label own = new("Code")
    {
        TextSize = Theme.Heading - 4, MinTextSize = Theme.Small, LetterSpacing = 3, Color = Theme.Ink, Size = (376, 56), Position = (-16, -16),
    };
    private readonly Button copy;

    public FriendCodes()
    {
        (Name, FitWidth, FitHeight, Spacing) = ("Codes", true, true, 24);
        // The click handler reads the label's text when clicked, so it copies the code that
        // ShowCode filled in later, hyphens included. The input field accepts hyphens, so a copied
        // code can be pasted there.
        copy = new()
        {
            Name = "Copy", Picture = "ui/panel-cream", Size = (Card.InnerWidth, 112), Click = () => Copy(own.Text),
            Children = [
                new Label { Text = "Your code", TextSize = Theme.Small, Color = Theme.SoftInk, Y = 26 }, own,
                new Panel { Picture = "ui/copy", Color = Theme.SoftInk, Size = (34, 34), Anchor = Anchor.Right, X = -34 },
            ],
        };
        input.Submitted = _ => Meet();
        meet.Click = Meet;
        var about = ServiceConnection.IsLocal
            ? "This game is played on this computer alone, so there are no codes to share. Your neighbors on the map are played by the computer."
            : "Anyone who enters your code becomes your friend, and you theirs.";
        Add(new Paragraph(about) { TextSize = Theme.Small + 2 });
        // The controls stay unattached in a local game, but they exist, so ShowCode can still set
        // them.
        if (ServiceConnection.IsLocal) return;
        Add(copy);
        Add(input);
        Add(meet);
    }

    /// <summary>It isn't there before the service has told it.</summary>
    public void ShowCode() => copy.Active = (own.Text = Grouped(Data.FireBaseData.FriendCode)) != "";

    /// <summary>
    /// Splits the code into groups of four; the last may be shorter: "ABCDEFGHJ" becomes
    /// "ABCD-EFGH-J". An empty code gives an empty string, which hides the copy button.
    /// </summary>
    private static string Grouped(string code) => string.Join('-', code.Chunk(Group).Select(static letters => new string(letters)));

    private static void Copy(string code)
    {
        Stage.Input.Clipboard.Text = code;
        Toast.instance?.ShowMessage("Copied");
    }

    private void Meet()
    {
        // Submitting the text field doesn't go through the button, so the running request has to
        // be checked here too.
        if (input.Text == "" || !meet.Interactable) return;
        meet.Interactable = false;
        ServiceClient.Send<AddFriendResponse>(FriendPaths.AddFriend, new AddFriendRequest(input.Text), answer =>
        {
            // A missing answer has a null result and falls through to the last case.
            Toast.instance?.ShowMessage(answer?.Result switch
            {
                AddFriendStatus.Friends => "You're friends now!",
                AddFriendStatus.AlreadyFriends => "You're already friends.",
                AddFriendStatus.NoSuchCode => "Nobody has this code.",
                AddFriendStatus.OwnCode => "This is your own code.",
                AddFriendStatus.TooManyFriends => "One of you already has a hundred friends.",
                _ => "No answer. Try again later.",
            }, 3);
            // The other one may have been faster.
            var areFriends = answer?.Result is AddFriendStatus.Friends or AddFriendStatus.AlreadyFriends;
            // Comes before the check below, because the friends must be reloaded even if this view
            // was closed in the meantime.
            if (areFriends) FBGraph.GetFriends();
            if (!meet.Exists()) return;
            meet.Interactable = true;
            // After a refusal the text stays, so that a mistyped code can be corrected.
            if (areFriends) input.Text = "";
        });
    }
}
