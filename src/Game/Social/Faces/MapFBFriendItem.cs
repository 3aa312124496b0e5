using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Who stands at a level of the road: the face of the first, and how many are behind.</summary>
public sealed class MapFBFriendItem : Node
{
    private const float Face = 62;

    // The right side is the level's.
    private readonly Photo photo = new(Face) { SignSide = -1 };
    private Badge? more;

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
            if (value.Count > 1) more ??= Add(new Badge { Anchor = Center, Position = (26, 24), Scale = (0.72f, 0.72f) });
            more?.Text = value.Count > 1 ? $"+{value.Count - 1}" : "";
        }
    } = [];
}
