/*
 * Asks for confirmation and then has the service remove the friend. The dialog closes before the
 * response arrives. The outcome therefore appears outside it, as a message or through reloaded
 * friends.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Asks the player whether to remove a friend. The player also disappears from that friend's list.</summary>
public sealed class RemoveFriendDialog(FBFriendItem friend) : Dialog
{
    protected override Node CreateView() => new Card("Remove this friend?", Theme.Coral)
    {
        Children = [
            new Photo(friend, 120),
            new Paragraph($"You and {PlayerAppearance.CleanName(friend.name)} won't see each other on the map anymore."),
            new ButtonRow(
                new Button(Theme.Blue, "Remove") { Name = "End", Click = Once(RemoveFriend) },
                new Button(Theme.Green, "Keep") { Click = ClickClose }),
        ],
    };

    private void RemoveFriend()
    {
        PlayButton();
        Close();
        // The callback is static and uses nothing of this dialog, which is already closed by then.
        // After a null response, the friends aren't reloaded.
        ServiceClient.Send<EmptyResponse>(FriendPaths.RemoveFriend, new RemoveFriendRequest(friend.id), static response =>
        {
            if (response is null) Toast.Instance?.ShowMessage("No answer. Try again later.");
            else FBGraph.GetFriends();
        });
    }
}
