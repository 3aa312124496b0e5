using Quillet.Service;

namespace Quillet.Game;

/// <summary>Shows the player's own friend code, and a field in which to enter a friend's code.</summary>
public sealed class FriendCodes : Column
{
    /// <summary>The number of characters between two hyphens of a friend code.</summary>
    private const int GroupLength = 4;

    private readonly TextField codeField = new()
    {
        Size = (Card.InnerWidth, 80), MaxLength = 16, Placeholder = "A friend's code",
        Accepts = static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or ' ',
    };
    private readonly Button addFriendButton = new(Theme.Green, "Meet") { Name = "Meet" };

    /// <summary>Shows the player's own friend code. The text becomes smaller if the code has many wide letters.</summary>
    private readonly Label ownCode = new("Code")
    {
        TextSize = Theme.Heading - 4, MinTextSize = Theme.Small, LetterSpacing = 3, Color = Theme.Ink, Size = (376, 56), Position = (-16, -16),
    };

    private readonly Button copyButton;

    public FriendCodes()
    {
        Name = "Codes";
        FitWidth = true;
        FitHeight = true;
        Spacing = 24;
        copyButton = CreateCopyButton();
        codeField.Submitted = _ => AddFriend();
        addFriendButton.Click = AddFriend;
        var description = ServiceConnection.IsLocal
            ? "This game is played on this computer alone, so there are no codes to share. Your neighbors on the map are played by the computer."
            : "Anyone who enters your code becomes your friend, and you theirs.";
        Add(new Paragraph(description) { TextSize = Theme.Small + 2 });
        if (ServiceConnection.IsLocal) return;
        Add(copyButton);
        Add(codeField);
        Add(addFriendButton);
    }

    /// <summary>Shows the player's own friend code, or hides it until the service has sent one.</summary>
    public void ShowCode()
    {
        ownCode.Text = FormatCode(Data.FireBaseData.FriendCode);
        copyButton.Active = ownCode.Text != "";
    }

    private Button CreateCopyButton() => new()
    {
        Name = "Copy", Picture = "ui/panel-cream", Size = (Card.InnerWidth, 112), Click = () => Copy(ownCode.Text),
        Children = [
            new Label { Text = "Your code", TextSize = Theme.Small, Color = Theme.SoftInk, Y = 26 },
            ownCode,
            new Panel { Picture = "ui/copy", Color = Theme.SoftInk, Size = (34, 34), Anchor = Anchor.Right, X = -34 },
        ],
    };

    /// <summary>Returns a friend code as players see it, with hyphens.</summary>
    public static string FormatCode(string code) => string.Join('-', code.Chunk(GroupLength).Select(static letters => new string(letters)));

    private static void Copy(string code)
    {
        Stage.Input.Clipboard.Text = code;
        Toast.Instance?.ShowMessage("Copied");
    }

    private void AddFriend()
    {
        if (codeField.Text == "" || !addFriendButton.Interactable) return;
        addFriendButton.Interactable = false;
        ServiceClient.Send<AddFriendResponse>(FriendPaths.AddFriend, new AddFriendRequest(codeField.Text), response => OnResponse(response?.Result));
    }

    /// <param name="status">The service's response, or null if there was none.</param>
    private void OnResponse(AddFriendStatus? status)
    {
        Toast.Instance?.ShowMessage(GetMessage(status), 3);
        // The two players are already friends if the other one has entered this player's code first.
        var areFriends = status is AddFriendStatus.Friends or AddFriendStatus.AlreadyFriends;
        if (areFriends) FBGraph.GetFriends();
        if (!addFriendButton.Exists()) return;
        addFriendButton.Interactable = true;
        if (areFriends) codeField.Text = "";
    }

    private static string GetMessage(AddFriendStatus? status) => status switch
    {
        AddFriendStatus.Friends => "You're friends now!",
        AddFriendStatus.AlreadyFriends => "You're already friends.",
        AddFriendStatus.NoSuchCode => "Nobody has this code.",
        AddFriendStatus.OwnCode => "This is your own code.",
        AddFriendStatus.TooManyFriends => "One of you already has a hundred friends.",
        _ => "No answer. Try again later.",
    };
}
