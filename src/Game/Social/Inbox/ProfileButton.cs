/*
 * Fills the row from Data.FireBaseData in the constructor. Afterwards InboxChanged refreshes only
 * the friend count, so a new name or picture needs a new button.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the player's name, picture and number of friends. Clicking it opens the list of friends.</summary>
public sealed class ProfileButton : Button
{
    /// <summary>
    /// Kept in a field because CountFriends rewrites its text later.
    /// </summary>
    private readonly Label friendCount = new()
    {
        TextSize = Theme.Small, Color = Theme.SoftInk, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (118, -20),
    };

    public ProfileButton()
    {
        Name = "OwnFace";
        Picture = "ui/panel-blue";
        Size = (TallCard.InnerWidth, 112);
        Click = static () => DialogController.Instance?.ShowDialog(DialogType.Friends);
        Add(new Photo(76) { PictureName = Data.FireBaseData.FaceBookImageUrl, Anchor = Left, X = 62 });
        Add(new Label
        {
            Text = Data.FireBaseData.FBUsername, TextSize = Theme.Body, Color = Theme.Ink,
            Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (118, 16),
        });
        Add(friendCount);
        Add(new Panel { Picture = "ui/forward", Color = Theme.SoftInk, Size = (36, 36), Anchor = Right, X = -46 });
        // Sets the first text, since the event reports only later changes.
        CountFriends();
        EventDispatcher.AddEventListener(GlobalEvents.InboxChanged, CountFriends);
    }

    /// <summary>
    /// With 0 friends the text names the list instead of a count, and 1 gets the singular: 12 gives
    /// "12 friends".
    /// </summary>
    private void CountFriends() =>
        friendCount.Text = Data.FireBaseData.Friends.Count switch { 0 => "Your friends", 1 => "1 friend", var many => $"{many} friends" };
}
