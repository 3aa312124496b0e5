using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the friends at a level of the map: the picture of the first one, and the number of others.</summary>
public sealed class MapFBFriendItem : Node
{
    private const float FaceSize = 62;

    // The sign for computer players is on the left, since the button of the level is on the right.
    private readonly Photo photo = new(FaceSize) { SignSide = -1 };
    private Badge? countBadge;

    public MapFBFriendItem()
    {
        Name = "Friends";
        Add(photo);
    }

    public IReadOnlyList<FBFriendItem> listFriend
    {
        get;
        set
        {
            field = value;
            photo.Show(value[0]);
            if (value.Count > 1) countBadge ??= Add(new Badge { Anchor = Center, Position = (26, 24), Scale = (0.72f, 0.72f) });
            countBadge?.Text = value.Count > 1 ? $"+{value.Count - 1}" : "";
        }
    } = [];
}
