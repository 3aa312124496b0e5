using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows which friends are at a level of the map: the first friend's picture, and the number of the others.</summary>
public sealed class MapFBFriendItem : Node
{
    private const float FaceSize = 62;

    // The small sign for computer players is on the left, because the level's button is on the right.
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
